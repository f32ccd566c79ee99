#pragma once

#include "battle/traps/projectiles/Projectile.h"
#include "engine/base/Registration.h"

class RecycleParticle;
class Trap_Grind;

/// The cloud over a grinder. It lasts as long as its effect plays, and poisons while the grinder stands.
class Projectile_ToxicFog final : public Projectile {
public:
    void Init(Trap_Grind& grinder);

    void OnFrame() override;

private:
    float atkflagTime = -1.0f;  // game time of its last breath
    Ref<RecycleParticle> recycleParticle;

    FIELDS(Projectile_ToxicFog);
};
REGISTER_COMPONENT(Projectile_ToxicFog);
