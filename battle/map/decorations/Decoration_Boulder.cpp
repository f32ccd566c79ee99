#include "battle/map/decorations/Decoration_Boulder.h"

#include "battle/map/decorations/Projectile_Boulder.h"
#include "battle/map/field/Field.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/FieldSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/puppet/Puppet.h"

std::string_view Decoration_Boulder::FindFault(const TileBase& place, const DecorationData&) const {
    return place.IsFloorTrapInstallable() && !place.IsStartingPoint ? "" : "it needs a cell of free floor";
}

void Decoration_Boulder::Init(TileBase& tileBase, const DecorationData& data) {
    constexpr Vec2 Ways[] = {{1.0f, 0.0f}, {0.0f, 1.0f}, {-1.0f, 0.0f}, {0.0f, -1.0f}};
    constexpr int StoneRow = 9108, SnowRow = 9109;
    constexpr int SnowWalls = 2;  // the value of `Chapter::wall` for snow
    Decoration::Init(tileBase, data);
    if (data.Rotation_Dir >= 0 && data.Rotation_Dir < 4) fireDir = Ways[data.Rotation_Dir];
    tounchLaunch = true;
    tile->IsPassable = false;
    tile->field->OnTerrainUpdate(tile, false);

    const Chapter* const chapter =
        DataManager::Instance().GetData<Chapter>(GameManager::Instance().chapterTheme);
    if (chapter && chapter->wall == SnowWalls) boulderType = BoulderType::BoulderSnow;
    decorationSheet =
        &NeededRow<DecorationSheet>(boulderType == BoulderType::BoulderSnow ? SnowRow : StoneRow);
    GetObject().Get<Puppet>("spine").SetSkin(decorationSheet->path);
    Object& arrow = GetObject().GetChild("arrow");
    arrow.SetActive(fireDir != Vec2{});
    arrow.SetRotation(AngleOf(fireDir) - 90.0f);
    Reset();
}

void Decoration_Boulder::Reset() {
    GetObject().Get<Puppet>("spine").sortingOrder = tile->SortingOrder;
}

void Decoration_Boulder::TouchLaunch() {
    if (!tounchLaunch) return;
    Decoration::TouchLaunch();
    if (auto* boulder = ProjectileManager::Instance().Get<Projectile_Boulder>("Projectile_Boulder"))
        boulder->Init(GetObject().Position(), fireDir, boulderType, *decorationSheet);
    tile->decoration = nullptr;
    tile->IsPassable = true;
    tile->field->OnTerrainUpdate(tile, false);
    GetObject().Destroy();
    GetObject().SetActive(false);
}
