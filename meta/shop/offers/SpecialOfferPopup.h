#pragma once

#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "meta/shop/offers/OfferPopup.h"

/// Sells the card-assist pack of one trap.
class SpecialOfferPopup final : public OfferPopup {
public:
    /// Call this while the window opens.
    void SetPackSheet(const PackSheet& row, TrapType trap) { offer = PackOffer::Draw(row, trap); }
    /// `which` may be the trap's name.
    void ShowExample(std::string_view which) override;

private:
    PackOffer ChooseOffer() override;
    void ShowStar() override;

    Ref<Image> card;
    Ref<Puppet> star;
    Ref<Text> cardName;

    DERIVED_FIELDS(SpecialOfferPopup, OfferPopup, card, star, cardName);
};
REGISTER_COMPONENT(SpecialOfferPopup);
