#pragma once

#include <string_view>

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Registration.h"

class TileBase;

/// Something that a map puts on a tile and that does more than look nice. It hangs on the tile's object, so
/// it moves and goes with it. The template "Decoration_Tomb" is the one of the type "Tomb".
class Decoration : public Component {
public:
    /// Empty when it can stand there; else why not.
    virtual std::string_view FindFault(const TileBase&, const DecorationData&) const { return {}; }
    virtual void Init(TileBase& tileBase, const DecorationData& data) {
        tile = &tileBase;
        decorationData = data;
    }
    /// The grid has other tiles now.
    virtual void Reset() {}
    virtual void TouchLaunch() { tounchLaunch = false; }

    bool tounchLaunch = false;  // a tap on its tile sets it off

protected:
    TileBase* tile = nullptr;
    DecorationData decorationData;

    FIELDS(Decoration, tounchLaunch);
};
