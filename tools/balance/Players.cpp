#include "tools/balance/Players.h"

#include <algorithm>
#include <cstdlib>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "core/state/GameManager.h"
#include "data/formulas/RandomUtility.h"
#include "tools/balance/SensiblePlayer.h"
#include "tools/balance/TrapUse.h"

namespace {

bool IsBox(const TileBase& tile) {
    return tile.InstalledTrap && tile.InstalledTrap->trapData.trapType == TrapType::Barricade;
}

/// Counts the steps from the tile to the nearest lane.
int StepsFromLanes(const Tile& tile, const std::vector<Tile*>& lanes) {
    int nearest = tile.field->Width() + tile.field->Height();
    for (const Tile* lane : lanes)
        nearest = std::min(nearest, std::abs(lane->Row() - tile.Row()) + std::abs(lane->Col() - tile.Col()));
    return nearest;
}

}  // namespace

void RandomPlayer::Act(MapController& battle) {
    const std::vector<Tile*> lanes = FindLanes(battle.GetField());
    const auto isLane = [&](const TileBase* cell) { return std::ranges::count(lanes, cell) > 0; };
    std::vector<Placing> beside;
    for (Tile* tile : battle.GetField().Tiles()) {
        for (const Placing& placing : Placing::On(*tile)) {
            if (std::ranges::any_of(placing.Reached(), isLane)) beside.push_back(placing);
        }
    }
    if (!beside.empty()) RandomUtility::AnyOf(beside, random).Buy();
}

/// Boxes get a third of the blood stones, as long as they still repay themselves.
void CoinBoxPlayer::Act(MapController& battle) {
    constexpr float SecondsOfBuilding = 200.0f;
    constexpr std::size_t MostBoxes = 14;
    Field& field = battle.GetField();
    if (spender.LayWay(field)) return;
    const GameManager& game = GameManager::Instance();
    const std::int64_t before = game.bloodStone;
    const bool isForBoxes = boxesLead < 0 && game.inGameTime < SecondsOfBuilding &&
                            (TeachBoxes() || (boxes.size() < MostBoxes && BuildBox(field)));
    if (!isForBoxes) spender.Act(battle);
    boxesLead += (isForBoxes ? 2 : -1) * (before - game.bloodStone);
}

/// Returns false when there is no place left.
bool CoinBoxPlayer::BuildBox(Field& field) {
    const std::vector<Tile*> lanes = FindLanes(field);
    Placing best;
    int furthest = 0;
    for (Tile* tile : field.Tiles()) {
        const int steps = StepsFromLanes(*tile, lanes);
        if (steps <= furthest) continue;
        for (const Placing& placing : Placing::On(*tile)) {
            if (placing.use->type != TrapType::Barricade) continue;
            furthest = steps;
            best = placing;
        }
    }
    if (best.tile && best.Buy()) boxes.push_back(best.tile);
    return best.tile != nullptr;
}

/// Returns true while a box has a trait to learn, even one that is too dear for now.
bool CoinBoxPlayer::TeachBoxes() const {
    constexpr int CoinBox = 2, BiggerCoinBox = 1, Tiers = 2;
    bool hasMore = false;
    for (const TileBase* tile : boxes) {
        if (!IsBox(*tile)) continue;
        Trap& box = *tile->InstalledTrap;
        if (box.Tier() >= Tiers || CheckTrait(box) != TraitSale::Done) continue;
        hasMore = true;
        BuyTrait(box, box.Tier() == 0 ? CoinBox : BiggerCoinBox);
    }
    return hasMore;
}

void TaughtPlayer::Act(MapController& battle) {
    player.Act(battle);
    for (const TileBase* tile : battle.GetField().TrapTiles()) {
        Trap* const trap = tile->InstalledTrap.Get();
        if (!trap || trap->trapData.trapType != kind) continue;
        for (std::size_t tier = static_cast<std::size_t>(trap->Tier()); tier < branches.size(); ++tier)
            trap->UpGradeTier(static_cast<int>(tier) + 1, branches[tier] - '0', 0);
    }
}
