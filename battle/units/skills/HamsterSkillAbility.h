#pragma once

/// The more hamsters are at work and the more enemies bleed, the harder all hamster skills hit.
struct HamsterSkillAbility {
    static float GetTotalMultiplier();

    static inline int s_BonusCount = 0;  // hamsters; each swarm takes back what it has added
};
