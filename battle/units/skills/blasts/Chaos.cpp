/*
 * Confuses foes once and recycles; the time comes from chaosDuration, not from the skill sheet.
 */
#include "battle/units/skills/blasts/Chaos.h"

#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"

void Chaos::Launch() {
    PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1202);
    PlaySound(SoundDefine::RoleSkill1202);
    AfflictFoes(StateType::Chaos, 0.0f, chaosDuration);
    Recycle();
}
