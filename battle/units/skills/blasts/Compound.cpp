/*
 * Weakens the armour of foes by a strength that grows from param2, for the time in param1, and
 * deals no damage itself.
 */
#include "battle/units/skills/blasts/Compound.h"

#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void Compound::SetLaunch() {
    PlaySound(SoundDefine::role02_compound);
    BaseBomb::SetLaunch();
}

void Compound::Launch() {
    PlayEffect(EffectDefine::EF_COMPOUNDEXPLODE);
    AfflictFoes(StateType::ArmorPenetration, Grown(skillSheet->param2), skillSheet->param1);
    Recycle();
}
