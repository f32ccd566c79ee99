#include "battle/modes/rules/GameModeBase.h"

#include <stdexcept>

#include "battle/map/controller/MapController.h"
#include "battle/modes/dungeon/CardMode.h"
#include "battle/modes/dungeon/GoldMode.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/rules/BattleResult.h"
#include "battle/modes/rules/GuideMode.h"
#include "battle/modes/rules/MissionMode.h"
#include "battle/units/HudText.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Numbers.h"
#include "services/facade/SocialManager.h"

std::unique_ptr<GameModeBase> GameModeBase::Make(GameMode mode) {
    switch (mode) {
        case GameMode::Mission:
            return std::make_unique<MissionMode>();
        case GameMode::Gold:
            return std::make_unique<GoldMode>();
        case GameMode::Card:
            return std::make_unique<CardMode>();
        case GameMode::Challenge:
            return std::make_unique<ChallengeMode>();
        case GameMode::Guide:
            return std::make_unique<GuideMode>();
    }
    return std::make_unique<GameModeBase>();
}

GameModeBase& GameModeBase::Current() {
    static GameModeBase plain;
    const MapController* battle = MapController::FindInstance();
    return battle && battle->gameModeControl ? *battle->gameModeControl : plain;
}

// ---- The beginning

template <class Row>
BattleSetup GameModeBase::SetupOfLevel() {
    constexpr int NoneChosen = 1;
    int& mission = GameManager::Instance().mission;
    const DataManager& tables = DataManager::Instance();
    const std::vector<Row>& rows = tables.GetRowDataList<Row>();
    if (mission == NoneChosen && !rows.empty()) mission = rows.front().id;
    const Row* row = tables.GetData<Row>(mission);
    if (!row) throw std::runtime_error("there is no level " + std::to_string(mission));
    return {row,     row->Chapter, row->rageLimit, row->MapFile, row->MonsterFile, row->InitialCoins,
            row->df, false};
}
template BattleSetup GameModeBase::SetupOfLevel<CardModeLevels>();
template BattleSetup GameModeBase::SetupOfLevel<GoldModeLevels>();
template BattleSetup GameModeBase::SetupOfLevel<GuideLevels>();

BattleSetup GameModeBase::ChooseLevel() {
    return SetupOfLevel<Levels>();
}

// ---- While it runs

float GameModeBase::ShowTimeNum() const {
    return GameManager::Instance().inGameTime;
}

int GameModeBase::ShowKillReward(const Unit& unit) {
    const int bonus = unit.unitData.killGoldBonus;
    const int earned = bonus + AllAbility::KillUnitExtraBonus() +
                       RoundHalfEven(AllAbility::AllBloodStoneBonusMultiplier() * static_cast<float>(bonus));
    if (HudText* text = HudText::Take(EffectDefine::EF_HUD_BLOODSTONE, unit.RootPosition()))
        text->Move("+" + std::to_string(earned));
    return earned;
}

// ---- How traps are paid

std::vector<TrapType> GameModeBase::TrapsOfBattle() const {
    std::vector<TrapType> traps = PlayerData::Instance().data.equipTraps;
    for (const TryTrapData& lent : GameManager::Instance().tryTrapDatas)
        traps.push_back(lent.trapType);
    return traps;
}

int GameModeBase::TrapPrice(TrapType trap) const {
    return CalcUtility::CalculateTrapCost(trap);
}

bool GameModeBase::CanPayTrap(TrapType trap) const {
    return GameManager::Instance().bloodStone >= TrapPrice(trap);
}

void GameModeBase::PayTrap(TrapType, int price) {
    GameManager::Instance().bloodStone -= price;
}

int GameModeBase::TrapWorth(TrapType trap) const {
    return TrapPrice(trap);
}

// ---- The end

void GameModeBase::ReportRevive() const {
    const std::string level = std::to_string(GameManager::Instance().mission);
    SocialManager::Instance().LogEvent("Game_resurrect", "ADresurrect_LevelID_" + level);
    SocialManager::Instance().LogEvent_DIC("game_resurrect", {{"levelid", level}});
}

BattleResult GameModeBase::Settle(bool isWin) {
    return SettleBattle(isWin);
}
