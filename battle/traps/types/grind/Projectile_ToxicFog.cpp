/*
 * Has the grinder poison its surroundings about every 0.2 s of game time, and recycles itself once
 * its effect is gone.
 */
#include "battle/traps/types/grind/Projectile_ToxicFog.h"

#include "battle/traps/types/grind/Trap_Grind.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"

void Projectile_ToxicFog::Init(Trap_Grind& grinder) {
    SetSource(grinder, 0.0f);
    GetObject().SetPosition(grinder.TrapCenter());
    // Lies far enough back for the first frame to breathe at once, even at game time 0.
    atkflagTime = -1.0f;
    recycleParticle =
        EffectManager::Instance().GetAndPlayEffect(EffectDefine::EF_TOXIC_FUME, grinder.TrapCenter(), true);
}

void Projectile_ToxicFog::OnFrame() {
    constexpr float BetweenBreaths = 0.2f;
    const float now = GameManager::Instance().gameTime;
    if (now - atkflagTime < BetweenBreaths) return;
    atkflagTime = now;
    if (auto* grinder = static_cast<Trap_Grind*>(SourceTrap())) grinder->Poison();
    if (!recycleParticle) Recycle();
}
