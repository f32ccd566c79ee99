#pragma once

#include "battle/map/decorations/Decoration_Box.h"

/// A bridge: units can walk over its water until it breaks. Maps contain bridges, and builders lay them.
class Decoration_Bride final : public Decoration_Box {
public:
    /// Lays a bridge over the water, unless there is one already.
    static void Lay(TileBase& water);
    std::string_view FindFault(const TileBase& place, const DecorationData& data) const override;
    void Init(TileBase& tileBase, const DecorationData& data) override;

protected:
    void Break() override;
};
REGISTER_COMPONENT(Decoration_Bride);
