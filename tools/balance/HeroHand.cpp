#include "tools/balance/HeroHand.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <utility>
#include <vector>

#include "battle/map/controller/MapController.h"
#include "battle/map/decorations/Decoration_Boulder.h"
#include "battle/map/field/Field.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/map/waves/StageWaveData.h"
#include "battle/modes/skills/SkillAim.h"
#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/UnitSheets.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/heroes/roster/Heroes.h"
#include "tools/balance/TrapUse.h"

namespace {

constexpr int WorthASkill = 4;  // a skill is used on this many enemies; a boss alone is enough
// Of the health of the heaviest crowd that still comes: with no heart left, and more with all of them.
constexpr float WorthABoulder = 0.35f, MoreWithAllHearts = 0.25f;

/// Gives the tile that the unit will have reached after that many seconds.
TileBase* TileAhead(const Field& field, const Unit& unit, float seconds) {
    constexpr float CellsASecond = 0.7f;
    const Vec2 place = unit.GetObject().Position();
    TileBase* tile = field.GetTile(place.x, place.y);
    for (float gone = 1.0f; tile && NextOnTheWay(*tile) && gone <= seconds * CellsASecond; ++gone)
        tile = NextOnTheWay(*tile);
    return tile;
}

int CountAround(const MapController& battle, const Unit& middle) {
    int count = 0;
    for (Unit* unit : battle.AllUnit()) {
        if (Distance(unit->GetObject().Position(), middle.GetObject().Position()) <
            1.5f * MapConstants::TileSize)
            count += unit->IsBoss() ? WorthASkill : 1;
    }
    return count;
}

/// Sums the health of as many of them as a boulder flattens, the strongest first.
float HealthUnderABoulder(std::vector<float> health) {
    constexpr std::size_t Flattened = 12;
    std::ranges::sort(health, std::greater());
    health.resize(std::min(health.size(), Flattened));
    return std::accumulate(health.begin(), health.end(), 0.0f);
}

float HealthInLane(const MapController& battle, const Decoration_Boulder& boulder, const TileBase& from) {
    std::vector<float> health;
    const std::size_t way = boulder.Way();
    for (const TileBase* tile = from.ConnectedTiles[way]; tile && !tile->IsBlock();
         tile = tile->ConnectedTiles[way]) {
        for (const Unit* unit : battle.AllUnit()) {
            const Vec2 place = unit->GetObject().Position();
            if (!unit->IsDemon() && battle.GetField().GetTile(place.x, place.y) == tile)
                health.push_back(unit->unitSheet->HP);
        }
    }
    return HealthUnderABoulder(std::move(health));
}

/// Returns the most that a boulder could flatten in one of the waves that aren't over.
float HealthOfHeaviestCrowd(const MapController& battle) {
    const std::vector<WaveData>& waves = battle.spawnManager->GetStageData().Waves;
    float most = 0.0f;
    for (std::size_t i = static_cast<std::size_t>(std::max(battle.waveNum - 1, 0)); i < waves.size(); ++i) {
        std::vector<float> health;
        for (const auto& [type, count] : waves[i].CountKinds()) {
            if (const UnitSheet* row = DataManager::Instance().GetUnitSheetByType(type))
                health.insert(health.end(), static_cast<std::size_t>(count), row->HP);
        }
        most = std::max(most, HealthUnderABoulder(std::move(health)));
    }
    return most;
}

}  // namespace

void HeroHand::Act(MapController& battle) {
    if (battle.AllUnit().empty()) return;
    CastSkills(battle);
    RollBoulders(battle);
}

void HeroHand::CastSkills(MapController& battle) {
    const PlayerData& player = PlayerData::Instance();
    const float now = GameManager::Instance().gameTime;
    const RoleType hero = player.GetCurRoleType();
    for (const int id : Heroes::RowOf(hero).SkillList) {
        const GameRoleSkills& skill = NeededRow<GameRoleSkills>(id);
        const auto type = static_cast<SkillType>(id);
        if (skill.skillType == 0 || now < readyAt[id] || !player.IsUnlockSkill(hero, type)) continue;
        const Unit& aim = *std::ranges::max(battle.AllUnit(), {},
                                            [&](const Unit* unit) { return CountAround(battle, *unit); });
        TileBase* const tile = TileAhead(battle.GetField(), aim, skill.EffectiveDelay);
        if (CountAround(battle, aim) < WorthASkill || !tile || !SkillAim::Accepts(skill, *tile)) continue;
        BaseBomb::Cast(type, *tile, {0.0f, 1.0f}, skill.isAccumulate ? 1 : 0);
        ++battle.battle.analytic.UsageRoleSkillCount;  // counted for stars that limit the use of skills
        DailyMissionManager::ReportProgress(DailyMissionType::UsageRoleSkill, 1);
        readyAt[id] = now + AllAbility::SkillCDMultiplier() * static_cast<float>(skill.skillReleaseInterval);
        return;  // a player can only use one skill at a time
    }
}

/// Keeps boulders for the heaviest crowds. The more hearts are lost, the sooner one rolls.
void HeroHand::RollBoulders(MapController& battle) {
    const GameManager& game = GameManager::Instance();
    const float calm = static_cast<float>(game.Heart()) / static_cast<float>(std::max(game.HeartMax, 1));
    const float enough = (WorthABoulder + MoreWithAllHearts * calm) * HealthOfHeaviestCrowd(battle);
    for (const Tile* tile : battle.GetField().Tiles()) {
        auto* const boulder = dynamic_cast<Decoration_Boulder*>(tile->decoration.Get());
        if (boulder && boulder->tounchLaunch && HealthInLane(battle, *boulder, *tile) >= enough)
            boulder->TouchLaunch();
    }
}
