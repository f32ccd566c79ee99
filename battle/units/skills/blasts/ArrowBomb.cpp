/*
 * A blast in one go: Launch hurts foes first, then stuns them for param1 and recycles in the same
 * call, so nothing lasts beyond it.
 */
#include "battle/units/skills/blasts/ArrowBomb.h"

#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void ArrowBomb::Init() {
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1162);
}

bool ArrowBomb::Scout() {
    return false;
}

void ArrowBomb::Launch() {
    HurtFoes(Damage());
    AfflictFoes(StateType::Dizziness, 0.0f, skillSheet->param1);
    PlaySound(SoundDefine::explosion);
    PlayEffect(EffectDefine::EF_EXPLODE_BIG);
    Recycle();
}
