#pragma once

#include <string_view>

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Registration.h"

class TileBase;

/// Something that a map puts on a tile and that does more than look nice. It is a child of the tile's object,
/// so it moves and disappears with it. A record of the type "Tomb" makes the template "Decoration_Tomb".
class Decoration : public Component {
public:
    /// Returns why the decoration can't stand there; empty when it can.
    virtual std::string_view FindFault(const TileBase&, const DecorationData&) const { return {}; }
    virtual void Init(TileBase& tileBase, const DecorationData& data) {
        tile = &tileBase;
        decorationData = data;
    }
    /// Called when its tile has got other neighbours, because the grid has changed its size.
    virtual void Reset() {}
    virtual void TouchLaunch() { tounchLaunch = false; }

    bool tounchLaunch = false;  // a tap on its tile sets it off

protected:
    TileBase* tile = nullptr;
    DecorationData decorationData;

    FIELDS(Decoration, tounchLaunch);
};
