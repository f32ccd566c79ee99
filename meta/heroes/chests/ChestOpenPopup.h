#pragma once

#include <string_view>

#include "data/tables/ShopSheets.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// Shows what a chest may hold, with a button that opens it.
class ChestOpenPopup final : public BaseWindow {
public:
    void SetInfo(const ShopSheet& shopSheet, std::string_view skin, bool showPurchase, bool isKeyOpen);

    void OnCreate() override;
    void ShowExample(std::string_view which) override;

private:
    /// Opens the chest without taking a payment.
    void OpenChest();

    const ShopSheet* bdSheet = nullptr;

    Ref<Text> title;
    Ref<Puppet> spine_chest;
    Ref<RewardInfoContainer> centerObj;
    Ref<Button> openBtn, closeBtn;
    Ref<ParticleSystem> tampParticles;

    FIELDS(ChestOpenPopup, title, spine_chest, centerObj, openBtn, closeBtn, tampParticles);
};
REGISTER_COMPONENT(ChestOpenPopup);
