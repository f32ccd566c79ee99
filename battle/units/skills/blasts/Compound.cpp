#include "battle/units/skills/blasts/Compound.h"

#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void Compound::Launch() {
    PlaySound(SoundDefine::role02_compound);
    PlayEffect("compoundExplode");
    AfflictFoes(StateType::ArmorPenetration, Grown(skillSheet->param2), skillSheet->param1);
    Recycle();
}
