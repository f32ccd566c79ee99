#pragma once

#include "battle/map/decorations/Decoration.h"

struct DecorationSheet;

/// Blocks its tile until the player taps it; then it rolls the way that its child "arrow" shows.
class Decoration_Boulder final : public Decoration {
public:
    enum class BoulderType { Boulder, BoulderSnow };

    std::string_view FindFault(const TileBase& place, const DecorationData& data) const override;
    void Init(TileBase& tileBase, const DecorationData& data) override;
    void Reset() override;
    void TouchLaunch() override;

private:
    BoulderType boulderType = BoulderType::Boulder;
    const DecorationSheet* decorationSheet = nullptr;
    Vec2 fireDir;
};
REGISTER_COMPONENT(Decoration_Boulder);
