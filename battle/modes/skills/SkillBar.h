#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

class SkillReleaseItem;

/// The hero's skill buttons in the battle, and what they share.
class SkillBar final : public Component {
public:
    Ref<SkillReleaseItem> holder;  // the button under a finger; one at a time
    int talentFree = 0;            // casts left that start no cool-down

    void OnStart() override;

    FIELDS(SkillBar, talentFree);
};
REGISTER_COMPONENT(SkillBar);
