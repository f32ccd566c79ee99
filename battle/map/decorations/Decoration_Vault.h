#pragma once

#include "battle/map/decorations/Container.h"

/// Pays blood stones when it breaks, and disappears when they have reached their counter.
class Decoration_Vault final : public Container {
protected:
    const NeutralUnitDeathrattle* FindDeathrattle(const DecorationData&) const override {
        return Container::FindDeathrattle({});
    }
    void Open(const NeutralUnitDeathrattle& deathrattle) override { PayOut(deathrattle); }
};
REGISTER_COMPONENT(Decoration_Vault);
