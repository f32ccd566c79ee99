#pragma once

#include "engine/base/Registration.h"
#include "meta/shop/offers/OfferPopup.h"

/// Sells the starter pack, which has no time limit and is drawn once.
class NewbiePackPopup final : public OfferPopup {
private:
    PackOffer ChooseOffer() override;
};
REGISTER_COMPONENT(NewbiePackPopup);
