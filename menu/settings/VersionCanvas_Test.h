#pragma once

#include "engine/base/Registration.h"
#include "engine/ui/Text.h"

/// For test builds: shows the version and the player's group in its first child, over all scenes.
class VersionCanvas_Test final : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<Text> txt_version;
    bool isSetVersion = false;

    FIELDS(VersionCanvas_Test);
};
REGISTER_COMPONENT(VersionCanvas_Test);
