#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the mail box and of the button that leads to it. It shows while a mail is not yet received;
/// mails with a gift code don't count.
class RedDot_MenuMoreButton final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_MenuMoreButton);
