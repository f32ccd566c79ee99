#pragma once

#include <algorithm>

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
    /// Returns the side towards which it rolls, as the number of the neighbour there.
    std::size_t Way() const {
        return 2 * static_cast<std::size_t>(std::clamp(decorationData.Rotation_Dir, 0, 3));
    }

private:
    BoulderType boulderType = BoulderType::Boulder;
    const DecorationSheet* decorationSheet = nullptr;
    Vec2 fireDir;
};
REGISTER_COMPONENT(Decoration_Boulder);
