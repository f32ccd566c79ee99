#pragma once

#include "battle/map/decorations/Container.h"

/// Lets enemies out: with the `EventId` -1 any of the level, else those of its row.
class Decoration_Tomb final : public Container {
protected:
    void Open(const NeutralUnitDeathrattle& deathrattle) override {
        Release(deathrattle, decorationData.EventId == -1);
    }
};
REGISTER_COMPONENT(Decoration_Tomb);
