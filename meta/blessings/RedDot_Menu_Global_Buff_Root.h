#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the blessings. It shows while none is running, and until their page was opened once.
class RedDot_Menu_Global_Buff_Root final : public RedDotGroup {
public:
    static constexpr const char* Key = "Menu_Global_Buff";

    void Init() override;
};
REGISTER_COMPONENT(RedDot_Menu_Global_Buff_Root);
