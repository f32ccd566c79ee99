#pragma once

#include "battle/map/decorations/Decoration_Box.h"

/// A bridge: its water can be walked on until it breaks. Maps have them, and builders lay them.
class Decoration_Bride final : public Decoration_Box {
public:
    /// Where there is none yet.
    static void Lay(TileBase& water);
    std::string_view FindFault(const TileBase& place, const DecorationData& data) const override;
    void Init(TileBase& tileBase, const DecorationData& data) override;

protected:
    void Break() override;
};
REGISTER_COMPONENT(Decoration_Bride);
