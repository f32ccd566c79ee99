#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Plays a sound when its element is clicked, for elements that aren't buttons. Buttons have their own
/// `clickSound`.
class OnClickPlaySound final : public Component {
public:
    void OnCreate() override;

private:
    void PlayUISound() const;

    FIELDS(OnClickPlaySound);
};
REGISTER_COMPONENT(OnClickPlaySound);
