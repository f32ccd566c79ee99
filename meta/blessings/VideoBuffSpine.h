#pragma once

#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"

/// The picture of the blessings' pack. It plays its entrance whenever it is shown, and then idles.
class VideoBuffSpine final : public Component {
public:
    using Needs = Puppet;

    void SetEnterAnimation();
    void SetIdleAnimation();

    void OnEnable() override { SetEnterAnimation(); }

    FIELDS(VideoBuffSpine);
};
REGISTER_COMPONENT(VideoBuffSpine);
