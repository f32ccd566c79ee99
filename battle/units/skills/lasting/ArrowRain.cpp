/*
 * Launch starts a routine that hurts foes after 0.5, 1 and 1.5 seconds, and recycles right after
 * the last volley.
 */
#include "battle/units/skills/lasting/ArrowRain.h"

#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"

void ArrowRain::Launch() {
    Rain();
}

Routine ArrowRain::Rain() {
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1164);
    for (int volley = 0; volley < 3; ++volley) {
        co_await GameSeconds(0.5f);
        HurtFoes(Damage());
        PlaySound(SoundDefine::explosion);
    }
    Recycle();
}
