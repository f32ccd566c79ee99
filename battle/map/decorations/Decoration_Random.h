#pragma once

#include <vector>

#include "battle/map/decorations/Container.h"
#include "engine/draw/Sprite.h"

/// A box that its row makes a vault or a tomb, in looks too; or a surprise, which is drawn when it breaks.
class Decoration_Random final : public Container {
public:
    void Init(TileBase& tileBase, const DecorationData& data) override;

    std::vector<const Sprite*> vaultImages;
    std::vector<const Sprite*> tombImages;

protected:
    void Open(const NeutralUnitDeathrattle& deathrattle) override;

    DERIVED_FIELDS(Decoration_Random, Decoration_Box, vaultImages, tombImages);
};
REGISTER_COMPONENT(Decoration_Random);
