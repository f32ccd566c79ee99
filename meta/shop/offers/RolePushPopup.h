#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Advertises the hero of the paid battle pass.
class RolePushPopup final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void GetBtnCallBack();

    Ref<Button> getBtn, closeBtn;
    Ref<Text> titleText;
    Ref<Puppet> star;

    FIELDS(RolePushPopup, getBtn, closeBtn, titleText, star);
};
REGISTER_COMPONENT(RolePushPopup);
