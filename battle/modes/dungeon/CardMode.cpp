#include "battle/modes/dungeon/CardMode.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/dungeon/CardModeRewardDetect.h"
#include "battle/modes/rules/MissionMode.h"
#include "battle/units/Unit.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/scene/Template.h"

namespace {

int BestCardGradeOf(const std::vector<ShowRewardData>& rewards) {
    int best = 0;
    for (const ShowRewardData& reward : rewards) {
        if (const auto* trap = DataManager::Instance().GetData<TrapSheet>(reward.rdKey))
            best = std::max(best, trap->cardQuality);
    }
    return best;
}

}  // namespace

BattleSetup CardMode::ChooseLevel() {
    return SetupOfLevel<CardModeLevels>();
}

const CardModeLevels& CardMode::Level() {
    return static_cast<const CardModeLevels&>(*MapController::Instance().missionData);
}

void CardMode::Init() {
    GenerateCardDict();
    MapController& battle = MapController::Instance();
    const auto& starts = battle.GetField().StartPoints();
    if (starts.empty()) return;
    UnitStartPointFlag = &Instantiate("CardModeStartFlag", &battle.GetObject());
    UnitStartPointFlag->SetLocalPosition(starts.rbegin()->second.front()->LocalPosition());
}

void CardMode::GenerateCardDict() {
    for (int draw = 0; draw < CardModeRewardDetect::Steps; ++draw) {
        const auto drawn = Tools::GetChestReward(NeededRow<RewardSheet>(Level().ex_BossReward));
        totalRewards.insert(totalRewards.end(), drawn.begin(), drawn.end());
        bestGrades.push_back(BestCardGradeOf(drawn));
    }
    Tools::FormatRewards(totalRewards);  // turns random blueprints into drawn ones
}

void CardMode::OnGameStart() {
    if (UnitStartPointFlag) UnitStartPointFlag->SetActive(false);
}

void CardMode::OnUnitSpawned(Unit& unit) {
    if (unit.IsBoss()) CardModeRewardDetect::Bind(unit);
}

void CardMode::ThrowCard(Vec2 center) {
    OnThrowCard(bestGrades[static_cast<std::size_t>(curTick++) % bestGrades.size()], center);
    arrivals.push_back(GameManager::Instance().gameTime + FlightSeconds);
    OnThrow(center);
}

void CardMode::Update() {
    GameManager& game = GameManager::Instance();
    const auto arrived = std::erase_if(arrivals, [&game](float time) { return time <= game.gameTime; });
    game.bloodStone += static_cast<int>(arrived) * Level().ex_stepbloodstone;
    DungeonMode::Update();
}

void CardMode::OnTimeUp() {
    MapController& battle = MapController::Instance();
    battle.OnGameOver(battle.units.empty(), 2, false);
}

BattleReward CardMode::MatchResultReward(bool isWin, int levelStarNum) {
    constexpr int Gold = 100;
    dungeon.RecordStars(Level(), levelStarNum);
    BattleReward reward;
    if (isWin) {
        reward.rewards = ::Settle({.rewards = RewardsOfEveryWin(Level())}).rewards;
        std::ranges::copy(
            ::Settle({.source = DTLogEvent::common_source::dungeon, .rewards = totalRewards}).rewards,
            std::back_inserter(reward.rewards));
    }
    reward.resultGold = Gold;
    ::Settle(
        {.source = DTLogEvent::gold_get_source::cardMode, .rewards = {{ShowRewardType::Gold, -1, Gold}}});
    return reward;
}
