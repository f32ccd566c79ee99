#include "battle/units/skills/blasts/MagicMedicine.h"

#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void MagicMedicine::Launch() {
    PlayEffect("GameRoleSkills_1181");
    PlaySound(SoundDefine::Gameskill1181);
    AfflictFoes(StateType::BeBewitched, 0.0f, Grown(skillSheet->param1));
    Recycle();
}
