#include "battle/units/skills/blasts/ArrowBomb.h"

#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void ArrowBomb::Init() {
    PlayEffect("GameRoleSkills_1162");
}

bool ArrowBomb::Scout() {
    return false;
}

void ArrowBomb::Launch() {
    HurtFoes(Damage());
    AfflictFoes(StateType::Dizziness, 0.0f, skillSheet->param1);
    PlaySound(SoundDefine::explosion);
    PlayEffect("explode_big");
    Recycle();
}
