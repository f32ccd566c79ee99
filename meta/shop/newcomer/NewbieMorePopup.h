#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Lets the player choose a tier of the newcomer packs.
class NewbieMorePopup final : public BaseWindow {
public:
    /// Opens beside `target`, the button that leads to it.
    static void Open(const Object& target);
    void Init(const Object& target);

    void OnCreate() override;
    void OnShow() override;

private:
    void NewbiePackMore() { Hide(); }
    void NewbiePackSignIn(int tier);

    Ref<Button> newbieBtn;
    Ref<Object> more;
    Ref<Object> brightBtn;  // a copy of that button, in front of the dark background

    FIELDS(NewbieMorePopup, newbieBtn, more, brightBtn);
};
REGISTER_COMPONENT(NewbieMorePopup);
