#pragma once

#include <string>

#include "engine/base/Registration.h"

/// Belongs on a button in a list that offers an ad: reports "ad_in_view" whenever the button scrolls into
/// sight.
///     <DTADItemMono rewardADScene="shop_FreeGold"/>
class DTADItemMono final : public Component {
public:
    std::string rewardADScene;  // a name from DTLogEvent::RewardADScene

    void OnFrame() override;

private:
    bool IsInView();

    bool needtolog = true;

    FIELDS(DTADItemMono, rewardADScene);
};
REGISTER_COMPONENT(DTADItemMono);
