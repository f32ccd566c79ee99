#include "battle/modes/endless/ChallengeMode.h"

#include <stdexcept>

#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "services/facade/SocialManager.h"

BattleSetup ChallengeMode::ChooseLevel() {
    const int chosen = GameManager::Instance().challengeDifficultySelect;
    const ChallengeModeSheet* row = DataManager::Instance().GetData<ChallengeModeSheet>(chosen);
    if (!row) throw std::runtime_error("there is no challenge " + std::to_string(chosen));
    BattleSetup setup;
    setup.chapter = row->Chapter;
    setup.mapFile = "map_base";
    setup.waveFile = row->monster;
    setup.hasRandomWaves = true;
    return setup;
}

// ---- Traps are cards

std::vector<TrapType> ChallengeMode::TrapsOfBattle() const {
    std::vector<TrapType> traps;
    for (const auto& [trap, count] : GameManager::Instance().challengeCardBag)
        traps.push_back(trap);
    return traps;
}

int ChallengeMode::TrapPrice(TrapType trap) const {
    const int* cards = GameManager::Instance().challengeCardBag.Find(trap);
    return cards ? *cards : 0;
}

bool ChallengeMode::CanPayTrap(TrapType trap) const {
    return GameManager::Instance().challengeCardBag.Has(trap);
}

void ChallengeMode::PayTrap(TrapType trap, int) {
    GameManager::Instance().ConsumeCardBag(trap, 1);
}

int ChallengeMode::TrapWorth(TrapType trap) const {
    const TrapSheet& row = *DataManager::Instance().GetTrapSheetByType(trap);
    return CalcUtility::GetChallengeTrapGold(
        CalcUtility::GetTrapGradePropertyInSheet(trap, row.chanllengeGold));
}

// ---- The end

void ChallengeMode::ReportRevive() const {
    const std::string number = std::to_string(GameManager::Instance().challengeDifficultySelect);
    SocialManager::Instance().LogEvent("Game_resurrect", "ADresurrect_VendrelLv_" + number);
    SocialManager::Instance().LogEvent_DIC("game_resurrect", {{"vendrellv", number}});
}
