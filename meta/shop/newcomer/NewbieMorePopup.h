#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Lets the player choose a tier of the newcomer packs. With only one open, it goes straight there.
class NewbieMorePopup final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void NewbiePackSignIn(int tier);

    Ref<Button> newbieBtn;
    Ref<Object> more;

    FIELDS(NewbieMorePopup, newbieBtn, more);
};
REGISTER_COMPONENT(NewbieMorePopup);
