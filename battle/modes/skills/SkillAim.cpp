/*
 * Judges tiles by the skill's release type and paints the answer on them, on the fixed field and
 * on moving platforms alike. `Show` repaints every tile, so calling it again moves the highlight
 * without a `Clear` in between; `Clear` wipes the images when aiming ends. The colours come from
 * `Accepts`, so a drop judged by it agrees with what the map shows.
 */
#include "battle/modes/skills/SkillAim.h"

#include <algorithm>
#include <vector>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/moving/MovingPlatform.h"
#include "battle/map/moving/TileMoving.h"
#include "battle/map/tiles/Tile.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/map/tiles/TileType.h"
#include "battle/traps/types/barricade/Trap_Barricade.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Numbers.h"

namespace {
template <class Kind, class Visit>
void VisitGrid(const Grid<Kind*>& tiles, const Visit& visit) {
    for (int row = 0; row < tiles.Height(); ++row) {
        for (int col = 0; col < tiles.Width(); ++col) {
            if (TileBase* tile = tiles(row, col)) visit(*tile);
        }
    }
}

template <class Visit>
void VisitAllTiles(const Visit& visit) {
    const Field& field = MapController::Instance().GetField();
    VisitGrid(field.Tiles(), visit);
    for (const MovingPlatform* platform : field.MovingPlatforms()) {
        if (platform) VisitGrid(platform->Tiles(), visit);
    }
}

// The range is cut to whole tiles: 2.7 reaches as far as 2.
std::vector<TileBase*> SkillAreaAround(const GameRoleSkills& skill, TileBase& tile) {
    std::vector<TileBase*> area;
    MapController::Instance().GetField().FindRangeTile(
        &tile, Truncate(skill.skillRange), static_cast<Field::GetRangeTileType>(skill.skillRangeType), area);
    return area;
}

bool CarriesBarricade(const TileBase& tile) {
    // Either sign is enough. Without an installed trap the cast gets null and yields null.
    return tile.TrapInstallableBarricade || dynamic_cast<Trap_Barricade*>(tile.InstalledTrap.Get());
}

// A `superimposition` of 1 or more lets a skill lie on a tile that already carries one; the other
// conditions hold even then.
bool IsFreeForSkill(const GameRoleSkills& skill, const TileBase& tile) {
    return (tile.tileType == TileType::Floor || tile.tileType == TileType::Rail) && tile.IsPassable &&
           !tile.IsCollisionDecoration_Box && (!tile.IsLoadRoleSkill || skill.superimposition >= 1) &&
           !CarriesBarricade(tile);
}

}  // namespace

bool SkillAim::Accepts(const GameRoleSkills& skill, TileBase& tile) {
    switch (static_cast<SkillReleaseType>(skill.releaseType)) {
        case SkillReleaseType::None:
            return true;
        case SkillReleaseType::PassableFloor:
            return IsFreeForSkill(skill, tile);
        case SkillReleaseType::AllPassable:
            // One blocked tile in the area refuses the whole skill; an empty area would pass.
            return std::ranges::all_of(SkillAreaAround(skill, tile),
                                       [&skill](const TileBase* one) { return IsFreeForSkill(skill, *one); });
        case SkillReleaseType::AllTrap:
            return static_cast<bool>(tile.InstalledTrap);
        case SkillReleaseType::Barricade:
            return CarriesBarricade(tile);
        case SkillReleaseType::AllTrapWithoutBarricade:
            return tile.InstalledTrap && !CarriesBarricade(tile);
    }
    // A release type outside the cases fits nowhere.
    return false;
}

void SkillAim::Show(const GameRoleSkills& skill, TileBase* aimed) {
    VisitAllTiles([&skill](TileBase& tile) {
        tile.SetSkillImage(Accepts(skill, tile) ? SkillImage::ReleaseArea : SkillImage::None);
    });
    if (!aimed) return;
    // Painted after the whole map, so these images replace the first ones. Each tile of the area
    // is judged as if it were the target itself.
    for (TileBase* tile : SkillAreaAround(skill, *aimed))
        tile->SetSkillImage(Accepts(skill, *tile) ? SkillImage::Rectangle : SkillImage::InvalidTip);
}

void SkillAim::Clear() {
    VisitAllTiles([](TileBase& tile) { tile.SetSkillImage(SkillImage::None); });
}
