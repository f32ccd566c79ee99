#include "core/pools/PlayAnimatorAndParticle.h"

void PlayAnimatorAndParticle::PlayAllAniAndPart() {
    for (std::size_t i = 0; i < animators.size() && i < PlayAniName.size(); ++i) {
        if (!animators[i]) continue;
        animators[i]->SetEnabled(true);
        animators[i]->Play(PlayAniName[i], PlayMode::Once);
    }
    for (const Ref<ParticleSystem>& particles : Parts) {
        if (!particles) continue;
        particles->Stop();
        particles->Play();
    }
}
