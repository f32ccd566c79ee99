#pragma once

#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "meta/shop/offers/PackOffer.h"
#include "ui/pages/BaseWindow.h"

/// The shop's list of the packs that are on offer. The one that ends first is on top.
class ShopPackDisplay final : public BaseWindow {
public:
    void OnCreate() override;
    void OnEnable() override { GenAllNode(); }

private:
    void GenAllNode();
    std::vector<PackOffer> GatherOffers() const;
    void SetContent(Object& entry, const PackOffer& offer);
    void FoldUp(const PackOffer& gone);

    std::vector<PackOffer> offers;  // kept, so that a pack's drawn contents don't change
    Ref<Object> packs, noPacks;

    FIELDS(ShopPackDisplay, packs, noPacks);
};
REGISTER_COMPONENT(ShopPackDisplay);
