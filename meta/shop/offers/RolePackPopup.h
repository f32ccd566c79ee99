#pragma once

#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"
#include "meta/shop/offers/OfferPopup.h"

/// Sells a hero with gold and gems.
class RolePackPopup final : public OfferPopup {
private:
    PackOffer ChooseOffer() override;
    void ShowStar() override;

    Ref<Puppet> star;

    DERIVED_FIELDS(RolePackPopup, OfferPopup, star);
};
REGISTER_COMPONENT(RolePackPopup);
