/*
 * Speeds up the trap on its tile by param1, and LetGo takes back the same amount, so the change
 * leaves no trace. Without a trap the skill recycles at its first frame.
 */
#include "battle/units/skills/control/OverLoad.h"

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/TrapState.h"
#include "data/tables/HeroSheets.h"

void OverLoad::Init() {
    trap = tile->InstalledTrap ? tile->InstalledTrap : tile->TrapInstallableBarricade;
    if (!trap) return;
    if (trap->CurState() == TrapState::CoolDown) trap->curCoolDown += 10000.0f;
    trap->UniversalCoolDownChange(skillSheet->param1);
}

void OverLoad::OnFrame() {
    trap ? BaseBomb::OnFrame() : Recycle();
}

void OverLoad::LetGo() {
    if (trap) trap->UniversalCoolDownChange(-skillSheet->param1);
}
