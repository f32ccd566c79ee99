#pragma once

#include "battle/map/decorations/Container.h"

/// Lets enemies out when it breaks: of any of the level's kinds when its `EventId` is -1, else those of its
/// row.
class Decoration_Tomb final : public Container {
protected:
    void Open(const NeutralUnitDeathrattle& deathrattle) override {
        Release(deathrattle, decorationData.EventId == -1);
    }
};
REGISTER_COMPONENT(Decoration_Tomb);
