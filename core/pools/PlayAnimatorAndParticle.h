#pragma once

#include <string>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"

/// Restarts several animations and particle systems together.
class PlayAnimatorAndParticle final : public Component {
public:
    std::vector<Ref<Puppet>> animators;
    std::vector<std::string> PlayAniName;  // one for each animation
    std::vector<Ref<ParticleSystem>> Parts;

    void PlayAllAniAndPart();

    FIELDS(PlayAnimatorAndParticle, animators, PlayAniName, Parts);
};
REGISTER_COMPONENT(PlayAnimatorAndParticle);
