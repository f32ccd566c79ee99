#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the endless challenge. It shows from the time it is unlocked until the first visit.
class RedDot_ChallengeMode_Root final : public RedDotGroup {
public:
    void Init() override;
    static void MarkSeen();

    FIELDS(RedDot_ChallengeMode_Root);
};
REGISTER_COMPONENT(RedDot_ChallengeMode_Root);
