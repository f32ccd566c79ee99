#include "battle/units/skills/control/Repair.h"

#include "battle/map/tiles/TileBase.h"
#include "data/tables/HeroSheets.h"
#include "engine/time/FrameTime.h"

void Repair::Init() {
    barricade = dynamic_cast<Trap_Barricade*>(tile->InstalledTrap.Get());
    if (!barricade) barricade = dynamic_cast<Trap_Barricade*>(tile->TrapInstallableBarricade.Get());
    invincibleDuration = skillSheet->param1;
    if (barricade) barricade->invincible = true;
}

void Repair::OnFrame() {
    if (!barricade) return Recycle();
    const float seconds = Time().delta;
    if ((invincibleDuration -= seconds) <= 0.0f) barricade->invincible = false;
    if (barricade->curDurable < barricade->levelDurable) {
        const float sharePerSecond = skillSheet->skillDuration > 0.0f ? skillSheet->skillDuration : 2.0f;
        barricade->curDurable =
            std::min(barricade->curDurable + barricade->levelDurable * sharePerSecond * seconds,
                     barricade->levelDurable);
        barricade->DrawHpBar();
    }

    Figure().SetLocalRotation(30.0f * std::sin(invincibleDuration * 12.0f));
    BaseBomb::OnFrame();
}

void Repair::LetGo() {
    if (barricade) barricade->invincible = false;
}
