#include "battle/modes/dungeon/DungeonMode.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/BattleResult.h"
#include "core/state/GameManager.h"
#include "data/tables/LevelSheets.h"
#include "ui/pages/GUIManager.h"

void DungeonMode::Update() {
    const GameManager& game = GameManager::Instance();
    if (game.GameState() != GameStateStruct::Gaming) return;
    timeMax = std::max(timeMax - game.DeltaTime(), 0.0f);
    if (timeMax <= 0.0f) OnTimeUp();
}

void DungeonMode::ReportResult(const BattleResult& result) {
    dungeon.ReportEnd(MapController::Instance().missionData->LevelDifficulty, result.isWin, false,
                      result.levelStarNum);
    if (result.isWin) Dungeon::CountClear();
}

void DungeonMode::MatchInterstitialAd() const {
    GameManager::Instance().MatchToShowInterstitialAd(false);
}

std::optional<std::string> DungeonMode::DoubleOffer() const {
    if (isDoubled) return std::nullopt;
    return dungeon.DoubleDetail(GameManager::Instance().dungeonDifficulty, false);
}

Receipt DungeonMode::DoubleReward(const BattleReward& reward) {
    std::vector<ShowRewardData> again = reward.rewards;
    again.insert(again.begin(), {ShowRewardType::Gold, 0, reward.resultGold});
    const auto report = [this] {
        dungeon.ReportDouble(GameManager::Instance().dungeonDifficulty,
                             dungeon.IsGold() ? "ADDoublereward" : "ADdoublereward", "addoublereward");
    };
    return ::Settle({.check = [this] { return !isDoubled; },
                     .rewards = again,
                     .mark = [this] { isDoubled = true; },
                     .afterGrant = report});
}

std::optional<AgainPrice> DungeonMode::PriceOfAgain() const {
    return AgainPrice{dungeon.TicketIcon(), 1, dungeon.Tickets()};
}

bool DungeonMode::PayAgain() {
    if (dungeon.SpendTicket()) return true;
    GUIManager::Instance().ShowTipViewByI2("Common_NoTicket");
    return false;
}
