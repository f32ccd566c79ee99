#pragma once

#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

struct SignIn;

/// A day of the calendar. A tap claims it when its turn has come.
class SignInItem final : public BaseWindow {
public:
    void Show(const SignIn& row);

    void OnCreate() override;

private:
    void GetTodayReward();

    int day = 0;

    Ref<Text> txt_dayLocal;
    Ref<Object> bg_select, bg_glow;
    Ref<RewardInfoContainer> reward_root;

    FIELDS(SignInItem, txt_dayLocal, bg_select, bg_glow, reward_root);
};
REGISTER_COMPONENT(SignInItem);
