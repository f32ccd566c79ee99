/*
 * Bewitches foes once and recycles; here it is the duration that grows, from param1.
 */
#include "battle/units/skills/blasts/MagicMedicine.h"

#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void MagicMedicine::Launch() {
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1181);
    PlaySound(SoundDefine::Gameskill1181);
    AfflictFoes(StateType::BeBewitched, 0.0f, Grown(skillSheet->param1));
    Recycle();
}
