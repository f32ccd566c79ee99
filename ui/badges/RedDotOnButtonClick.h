#pragma once

#include <string>

#include "engine/base/Describe.h"
#include "engine/ui/Button.h"

/// For a button whose badge vanishes once it was clicked: sets a flag of `RedDotDataMgr` and refreshes the
/// badge.
class RedDotOnButtonClick final : public Component {
public:
    std::string redDotRoot_read;  // the flag's name
    std::string redDOtRoot;       // the badge's key

    void OnCreate() override;

    FIELDS(RedDotOnButtonClick, redDotRoot_read, redDOtRoot);
};
REGISTER_COMPONENT(RedDotOnButtonClick);
