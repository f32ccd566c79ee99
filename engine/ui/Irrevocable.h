#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Belongs on what takes money, gems or an ad-skip ticket, and on what gives something up. A hand that is on
/// its way when this appears by itself mustn't reach it: it ignores touches until it must have been seen,
/// longer than what lies around it, and longer still while the hand goes on tapping (`Newcomers.h`).
class Irrevocable final : public Component {
public:
    float unseenSeconds = 1.5f;  // real time

    FIELDS(Irrevocable, unseenSeconds);
};
REGISTER_COMPONENT(Irrevocable);
