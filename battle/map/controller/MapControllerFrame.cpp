#include <algorithm>

#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/moving/MineCart.h"
#include "battle/modes/rules/AbandonedBattle.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/units/ActorManager.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/Tools.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/system/Input.h"
#include "ui/widgets/DeveloperKeys.h"

// What runs in each frame of a battle, and what waves bring.

void MapController::OnFrame() {
    if (!isInit) return;
    const float seconds = GameManager::Instance().DeltaTime();
    RunKillChain(seconds);
    if (loopholeTimer < 0.0f) loopholeTimer += seconds;
    if (gameModeControl) gameModeControl->Update();
    RunClock(seconds);
    EndTheForgotten();
    if (GameManager::Instance().GameState() != GameStateStruct::Over) SendMineCarts(seconds);
    for (const InputEvent& event : Input::Events()) {
        if (event.kind == InputKind::KeyDown && event.key == Key{'m'} && !event.isTaken) DrawFlowField();
    }
    if (IsDeveloperKeyDown('e')) AutoEditMap();
}

/// Runs after all that can still decide the battle in this frame, which may be the last one.
void MapController::OnLateFrame() {
    const auto isClosing = [](const InputEvent& event) { return event.kind == InputKind::Quit; };
    if (std::ranges::any_of(Input::Events(), isClosing)) SettleBeforeLeaving();
}

void MapController::RunKillChain(float seconds) {
    if (killChainSeconds <= 0.0f) return;
    killChainSeconds -= seconds * killChainSpeed;
    if (killChainSeconds <= 0.0f) EndKillChain();
}

void MapController::RunClock(float seconds) {
    GameManager& game = GameManager::Instance();
    game.gameTime += seconds;
    if (game.gameTime / AbandonedBattle::StepSeconds > static_cast<float>(game.gameTimeStep)) {
        ++game.gameTimeStep;
        if (!isFinal) gameModeControl->OnTimeStep();
    }
    if (game.GameState() == GameStateStruct::Gaming) game.inGameTime += seconds;
}

void MapController::EndTheForgotten() {
    const GameManager& game = GameManager::Instance();
    Stalemate& stalemate = battle.stalemate;
    if (!AreWavesOver() || units.empty()) return stalemate.Reset(game.gameTime);
    if (!game.GameRunning()) return;
    stalemate.Watch(units, game.gameTime, gameModeControl && gameModeControl->HasTimeLimit());
    if (!stalemate.IsReached(game.gameTime)) return;
    const std::vector<Ref<Unit>> forgotten(units.begin(), units.end());
    for (const Ref<Unit>& unit : forgotten) {
        if (unit) unit->Die(UnitDeathReason::DieNoGoldBonus);
    }
}

void MapController::SendMineCarts(float seconds) {
    for (Field::CartRail& rail : field->CartRails()) {
        rail.seconds += seconds;
        if (rail.seconds < rail.interval) continue;
        rail.seconds -= rail.interval;
        MineCart::Send(rail.route, MineCart::DrawKind(), GetObject());
    }
}

// ---- Waves

void MapController::OnNextWaveStart() {
    GameManager& game = GameManager::Instance();
    const float interest = AllAbility::WaveInterestMultiplier() * static_cast<float>(game.bloodStone);
    game.bloodStone = AddSaturating(game.bloodStone, RoundHalfEven64(interest));
    if (gameModeControl) gameModeControl->OnNextWave();
}

void MapController::PayEarlyCall() {
    const float factor =
        1.0f + AllAbility::AllBloodStoneBonusMultiplier() + AllAbility::AheadOfTimeWaveBonusMultiplier();
    GameManager::Instance().bloodStone +=
        RoundHalfEven(static_cast<float>(Globality::gameNextWaveGoldNum) * factor);
}

Unit* MapController::SpawnMonsterByPosition(const UnitSheet& sheet, Vec2 position, int route,
                                            const ClampSpawnPos* clampSpawnPos, bool isAddEnemyList) {
    const UnitType type = DataManager::Instance().GetUnitTypeById(sheet.id);
    if (clampSpawnPos) {
        const auto& [right, up, left, down] = *clampSpawnPos;
        position += {GameRandom().Range(left, right), GameRandom().Range(down, up)};
    }
    Unit* unit = ActorManager::Instance().GetUnit(type, position);
    if (!unit) {
        Log("没有可用的单位: " + std::string(NameOf(type)) + " id: " + std::to_string(sheet.id));
        return nullptr;
    }
    unit->GetObject().SetParent(&GetObject());
    unit->Init(sheet);
    unit->SetIgnoreAvoid(false);
    unit->pathFinder->Init(field->GetFlowField(route));
    if (isAddEnemyList) units.push_back(unit);
    return unit;
}

/// Marks the unit if it is of the kind that the hero knows as weak.
void MapController::MatchSmallUnit(Unit& unit) {
    const PlayerData& player = PlayerData::Instance();
    if (unit.Type() != AllAbility::SmallUnit) return;
    if (!player.IsUnlockSkill(player.GetCurRoleType(), SkillType::FindSmallEnemy)) return;
    RecycleParticle* mark = EffectManager::Instance().GetEffect(EffectDefine::EF_EASY_HURT);
    if (!mark) return;
    mark->SetFollowUnit(&unit);
    mark->Play(false);
    unit.OnDie += {mark, [mark](Unit&) { mark->Recycle(); }};
}

std::vector<RageStatuType> MapController::MatchRageStatus(int rageLevel) {
    // What an angry wave gets besides `solid` and `health`: by chance `phase`, and that many different gifts
    // from `speed` up to, but not including, `end`.
    struct Rage {
        int phaseChance;  // percent
        int gifts;
        RageStatuType end;
    };
    static constexpr std::array<Rage, 7> Rages = {{{0, 0, RageStatuType::speed},
                                                   {0, 0, RageStatuType::speed},
                                                   {0, 1, RageStatuType::demage},
                                                   {0, 2, RageStatuType::collDown},
                                                   {74, 3, RageStatuType::count},
                                                   {75, 4, RageStatuType::count},
                                                   {70, 5, RageStatuType::count}}};
    if (rageLevel == 0) return {};
    if (rageLevel < 0) LogWarning("rageLevel Less Over");
    const bool isBeyond = rageLevel < 0 || rageLevel > 5;
    const Rage& rage = Rages[isBeyond ? 6 : static_cast<std::size_t>(rageLevel)];

    std::vector<RageStatuType> given = {RageStatuType::solid};
    const int phaseChance = rage.phaseChance + (isBeyond ? rageLevel : 0);
    if (phaseChance > 0 && GameRandom().Range(0, 100) < phaseChance) given.push_back(RageStatuType::phase);
    given.push_back(RageStatuType::health);
    for (const int gift : Tools::GetDifferentListFromRandomRange(static_cast<int>(RageStatuType::speed),
                                                                 static_cast<int>(rage.end), rage.gifts))
        given.push_back(static_cast<RageStatuType>(gift));
    return given;
}

void MapController::DieTimer(Unit& unit, float seconds) {
    KillLater(&unit, seconds);
}

Routine MapController::KillLater(Ref<Unit> unit, float seconds) {
    co_await GameSeconds(seconds);
    if (unit && !unit->IsDie()) unit->Die(UnitDeathReason::Damage);
}
