#include "battle/map/decorations/Container.h"

#include <algorithm>
#include <utility>

#include "battle/BattlePages.h"
#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/waves/StageWaveData.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/FieldSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/FrameTime.h"

namespace {

/// Draws a number from the pair {least, most + 1} at that place of the list; 0 when the list is too short.
int DrawFromPair(const std::vector<int>& pairs, std::size_t index) {
    return 2 * index + 1 < pairs.size() ? GameRandom().Range(pairs[2 * index], pairs[2 * index + 1]) : 0;
}

/// Returns the level's kinds without the bosses, and without the nobles, who would be a gift to the player.
std::vector<UnitType> KindsForTombs() {
    const auto& waves = MapController::Instance().waveData;
    std::vector<UnitType> kinds =
        waves && waves->allowedUnitTypes ? *waves->allowedUnitTypes : std::vector<UnitType>{};
    std::erase_if(kinds, [](UnitType kind) {
        const UnitSheet* const row = DataManager::Instance().GetUnitSheetByType(kind);
        return !row || row->monsterType == 1 || kind == UnitType::Nobility;
    });
    return kinds;
}

}  // namespace

// ---- While it stands

const NeutralUnitDeathrattle* Container::FindDeathrattle(const DecorationData& data) const {
    const int id = data.EventId > 0 ? data.EventId : FindSheet() ? FindSheet()->Deathrattle : 0;
    return DataManager::Instance().GetData<NeutralUnitDeathrattle>(id);
}

std::string_view Container::FindFault(const TileBase& place, const DecorationData& data) const {
    const auto isFree = [](const TileBase* cell) {
        return cell && cell->IsFloorTrapInstallable() && !cell->IsStartingPoint;
    };
    if (!isFree(&place) ||
        !std::ranges::all_of(posRule, [&](std::size_t side) { return isFree(place.ConnectedTiles[side]); }))
        return "it needs two by two cells of free floor";
    if (!FindDeathrattle(data)) return "NeutralUnitDeathrattle has no row for it";
    return data.SpawnerRouteIndex == 0 || place.field->IsRouteExists(data.SpawnerRouteIndex)
               ? ""
               : "there is no such route";
}

void Container::Init(TileBase& tileBase, const DecorationData& data) {
    Decoration_Box::Init(tileBase, data);
    GetObject().SetLocalPosition(GetObject().LocalPosition() +
                                 Vec2{MapConstants::TileHalfSize, -MapConstants::TileHalfSize});
    tile->IsPassable = false;
    tile->IsCollisionDecoration_Box = true;
    isCounted = true;
    ++GameManager::Instance().containerCount;
    Reset();
    tile->field->OnTerrainUpdate(tile, false);
    ReportNeighbours();
}

void Container::Reset() {
    for (std::size_t i = 0; i < posRule.size(); ++i)
        neighbours[i] = tile->ConnectedTiles[posRule[i]];
    if (!IsDie()) SetBlocking(true);
    // Units that walk above its lower row are drawn behind it.
    for (SpriteRenderer* look : images->FindAllInChildren<SpriteRenderer>())
        look->sortingOrder = tile->SortingOrder + 100;
}

void Container::SetBlocking(bool isBlocking) {
    if (!isBlocking && std::exchange(isCounted, false)) --GameManager::Instance().containerCount;
    for (const Ref<TileBase>& next : neighbours) {
        if (!next || next->tileType != TileType::Floor) continue;
        next->IsPassable = !isBlocking;
        next->IsCollisionDecoration_Box = isBlocking;
    }
}

/// The box may be destroyed together with its tile, without having been broken.
void Container::OnDestroy() {
    if (isCounted) SetBlocking(false);
}

float Container::UsualGold() const {
    const NeutralUnitDeathrattle* const row = FindDeathrattle(decorationData);
    if (!row || static_cast<DeathType>(row->type) != DeathType::Vault || row->goldDrop.size() < 2)
        return 0.0f;
    return 0.5f * static_cast<float>(row->goldDrop[0] + row->goldDrop[1]);
}

// ---- Its end

void Container::Break() {
    SetBlocking(false);
    tile->IsCollisionDecoration_Box = false;
    Open(*FindDeathrattle(decorationData));
}

void Container::Clear() {
    tile->IsPassable = true;
    tile->decoration = nullptr;
    ReportNeighbours();
    Vanish();
}

void Container::StayEmpty() {
    GetObject().SetLocalPosition({});
    GetObject().SetLocalScale({0.5f, 0.5f});  // in its full size it would cover cells that are free now
    ReportNeighbours();
}

void Container::ReportNeighbours() const {
    for (const Ref<TileBase>& next : neighbours)
        tile->field->OnTerrainUpdate(next.Get(), false);
}

void Container::PayOut(const NeutralUnitDeathrattle& deathrattle) {
    images->SetActive(false);
    GameManager& game = GameManager::Instance();
    game.bloodStone = AddSaturating(game.bloodStone, DrawFromPair(deathrattle.goldDrop, 0));
    FlyGold();
}

Routine Container::FlyGold() {
    constexpr float Stagger = 0.05f, FlightSeconds = 0.5f, CoinSeconds = 1.0f;
    Object& goldFly = GetObject().GetChild("goldFly");
    goldFly.SetActive(true);
    std::vector<Vec2> starts;
    for (std::size_t i = 0; i < goldFly.ChildCount(); ++i)
        starts.push_back(goldFly.Child(i).LocalPosition());
    const float whole = Stagger * static_cast<float>(starts.size() - 1) + CoinSeconds;
    for (float seconds = 0.0f; seconds < whole; seconds += Time().delta) {
        const Vec2 counter =
            GetBattlePages().FindCounter().value_or(RealPosition() + Vec2{0.0f, MapConstants::TileSize});
        for (std::size_t i = 0; i < starts.size(); ++i)
            goldFly.Child(i).SetPosition(
                Lerp(goldFly.ToWorld() * starts[i], counter,
                     Clamp01((seconds - Stagger * static_cast<float>(i)) / FlightSeconds)));
        co_await NextFrame();
    }
    Clear();
}

void Container::Release(const NeutralUnitDeathrattle& deathrattle, bool isAnybody) {
    const std::vector<int>& named = deathrattle.summonMonsterID;
    if (isAnybody || named.empty() || named == std::vector{0}) {
        const std::vector<UnitType> kinds = KindsForTombs();
        for (int left = DrawFromPair(deathrattle.numberOfSummonedMonsters, 0); left > 0 && !kinds.empty();
             --left)
            Summon(RandomUtility::AnyOf(kinds), 1);
    } else {
        for (std::size_t i = 0; i < named.size(); ++i)
            Summon(DataManager::Instance().GetUnitTypeById(named[i]),
                   DrawFromPair(deathrattle.numberOfSummonedMonsters, i));
    }
    EffectManager::Instance().PlayEffect(EffectDefine::EF_SUMMON, RealPosition());
    Clear();
}

void Container::Summon(UnitType kind, int count) const {
    constexpr float Half = MapConstants::TileHalfSize;
    constexpr MapController::ClampSpawnPos Spread = {Half, Half, -Half, -Half};
    const UnitSheet* const row = DataManager::Instance().GetUnitSheetByType(kind);
    MapController& battle = MapController::Instance();
    for (int i = 0; row && i < count && !battle.isFinal; ++i)
        battle.SpawnMonsterByPosition(*row, RealPosition(), decorationData.SpawnerRouteIndex, &Spread, true);
}
