#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardShowItem.h"

struct Achievement;

/// Shows an achievement at its current layer, as a row in the window of its group.
class AchievementItemMono final : public BaseWindow {
public:
    void UpdateAchievement(const Achievement& row);

private:
    Ref<Text> nameText, desc;
    Ref<Object> slider;
    Ref<RewardShowItem> reward, claimReward;
    Ref<Button> claimBtn;

    FIELDS(AchievementItemMono, nameText, desc, slider, reward, claimReward, claimBtn);
};
REGISTER_COMPONENT(AchievementItemMono);
