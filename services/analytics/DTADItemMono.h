#pragma once

#include <string>

#include "engine/base/Registration.h"

/// On a button that offers an ad in a list: reports "ad_in_view" whenever it scrolls into sight.
///     <DTADItemMono rewardADScene="shop_FreeGold"/>
class DTADItemMono final : public Component {
public:
    std::string rewardADScene;  // a name out of DTLogEvent::RewardADScene

    void OnFrame() override;

private:
    bool IsInView();

    bool needtolog = true;

    FIELDS(DTADItemMono, rewardADScene);
};
REGISTER_COMPONENT(DTADItemMono);
