#include "tools/balance/HeroHand.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/decorations/Decoration.h"
#include "battle/map/field/Field.h"
#include "battle/modes/skills/SkillAim.h"
#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/save/PlayerData.h"
#include "data/tables/NeededRow.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/heroes/roster/Heroes.h"
#include "tools/balance/TrapUse.h"

namespace {

constexpr int WorthASkill = 4;  // a skill is used on this many enemies; a boss alone is enough
constexpr int WorthABoulder = 7;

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

int CountInLine(const MapController& battle, const TileBase& from, std::size_t way) {
    int count = 0;
    for (const TileBase* tile = from.ConnectedTiles[way]; tile && !tile->IsWall();
         tile = tile->ConnectedTiles[way]) {
        count += static_cast<int>(std::ranges::count_if(battle.AllUnit(), [&](const Unit* unit) {
            return TileAhead(battle.GetField(), *unit, 0.0f) == tile;
        }));
    }
    return count;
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

void HeroHand::RollBoulders(MapController& battle) {
    for (const Tile* tile : battle.GetField().Tiles()) {
        if (!tile->decoration || !tile->decoration->tounchLaunch) continue;
        const bool isFull = std::ranges::any_of(MapConstants::DIRECTION_NEIGHBOUR, [&](std::size_t way) {
            return CountInLine(battle, *tile, way) >= WorthABoulder;
        });
        if (isFull) tile->decoration->TouchLaunch();
    }
}
