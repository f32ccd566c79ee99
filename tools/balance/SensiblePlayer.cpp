#include "tools/balance/SensiblePlayer.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "battle/map/controller/MapController.h"
#include "battle/map/decorations/Container.h"
#include "battle/map/decorations/Decoration_Ice.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/map/waves/StageWaveData.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "battle/units/types/changers/Unit_Yeti.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "engine/scene/Template.h"
#include "tools/balance/EndlessHand.h"
#include "tools/balance/MapThings.h"
#include "tools/balance/Ways.h"

namespace {

constexpr float Unlimited = std::numeric_limits<float>::max();

/// Finds the cells of the shortest ways from all gates to the portal when that cell is closed, those that are
/// shared once for each gate. Gives none when a gate is left without a way.
std::vector<const TileBase*> WaysWithout(const Field& field, const TileBase* closed,
                                         bool areBoxesWhole = false) {
    std::vector<const TileBase*> cells;
    for (const TileBase* gate : FindGates(field)) {
        const std::vector<const TileBase*> way = FindWay(*gate, {{closed}, areBoxesWhole});
        if (way.empty()) return {};
        cells.insert(cells.end(), way.begin(), way.end());
    }
    return cells;
}

/// Rates a barricade on that cell by the steps that all ways have then. Enemies strike a barricade that they
/// pass, so it is worth less beside their way; and nothing when they have to wait for a box to break.
float WorthOfClosing(const Field& field, const TileBase& cell) {
    constexpr float BesideTheWay = 1.5f;  // steps
    if (WaysWithout(field, &cell, true).empty()) return 0.0f;
    const std::vector<const TileBase*> ways = WaysWithout(field, &cell);
    const bool isPassed = std::ranges::any_of(MapConstants::DIRECTION_NEIGHBOUR, [&](std::size_t side) {
        return std::ranges::count(ways, cell.ConnectedTiles[side]) > 0;
    });
    return static_cast<float>(ways.size()) - (isPassed ? BesideTheWay : 0.0f);
}

bool HasBoss(const MapController& battle, UnitType boss) {
    return std::ranges::any_of(battle.spawnManager->GetStageData().Waves,
                               [boss](const WaveData& wave) { return wave.HasBoss && wave.Boss == boss; });
}

/// Returns how many cells from a boss who will come his roar stops traps; 0 when none of them roars.
int FindRoarReach(const MapController& battle) {
    if (!HasBoss(battle, UnitType::Yeti)) return 0;
    return LoadTemplate(PathDefine::GetUnitPath(UnitType::Yeti)).Get<Unit_Yeti>().silenceRange / 2;
}

/// Is true where enemies slide, as long as no trap gives them a foothold.
bool IsIce(const TileBase& tile) {
    return dynamic_cast<const Decoration_Ice*>(tile.decoration.Get()) != nullptr;
}

Placing PlacingOf(const Trap& trap) {
    const bool hasPoint = trap.trapData.buildType == BuildType::Demon && trap.generatePointIndex >= 0;
    return {trap.tileBase, &TrapUse::Of(trap.trapData.trapType), trap.dataDirection,
            hasPoint ? trap.generatePointIndex : Placing::NoNeighbour};
}

float PriceOf(TrapType type) {
    return ChallengeMode::Find() ? 1.0f
                                 : static_cast<float>(std::max(GameModeBase::Current().TrapPrice(type), 1));
}

/// Returns what the vaults pay that the trap breaks: it strikes at once at any box that it sees half of,
/// unless it only aims at enemies.
float LootOf(const Placing& placing) {
    constexpr int HalfABox = 2;  // cells
    const TrapUse& use = *placing.use;
    if (use.blows <= 0.0f || use.reach != TrapUse::Reach::Ahead || use.type == TrapType::Lightning ||
        use.type == TrapType::Hex)
        return 0.0f;
    const std::vector<const TileBase*> reached = placing.Reached();
    float loot = 0.0f;
    for (const TileBase* cell : reached) {
        const auto* const box = dynamic_cast<const Container*>(cell->decoration.Get());
        if (!box) continue;
        const auto isOfBox = [cell](const TileBase* other) {
            const int right = other->Col() - cell->Col(), down = cell->Row() - other->Row();
            return right >= 0 && right <= 1 && down >= 0 && down <= 1;
        };
        if (std::ranges::count_if(reached, isOfBox) >= HalfABox) loot += box->UsualGold();
    }
    return loot;
}

/// Estimates the damage to these enemies for each blood stone on an ordinary map.
float RatingOf(TrapType type, const Opponents& opponents, float df) {
    const TrapUse& use = TrapUse::Of(type);
    const float cells = use.reach == TrapUse::Reach::Own ? 1.0f : std::min(use.Row().attackRangeLength, 5.0f);
    const float traits = 1.0f + 0.2f * static_cast<float>(PlayerData::Instance().GetCardQuality(type));
    return use.Damage(cells, opponents.HealthStruck(df)) * opponents.ShareOf(use.Attack()) * traits /
           static_cast<float>(use.Row().gold.front());
}

/// Estimates how many enemies the trap drowns for each blood stone where there is water. It drowns the
/// strongest like the weakest, so the card's level doesn't count.
float DrowningOf(TrapType type) {
    const TrapUse& use = TrapUse::Of(type);
    if (!use.shoves) return 0.0f;
    const TrapSheet& row = use.Row();
    // From the middle of its reach it pushes half of them away from the water.
    const float share = use.reach == TrapUse::Reach::Around ? 0.5f : 1.0f;
    const float caught = share * std::min(use.targets, row.attackRangeLength);
    return caught / (row.cooldown.front() * static_cast<float>(row.gold.front()));
}

}  // namespace

std::vector<TrapType> SensiblePlayer::ChooseLoadout(const Levels& level) {
    const MapDataStruct map = ReadMap(DataManager::Instance().GetMapData(level.MapFile));
    return ChooseLoadout(Opponents::In(level), level.df, HasWaterBesideFloor(map));
}

std::vector<TrapType> SensiblePlayer::ChooseLoadout(const Opponents& opponents, float df, bool hasWater) {
    constexpr std::size_t Slots = 6;
    constexpr float HardToHurt = 0.6f;   // share of a blow that gets through
    constexpr float LightEnough = 0.5f;  // share of the enemies whom a push carries into the water
    std::vector<TrapType> cards = PlayerData::Instance().data.cardCollection;
    std::ranges::stable_sort(cards, std::greater(),
                             [&](TrapType type) { return RatingOf(type, opponents, df); });
    std::vector<TrapType> chosen;
    const auto take = [&](auto isWanted) {
        const auto card = std::ranges::find_if(cards, isWanted);
        if (card == cards.end()) return false;
        chosen.push_back(*card);
        cards.erase(card);
        return true;
    };
    const auto any = [](TrapType) { return true; };
    take(any);
    take([](TrapType type) { return TrapUse::Of(type).ReachesFliers(); });
    take([](TrapType type) { return TrapUse::Of(type).Attack() != AttackType::Physic; });
    if (hasWater && !cards.empty()) {
        const TrapType drowner = *std::ranges::max_element(cards, {}, DrowningOf);
        const bool isLight = opponents.ShareUpTo(TrapUse::Of(drowner).MassThrown(df)) > LightEnough;
        if (isLight || opponents.ShareOf(AttackType::Physic) < HardToHurt)
            take([drowner](TrapType type) { return type == drowner; });
    }
    for (const TrapType helper : {TrapType::Tar, TrapType::Barricade})
        take([helper](TrapType type) { return type == helper; });
    while (chosen.size() < Slots && take(any)) {
    }
    return chosen;
}

std::vector<TrapType> SensiblePlayer::ChooseLoadoutForStars(const Levels& level) {
    constexpr int TrapsBrought = 4;
    const auto& star = NeededRow<LevelVictoryConditions>(level.star3);
    std::vector<TrapType> chosen = ChooseLoadout(level);
    if (star.type == TrapsBrought)
        chosen.resize(std::min(chosen.size(), static_cast<std::size_t>(star.param1)));
    return chosen;
}

void SensiblePlayer::Act(MapController& battle) {
    Field& field = battle.GetField();
    if (acts++ < habits.actsMissed || acts % habits.actsForEach != 0) return traffic.Watch(battle);
    if (LayWay(field)) return;
    traffic.Watch(battle);
    if (habits.castsSkills) hand.Act(battle);
    opponents = Opponents(std::span(battle.spawnManager->GetStageData().Waves)
                              .subspan(static_cast<std::size_t>(std::max(battle.waveNum - 1, 0))));
    MatchCover(field);
    // Moles dig traps out of the floor.
    if (!areMolesComing) areMolesComing = HasBoss(battle, UnitType::MoleBoss);
    if (!roarReach) roarReach = habits.heedsRoars ? FindRoarReach(battle) : 0;
    if (ChallengeMode* mode = ChallengeMode::Find()) return SpendInRun(field, mode->pool);
    const GameManager& game = GameManager::Instance();
    const int before = game.bloodStone;
    if (!CloseTheWayAgain() && !RobAVault(field)) Spend(field);
    if (game.bloodStone < before) lastPurchase = game.inGameTime;
}

bool SensiblePlayer::CallsNextWave() const {
    constexpr std::size_t Few = 3;
    const MapController& battle = MapController::Instance();
    if (habits.isInHurry && battle.livingSpawners == 0 && battle.AllUnit().size() < Few) return true;
    return GameManager::Instance().rageCount < habits.wavesCalled;
}

std::size_t SensiblePlayer::ChoosePiece(const std::vector<MapCell>& offer) const {
    return EndlessHand::ChoosePiece(offer);
}

std::size_t SensiblePlayer::ChooseBuff(const std::vector<const ChallengeBuff*>& offer) const {
    return EndlessHand::ChooseBuff(offer);
}

void SensiblePlayer::Spend(const Field& field) {
    const GameManager& game = GameManager::Instance();
    const float most = IsPatient() ? Unlimited : static_cast<float>(game.bloodStone);
    Purchase best = favourite && favouriteLead < 0 ? FindPurchase(field, true, most) : Purchase{};
    const bool isFavourite = best.worth > 0.0f;
    if (!isFavourite) best = FindPurchase(field, false, most);
    const int before = game.bloodStone;
    best.Make();
    favouriteLead += (isFavourite ? 2 : -1) * (before - game.bloodStone);
}

/// Is false once the player has saved for so long that something smaller must do.
bool SensiblePlayer::IsPatient() const {
    constexpr float Patience = 50.0f;  // seconds
    return GameManager::Instance().inGameTime - lastPurchase < Patience;
}

/// Spends cards and blood stones in the endless challenge. Cards are already paid, so they are built at once.
/// Blood stones buy packs first, then a new offer or a trait.
void SensiblePlayer::SpendInRun(const Field& field, WishingPoolOffer& pool) const {
    const bool savesForPack = EndlessHand::SavesForPack(pool);
    const Purchase best = FindPurchase(field, false, Unlimited);
    if (best.placing.tile) return best.Make();
    if (savesForPack) return;
    if (pool.RedrawPrice() > 0 && best.worth >= EndlessHand::WorthOfRedraw(pool)) return best.Make();
    if (GameManager::Instance().bloodStone >= pool.RedrawPrice()) pool.RefreshWishingPool();
}

void SensiblePlayer::Purchase::Make() const {
    if (pupil) BuyTrait(*pupil, branch);
    if (placing.tile) placing.Buy();
}

/// Builds barricades that make the way longer. This comes first, so that no trap ends up beside a way that
/// enemies no longer take.
bool SensiblePlayer::LengthenTheWay(Field& field) {
    constexpr float WorthABarricade = 4.0f;  // steps that it must add, on average
    constexpr int LeftForTraps = 450;        // blood stones kept for traps
    isWayLaid = true;
    if (!field.IsRouteExists(0) || GameManager::Instance().bloodStone < LeftForTraps) return false;
    const std::vector<const TileBase*> ways = WaysWithout(field, nullptr);
    std::vector<Tile*> lanes = FindLanes(field);
    std::ranges::copy_if(field.Tiles(), std::back_inserter(lanes),
                         [&](const Tile* tile) { return std::ranges::count(ways, tile) > 0; });
    Placing best;
    const auto gates = static_cast<float>(FindGates(field).size());
    float most = static_cast<float>(ways.size()) + WorthABarricade * gates - 1.0f;
    for (Tile* tile : lanes) {
        for (const Placing& placing : Placing::On(*tile)) {
            const float worth =
                placing.use->type == TrapType::Barricade ? WorthOfClosing(field, *tile) : 0.0f;
            if (worth <= most) continue;
            most = worth;
            best = placing;
        }
    }
    isWayLaid = !best.tile || !best.Buy();
    if (!isWayLaid) barricades.push_back(best);
    return !isWayLaid;
}

/// Builds anew what enemies have broken of the barricades that make the way longer, and saves for it.
bool SensiblePlayer::CloseTheWayAgain() const {
    return std::ranges::any_of(barricades, [](const Placing& barricade) {
        return !barricade.tile->IsBarricade() && barricade.tile->IsTrapBuildAvailable() &&
               (barricade.Buy() ||
                static_cast<float>(GameManager::Instance().bloodStone) < PriceOf(TrapType::Barricade));
    });
}

/// Builds a trap that sees a vault and costs less than the vault pays, unless that would open a short cut.
/// One trap at a time is enough, and worth saving for.
bool SensiblePlayer::RobAVault(const Field& field) {
    const bool hasVault = std::ranges::any_of(field.Tiles(), [](const Tile* tile) {
        const auto* const box = dynamic_cast<const Container*>(tile->decoration.Get());
        return box && box->UsualGold() > 0.0f;
    });
    const bool isAwaited = std::ranges::any_of(field.TrapTiles(), [](const TileBase* tile) {
        return tile->InstalledTrap && LootOf(PlacingOf(*tile->InstalledTrap)) > 0.0f;
    });
    if (!hasVault || isAwaited ||
        WaysWithout(field, nullptr).size() < WaysWithout(field, nullptr, true).size())
        return false;
    Purchase best;
    best.worth = -1.0f;
    for (Tile* tile : field.Tiles()) {
        for (const Placing& placing : Placing::On(*tile)) {
            const float price = PriceOf(placing.use->type);
            if (LootOf(placing) <= price) continue;
            const float worth = GainOf(placing) / price;
            if (worth > best.worth) best = {placing, nullptr, 1, worth};
        }
    }
    if (!best.placing.tile) return false;
    const bool isTooDear =
        static_cast<float>(GameManager::Instance().bloodStone) < PriceOf(best.placing.use->type);
    return isTooDear ? IsPatient() : best.placing.Buy();
}

void SensiblePlayer::MatchCover(const Field& field) {
    cover.clear();
    posts.clear();
    for (const TileBase* tile : field.TrapTiles()) {
        if (!tile->InstalledTrap) continue;
        const Placing placing = PlacingOf(*tile->InstalledTrap);
        const std::vector<const TileBase*> reached = placing.Reached();
        const float cells = CellsOf(placing, reached);
        if (cells <= 0.0f) continue;
        posts.push_back({tile, DamageOf(*placing.use, cells)});
        const float damage = posts.back().damage / cells;
        for (const TileBase* cell : reached) {
            cover[cell].damage += damage * traffic.At(*cell, placing.use->ReachesFliers());
            cover[cell].hold += placing.use->hold;
            if (damage > 0.0f) cover[cell].kinds.set(static_cast<std::size_t>(placing.use->type));
        }
    }
}

/// Rates a place by how much goes on when a boss roars there: 1 when no other trap stands within his reach,
/// half when all of them do.
float SensiblePlayer::WorthWhenRoared(const TileBase& tile) const {
    float all = 0.0f, stopped = 0.0f;
    for (const auto& [post, damage] : posts) {
        const int steps = std::max(std::abs(post->Row() - tile.Row()), std::abs(post->Col() - tile.Col()));
        all += damage;
        if (steps <= *roarReach) stopped += damage;
    }
    return all > 0.0f ? 1.0f - 0.5f * stopped / all : 1.0f;
}

/// Counts the cells of the way that the trap reaches; busy cells count more.
float SensiblePlayer::CellsOf(const Placing& placing, const std::vector<const TileBase*>& reached) const {
    const bool withFliers = placing.use->ReachesFliers();
    float cells = 0.0f;
    for (const TileBase* cell : reached)
        cells += traffic.At(*cell, withFliers);
    return cells;
}

float SensiblePlayer::DamageOf(const TrapUse& use, float cells) const {
    return use.Damage(cells, opponents.HealthStruck(Globality::difficulty)) * opponents.ShareOf(use.Attack());
}

/// Estimates the damage per second that the trap adds: its own, the damage that other traps do because it
/// holds enemies up or hits them as well, and the health of enemies that it drowns.
float SensiblePlayer::GainOf(const Placing& placing) const {
    const TrapUse& use = *placing.use;
    const std::vector<const TileBase*> reached = placing.Reached();
    const float cells = CellsOf(placing, reached);
    if (cells <= 0.0f || IsIce(*placing.tile)) return 0.0f;
    if (areMolesComing.value_or(false) && !placing.tile->IsWall()) return 0.1f * DamageOf(use, cells);
    const float damage = DamageOf(use, cells);
    float gain = damage;
    float drowning = 0.0f;
    for (const TileBase* cell : reached) {
        drowning += placing.ShareDrowned(*cell, opponents) * traffic.At(*cell, false);
        const auto there = cover.find(cell);
        if (there == cover.end()) continue;
        const Cover& others = there->second;
        gain += others.damage * use.hold / (1.0f + 3.0f * others.hold);
        // Each kind that hits an enemy makes the blows of the others harder.
        const bool isKnown = others.kinds.test(static_cast<std::size_t>(use.type));
        if (damage > 0.0f && !isKnown) gain += Globality::comboDamageMultiplier * others.damage;
        gain += Globality::comboDamageMultiplier *
                static_cast<float>(others.kinds.count() - static_cast<std::size_t>(isKnown)) * damage *
                traffic.At(*cell, use.ReachesFliers()) / cells;
    }
    if (roarReach.value_or(0) > 0) gain *= WorthWhenRoared(*placing.tile);
    if (drowning <= 0.0f) return gain;
    const float health = CalcUtility::CalculateUnitHp(opponents.MeanHealth(), Globality::difficulty, 1.0f);
    return gain + std::min(drowning, 1.0f) * health / use.Row().cooldown.front();
}

/// Finds the best purchase up to that price, which may be more than the player has.
SensiblePlayer::Purchase SensiblePlayer::FindPurchase(const Field& field, bool isFavourite,
                                                      float mostPrice) const {
    // A barricade that closes a lane is soon broken, so only a player whose favourite it is builds one here.
    const auto isMeant = [&](TrapType type) {
        return isFavourite ? type == favourite : type != TrapType::Barricade;
    };
    Purchase best;
    for (Tile* tile : field.Tiles()) {
        if (tile->InstalledTrap && isMeant(tile->InstalledTrap->trapData.trapType))
            ConsiderTrait(*tile->InstalledTrap, mostPrice, best);
        for (const Placing& placing : Placing::On(*tile)) {
            const TrapType type = placing.use->type;
            const float price = PriceOf(type);
            const float gain = isMeant(type) && price <= mostPrice ? GainOf(placing) : 0.0f;
            if (gain <= 0.0f) continue;
            const float worth = gain / price;
            if (worth > best.worth) best = {placing, nullptr, 1, worth};
        }
    }
    return best;
}

void SensiblePlayer::ConsiderTrait(Trap& trap, float mostPrice, Purchase& best) const {
    constexpr int LastTier = 4;
    if (!habits.learnsTraits || trap.Tier() == LastTier || CheckTrait(trap) != TraitSale::Done) return;
    const TrapCharacter* const first = trap.GetTrapCharacter(trap.Tier() + 1, 1);
    const TrapCharacter* const second = trap.GetTrapCharacter(trap.Tier() + 1, 2);
    if (!first || !second) return;
    const TrapUse& use = TrapUse::Of(trap.trapData.trapType);
    const bool isFirst = use.branches.empty()
                             ? first->attackUp + first->reloadUP > second->attackUp + second->reloadUP
                             : use.branches[static_cast<std::size_t>(trap.Tier())] == '1';
    const int price = CalcUtility::CalculateTrapCharacterCost(isFirst ? *first : *second);
    if (static_cast<float>(price) > mostPrice) return;
    const float worth = use.traitGain * GainOf(PlacingOf(trap)) / static_cast<float>(std::max(price, 1));
    if (worth > best.worth) best = {{}, &trap, isFirst ? 1 : 2, worth};
}
