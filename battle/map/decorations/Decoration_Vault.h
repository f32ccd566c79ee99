#pragma once

#include "battle/map/decorations/Container.h"

/// Pays blood stones. It is gone when they have landed on their counter.
class Decoration_Vault final : public Container {
protected:
    const NeutralUnitDeathrattle* FindDeathrattle(const DecorationData&) const override {
        return Container::FindDeathrattle({});
    }
    void Open(const NeutralUnitDeathrattle& deathrattle) override { PayOut(deathrattle); }
};
REGISTER_COMPONENT(Decoration_Vault);
