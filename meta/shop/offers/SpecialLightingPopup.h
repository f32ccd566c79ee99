#pragma once

#include "engine/base/Registration.h"
#include "engine/draw/ParticleSystem.h"
#include "meta/shop/offers/OfferPopup.h"

/// Sells the main pack, whose contents are drawn anew each time it is shown. The window twinkles.
class SpecialLightingPopup final : public OfferPopup {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    PackOffer ChooseOffer() override;
    void ShowStar() override;

    float lightpackParticleTime = 0.0f;  // seconds until the next burst
    Ref<Button> blankBtn;
    Ref<ParticleSystem> lightpackParticle;

    DERIVED_FIELDS(SpecialLightingPopup, OfferPopup, blankBtn, lightpackParticle);
};
REGISTER_COMPONENT(SpecialLightingPopup);
