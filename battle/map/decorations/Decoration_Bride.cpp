#include "battle/map/decorations/Decoration_Bride.h"

#include "battle/map/field/Field.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "engine/scene/Template.h"

void Decoration_Bride::Lay(TileBase& water) {
    if (water.decorationBride) return;
    Instantiate("Decoration_Bride", &water.GetObject()).Get<Decoration_Bride>().Init(water, {});
    EffectManager::Instance().PlayEffect(EffectDefine::EF_BUILD, water.LocalPosition());
}

std::string_view Decoration_Bride::FindFault(const TileBase& place, const DecorationData&) const {
    return place.IsLava() ? "" : "there is no open water below it";
}

void Decoration_Bride::Init(TileBase& tileBase, const DecorationData& data) {
    Decoration_Box::Init(tileBase, data);
    GetObject().SetLocalPosition({});
    tile->decorationBride = this;
    tile->IsPassable = true;
    tile->field->OnTerrainUpdate(tile, false);
}

void Decoration_Bride::Break() {
    tile->decorationBride = nullptr;
    tile->MatchCover();
    Vanish();
}
