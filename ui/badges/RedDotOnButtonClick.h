#pragma once

#include <string>

#include "engine/ui/Button.h"

/// A click on its button counts as having looked: sets a flag of `RedDotDataMgr` and refreshes a badge.
class RedDotOnButtonClick final : public Component {
public:
    std::string redDotRoot_read;  // the flag's name
    std::string redDOtRoot;       // the badge's key

    void OnCreate() override;
};

template <class Visitor>
void Describe(Visitor& visitor, RedDotOnButtonClick& marker) {
    visitor("redDotRoot_read", marker.redDotRoot_read);
    visitor("redDOtRoot", marker.redDOtRoot);
}
REGISTER_COMPONENT(RedDotOnButtonClick);
