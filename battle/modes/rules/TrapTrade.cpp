#include "battle/modes/rules/TrapTrade.h"

#include <algorithm>
#include <array>

#include "battle/BattleContext.h"
#include "battle/map/field/Field.h"
#include "battle/traps/Trap.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "meta/events/missions/DailyMissionManager.h"

namespace {

constexpr auto NeverOnPlatforms = std::to_array({TrapType::Barricade, TrapType::SnowMan});
constexpr int LastTier = 4;

GameManager& Game() {
    return GameManager::Instance();
}

/// In the order in which the player has chosen them.
std::vector<TrapType> TrapsOfBattle() {
    std::vector<TrapType> traps;
    if (Game().gameMode == GameMode::Challenge) {
        for (const auto& [trap, count] : Game().challengeCardBag)
            traps.push_back(trap);
        return traps;
    }
    traps = PlayerData::Instance().data.equipTraps;
    for (const GameManager::TryTrapData& lent : Game().tryTrapDatas)
        traps.push_back(lent.trapType);
    return traps;
}

bool Fits(BuildType build, const TileBase& tile, bool isOnlyDemon) {
    if (isOnlyDemon) return build == BuildType::Demon;
    const bool isForWalls = build == BuildType::Wall || build == BuildType::Wall_L_R ||
                            (build == BuildType::Demon && !tile.IsTileMoving);
    if (tile.IsWallTrapInstallable()) return isForWalls;
    return tile.IsFloorTrapInstallable() && (build == BuildType::Floor || build == BuildType::FloorAllDir);
}

LevelTrapUseInfoData& UseOf(int trapRow) {
    LevelTrapUseInfoData& use = Game().trapUseInfoData[trapRow];
    use.id = trapRow;
    return use;
}

bool IsBanned(const TileBase& tile) {
    return Game().gameTime < tile.bannedUntil;
}

}  // namespace

std::vector<const TrapSheet*> GetBuildableTraps(const TileBase& tile, bool isOnlyDemon, bool isMoving) {
    std::vector<const TrapSheet*> rows;
    for (const TrapType trap : TrapsOfBattle()) {
        const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap);
        if (!row || !Fits(static_cast<BuildType>(row->buildType), tile, isOnlyDemon)) continue;
        const bool isTooHeavy =
            isMoving && std::ranges::find(NeverOnPlatforms, trap) != NeverOnPlatforms.end();
        if (!isTooHeavy) rows.push_back(row);
    }
    return rows;
}

std::vector<Direction> GetOpenDirections(const TileBase& wall) {
    std::vector<Direction> open;
    for (std::size_t i = 0; i < MapConstants::DIRECTION_NEIGHBOUR.size(); ++i) {
        const TileBase* next = wall.ConnectedTiles[MapConstants::DIRECTION_NEIGHBOUR[i]];
        if (next && !next->IsWall()) open.push_back(static_cast<Direction>(i));
    }
    return open;
}

int GetTrapGrade(TrapType trap) {
    const auto& lent = Game().tryTrapDatas;
    const auto found = std::ranges::find(lent, trap, &GameManager::TryTrapData::trapType);
    return found == lent.end() ? PlayerData::Instance().GetCardQuality(trap) : found->quality;
}

bool CanPayTrap(TrapType trap) {
    if (Game().gameMode == GameMode::Challenge) return Game().challengeCardBag.Has(trap);
    return Game().bloodStone >= CalcUtility::CalculateTrapCost(trap);
}

Trap* BuyTrap(TileBase& tile, const TrapSheet& row, Direction direction, int posIndex) {
    const TrapType type = DataManager::Instance().GetTrapTypeBySheet(row);
    if (!CanPayTrap(type)) return nullptr;
    const int price = CalcUtility::CalculateTrapCost(type);  // the trap itself makes the next one dearer
    bool isBuilt = false;  // also when it breaks at once, on whom it was put
    Trap* trap = tile.field->InstallTrap(&tile, row, direction, posIndex, [&](Trap&) { isBuilt = true; });
    if (!isBuilt) return nullptr;
    if (Game().gameMode == GameMode::Challenge) {
        Game().ConsumeCardBag(type, 1);
    } else {
        Game().bloodStone -= price;
    }
    ++UseOf(row.id).buildCount;
    return trap;
}

TraitSale CheckTrait(const Trap& trap) {
    const TrapType type = trap.trapData.trapType;
    if (trap.Tier() >= GetTrapGrade(type)) return TraitSale::Locked;
    if (trap.Tier() == LastTier - 1 && !Game().CanUpgradeUltimateCC(type))
        return TraitSale::NoMoreInThisBattle;
    return TraitSale::Done;
}

TraitSale BuyTrait(Trap& trap, int branch) {
    const int tier = trap.Tier() + 1;
    const TrapCharacter* trait = tier > LastTier ? nullptr : trap.GetTrapCharacter(tier, branch);
    if (!trait || (trap.tileBase && IsBanned(*trap.tileBase))) return TraitSale::Locked;
    if (const TraitSale answer = CheckTrait(trap); answer != TraitSale::Done) return answer;
    const int price = CalcUtility::CalculateTrapCharacterCost(*trait);
    if (Game().bloodStone < price) return TraitSale::TooDear;
    Game().bloodStone -= price;
    trap.UpGradeTier(tier, branch, false);
    ++BattleContext::Current().analytic.UpgradeCountCharacter;
    if (Game().GameRunning()) DailyMissionManager::ReportProgress(DailyMissionType::UpgradeTrapCharacter, 1);
    ++UseOf(trap.trapSheet->id).upgradeCount;
    return TraitSale::Done;
}

bool SellTrap(TileBase& tile) {
    if (!tile.InstalledTrap || IsBanned(tile)) return false;
    Game().bloodStone += CalcUtility::CalculateSellTrapGold(tile.InstalledTrap->trapData.goldPrice);
    tile.field->RemoveTrap(&tile);
    return true;
}
