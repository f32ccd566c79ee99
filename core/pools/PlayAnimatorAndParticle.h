#pragma once

#include <string>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"

/// Begins several animations and particle systems anew, together.
class PlayAnimatorAndParticle final : public Component {
public:
    std::vector<Ref<Puppet>> animators;
    std::vector<std::string> PlayAniName;  // one for each of them
    std::vector<Ref<ParticleSystem>> Parts;

    void PlayAllAniAndPart();

    FIELDS(PlayAnimatorAndParticle, animators, PlayAniName, Parts);
};
REGISTER_COMPONENT(PlayAnimatorAndParticle);
