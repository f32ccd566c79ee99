/*
 * Decides what fits on a tile and trades blood stones for traps and traits during a battle.
 * Purchases make their checks before any price is taken, so a refusal costs nothing. Building and
 * teaching a trap count into the same use entry of its row in `GameManager`, and selling pays back
 * from the price that the trap itself carries.
 */
#include "battle/modes/rules/TrapTrade.h"

#include <algorithm>
#include <array>

#include "battle/BattleContext.h"
#include "battle/map/field/Field.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/traps/Trap.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/analytics/DTLogEvent.h"

namespace {

constexpr auto NeverOnPlatforms = std::to_array({TrapType::Barricade, TrapType::SnowMan});
constexpr int LastTier = 4;

// The demon filter looks at the build type alone and ignores the tile. Otherwise the wall test
// comes first, so a tile that takes both wall and floor traps gets only those for walls; a demon
// trap fits there unless the tile moves.
bool Fits(BuildType build, const TileBase& tile, bool isOnlyDemon) {
    if (isOnlyDemon) return build == BuildType::Demon;
    const bool isForWalls = build == BuildType::Wall || build == BuildType::Wall_L_R ||
                            (build == BuildType::Demon && !tile.IsTileMoving);
    if (tile.IsWallTrapInstallable()) return isForWalls;
    return tile.IsFloorTrapInstallable() && (build == BuildType::Floor || build == BuildType::FloorAllDir);
}

// The id is written on every access, so an entry met for the first time has it too.
LevelTrapUseInfoData& UseOf(int trapRow) {
    LevelTrapUseInfoData& use = GameManager::Instance().trapUseInfoData[trapRow];
    use.id = trapRow;
    return use;
}

bool IsBanned(const TileBase& tile) {
    return GameManager::Instance().gameTime < tile.bannedUntil;
}

}  // namespace

std::vector<const TrapSheet*> GetBuildableTraps(const TileBase& tile, bool isOnlyDemon, bool isMoving) {
    std::vector<const TrapSheet*> rows;
    for (const TrapType trap : GameModeBase::Current().TrapsOfBattle()) {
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
    // The index becomes the `Direction`, so the neighbour table must keep the order of that enum.
    // A null neighbour doesn't count as open.
    for (std::size_t i = 0; i < MapConstants::DIRECTION_NEIGHBOUR.size(); ++i) {
        const TileBase* next = wall.ConnectedTiles[MapConstants::DIRECTION_NEIGHBOUR[i]];
        if (next && !next->IsWall()) open.push_back(static_cast<Direction>(i));
    }
    return open;
}

int GetTrapGrade(TrapType trap) {
    const auto& lent = GameManager::Instance().tryTrapDatas;
    // While a trap is lent, the quality of the loan counts, not that of the player's card.
    const auto found = std::ranges::find(lent, trap, &GameManager::TryTrapData::trapType);
    return found == lent.end() ? PlayerData::Instance().GetCardQuality(trap) : found->quality;
}

bool CanPayTrap(TrapType trap) {
    return GameModeBase::Current().CanPayTrap(trap);
}

Trap* BuyTrap(TileBase& tile, const TrapSheet& row, Direction direction, int posIndex) {
    const TrapType type = DataManager::Instance().GetTrapTypeBySheet(row);
    if (!CanPayTrap(type)) return nullptr;
    GameModeBase& mode = GameModeBase::Current();
    const int price = mode.TrapPrice(type);  // the trap itself makes the next one dearer
    bool isBuilt = false;                    // true even when the trap breaks at once on a unit
    Trap* trap = tile.field->InstallTrap(&tile, row, direction, posIndex, [&](Trap&) { isBuilt = true; });
    if (!isBuilt) return nullptr;
    mode.PayTrap(type, price);
    ++UseOf(row.id).buildCount;
    return trap;
}

TraitSale CheckTrait(const Trap& trap) {
    const TrapType type = trap.trapData.trapType;
    // A trap of tier 2 and grade 2 is locked. With grade 4, a trap of tier 3 asks for the last
    // tier, which the battle can refuse separately.
    if (trap.Tier() >= GetTrapGrade(type)) return TraitSale::Locked;
    if (trap.Tier() == LastTier - 1 && !GameManager::Instance().CanUpgradeUltimateCC(type))
        return TraitSale::NoMoreInThisBattle;
    return TraitSale::Done;
}

TraitSale BuyTrait(Trap& trap, int branch) {
    const int tier = trap.Tier() + 1;
    // Past the last tier no trait is looked up: tier 4 would lead to 5, so the trait is null and
    // the answer `Locked`.
    const TrapCharacter* trait = tier > LastTier ? nullptr : trap.GetTrapCharacter(tier, branch);
    if (!trait || (trap.tileBase && IsBanned(*trap.tileBase))) return TraitSale::Locked;
    // The price is compared after this, so `TooDear` means that only blood stones are missing.
    if (const TraitSale answer = CheckTrait(trap); answer != TraitSale::Done) return answer;
    const int price = CalcUtility::CalculateTrapCharacterCost(*trait);
    if (GameManager::Instance().bloodStone < price) return TraitSale::TooDear;
    GameManager::Instance().bloodStone -= price;
    trap.UpGradeTier(tier, branch, price);
    DTLogEvent::Loglevel_ing(
        DTLogEvent::level_ing::trap_up,
        {std::to_string(trap.trapSheet->id), std::to_string(trap.trapData.trapLv), std::to_string(tier),
         std::to_string(branch), trap.trapData.isPrebuilt ? "1" : "0"});
    ++BattleContext::Current().analytic.UpgradeCountCharacter;
    if (GameManager::Instance().GameRunning())
        DailyMissionManager::ReportProgress(DailyMissionType::UpgradeTrapCharacter, 1);
    ++UseOf(trap.trapSheet->id).upgradeCount;
    return TraitSale::Done;
}

bool SellTrap(TileBase& tile) {
    if (!tile.InstalledTrap || IsBanned(tile)) return false;
    // The refund is worked out while the trap still stands, because its price is stored in the
    // trap that `RemoveTrap` takes away.
    GameManager::Instance().bloodStone +=
        CalcUtility::CalculateSellTrapGold(tile.InstalledTrap->trapData.goldPrice);
    tile.field->RemoveTrap(&tile);
    return true;
}
