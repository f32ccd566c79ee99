#pragma once

#include "engine/base/Registration.h"
#include "meta/shop/offers/OfferPopup.h"

/// Sells the starter pack. It has no time limit, and its contents are drawn only once.
class NewbiePackPopup final : public OfferPopup {
private:
    PackOffer ChooseOffer() override;
};
REGISTER_COMPONENT(NewbiePackPopup);
