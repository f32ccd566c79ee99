#include <algorithm>

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/units/Unit.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Guarded.h"

// What a death, or an arrival at the portal, means for the battle.

namespace {

constexpr float KillChainSeconds = 2.0f;
constexpr int KillChainStart = 10;
constexpr int LongKillChain = 30;
constexpr int EndDelay = 1500;  // milliseconds

std::int64_t ShareOf(float share, std::int64_t amount) {
    return RoundHalfEven64(share * static_cast<float>(amount));
}

bool TakesAllHearts(const Unit& unit) {
    switch (unit.Type()) {
        case UnitType::KingSlimeOne:
        case UnitType::KingSlimeTwo:
        case UnitType::KingSlimeThree:
        case UnitType::KingSlimeFour:
            return true;
        default:
            return unit.IsBoss();
    }
}

}  // namespace

void MapController::OnUnitDead(Unit& unit, UnitDeathReason reason) {
    // Whoever hears of the death can't keep the battle from ending.
    CallGuarded(*this, [&] { OnUnitDie(unit, reason); });
    std::erase(friendlyUnits, &unit);
    const bool wasEnemy = std::erase(units, &unit) > 0;
    if (reason == UnitDeathReason::EnterPortal) {
        CallGuarded(*this, [&] { OnPortalEntered(unit); });
    } else if (wasEnemy) {
        CallGuarded(*this, [&] { ReportBeatenEnemy(unit, reason); });
        CallGuarded(*this, [&] { OnEnemyKilled(unit); });
    }
    if (GameManager::Instance().Heart() < 1) {
        OnGameOver(false, EndDelay, TakesAllHearts(unit));
    } else {
        CheckVictory();
    }
    if (units.empty()) MatchGuideAfterWave();
    if (units.empty() && waveNum < waveMax) GetBattlePages().ShowNextWavePopup();
}

void MapController::OnPortalEntered(const Unit& unit) {
    GameManager& game = GameManager::Instance();
    const float loophole = AllAbility::PortalTriggerCoolDown();
    if (loophole > 0.0f && loopholeTimer >= 0.0f && !unit.IsBoss()) {
        loopholeTimer = -loophole;
        return;
    }
    const std::int64_t least = AllAbility::BriberyLaunchCount();
    if (least >= 1 && !unit.IsBoss() && game.bloodStone >= least) {
        game.bloodStone -= AllAbility::BriberyBaseBloodStoneCount() +
                           ShareOf(AllAbility::BriberyCostMultiplier(), game.bloodStone);
        return;
    }
    game.LoseHeart(TakesAllHearts(unit) ? game.Heart() + game.Shield() : 1);
}

void MapController::OnEnemyKilled(const Unit& unit) {
    GameManager& game = GameManager::Instance();
    ++battle.analytic.KillUnitCount;
    const int every = AllAbility::TenKillBloodStoneBonusLaunchLimit();
    if (every > 0 && battle.analytic.KillUnitCount % every == 0)
        game.bloodStone += AllAbility::TenKillBloodStoneBonusCount();
    game.missionExp = AddSaturating(game.missionExp, unit.unitData.EXP);
    LengthenKillChain();
}

// ---- Kills that follow each other quickly

void MapController::LengthenKillChain() {
    ++killChain;
    ReportKillChain(killChain);
    killChainSeconds = KillChainSeconds;
    const float slower = AllAbility::MultiKillJudgeTimeMultiplier();
    killChainSpeed = slower < 0.0f ? 1.0f : 1.0f - std::min(slower, 0.9f);
    if (killChain == KillChainStart) MultiKillStartEvent();
    if (killChain > KillChainStart) MultiKillEvent(killChain);
    if (killChain == LongKillChain) {
        ++battle.analytic.MultiKillLaunchCount;
        ReportLongKillChain();
    }
}

void MapController::EndKillChain() {
    const int length = killChain;
    killChain = 0;
    if (length < KillChainStart) return;
    const float factor = AllAbility::AllSourceUnitEXPMultiplier() + 1.0f + 0.01f * static_cast<float>(length);
    GameManager::Instance().missionExp += Truncate64(factor * static_cast<float>(5 * length));
    battle.analytic.CurMaxMultiKillCount = std::max(battle.analytic.CurMaxMultiKillCount, length);
    PayKillChain(length);
    MultiKIllEndEvent(length);
}

Routine MapController::PayKillChain(int length) {
    const int base = 10 * length;
    const float more = AllAbility::AllBloodStoneBonusMultiplier() + AllAbility::MultiKillBonusMultiplier();
    co_await GameSeconds(KillChainPaySeconds);
    GameManager::Instance().bloodStone += base + ShareOf(more, base);
}

void MapController::MatchGuideAfterWave() {
    GameManager& game = GameManager::Instance();
    const std::vector<GuideLevels>& levels = DataManager::Instance().GetRowDataList<GuideLevels>();
    if (levels.empty() || game.mission != levels.front().id) return;
    const std::array<bool*, 3> isDue = {&game.needWave1OverGuide, &game.needWave2OverGuide,
                                        &game.needWave3OverGuide};
    if (waveNum < 1 || waveNum > 3 || !*isDue[static_cast<std::size_t>(waveNum - 1)]) return;
    *isDue[static_cast<std::size_t>(waveNum - 1)] = false;
    game.MatchGuide();
}

// ---- Is it over?

bool MapController::AreWavesOver() const {
    return waveMax > 0 && waveNum >= waveMax && livingSpawners == 0;
}

void MapController::CheckVictory() {
    if (AreWavesOver() && units.empty() && battle.splittingUnits == 0) OnGameOver(true, EndDelay, false);
}

void MapController::OnWaveOver(int) {
    CheckVictory();
}
