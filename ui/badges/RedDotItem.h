#pragma once

#include <string>

#include "engine/base/Describe.h"
#include "engine/ui/Text.h"
#include "ui/badges/RedDotSystem.h"

/// Shows the badge of a key on its element.
class RedDotItem final : public Component {
public:
    std::string redKey;
    Ref<Object> redDotObj;
    Ref<Text> countText;  // for badges with a number

    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    void ShowBadge(RedDotType type, bool active, int count);

    bool isRegistered = false;

    FIELDS(RedDotItem, redKey, redDotObj, countText);
};
REGISTER_COMPONENT(RedDotItem);
