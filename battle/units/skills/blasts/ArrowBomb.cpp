#include "battle/units/skills/blasts/ArrowBomb.h"

#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void ArrowBomb::Init() {
    DelayLaunch();
}

bool ArrowBomb::Scout() {
    return false;
}

Routine ArrowBomb::DelayLaunch() {
    PlayEffect("GameRoleSkills_1162");
    co_await GameSeconds(0.4f);
    SetLaunch();
}

void ArrowBomb::Launch() {
    HurtFoes(Damage());
    AfflictFoes(StateType::Dizziness, 0.0f, skillSheet->param1);
    PlaySound(SoundDefine::explosion);
    PlayEffect("explode_big");
    Recycle();
}
