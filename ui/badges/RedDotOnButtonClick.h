#pragma once

#include <string>

#include "engine/base/Describe.h"
#include "engine/ui/Button.h"

/// A click on its button counts as having looked: sets a flag of `RedDotDataMgr` and refreshes a badge.
class RedDotOnButtonClick final : public Component {
public:
    std::string redDotRoot_read;  // the flag's name
    std::string redDOtRoot;       // the badge's key

    void OnCreate() override;

    FIELDS(RedDotOnButtonClick, redDotRoot_read, redDOtRoot);
};
REGISTER_COMPONENT(RedDotOnButtonClick);
