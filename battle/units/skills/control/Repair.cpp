/*
 * Finds the barricade on its tile, makes it invincible for param1 and restores its durability
 * frame by frame. With no barricade, or once it is gone, the skill recycles.
 */
#include "battle/units/skills/control/Repair.h"

#include <algorithm>

#include "battle/map/tiles/TileBase.h"
#include "data/tables/HeroSheets.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tween.h"

void Repair::Init() {
    barricade = dynamic_cast<Trap_Barricade*>(tile->InstalledTrap.Get());
    if (!barricade) barricade = dynamic_cast<Trap_Barricade*>(tile->TrapInstallableBarricade.Get());
    if (!barricade) return;
    barricade->invincible = true;
    // The barricade keeps this time itself, so that it runs out also when the repair has ended before.
    After(*barricade, skillSheet->param1, [mended = barricade.Get()] { mended->invincible = false; });
}

void Repair::OnFrame() {
    if (!barricade) return Recycle();
    const float seconds = Time().delta;
    if (barricade->curDurable < barricade->levelDurable) {
        // Read as the share of full durability mended per second: 0.5 on a barricade of 200 gives
        // 10 in 0.1 seconds. Zero or less falls back to 2, which fills an empty one in half a
        // second.
        const float sharePerSecond = skillSheet->skillDuration > 0.0f ? skillSheet->skillDuration : 2.0f;
        barricade->curDurable =
            std::min(barricade->curDurable + barricade->levelDurable * sharePerSecond * seconds,
                     barricade->levelDurable);
        barricade->DrawHpBar();
    }
    BaseBomb::OnFrame();
}
