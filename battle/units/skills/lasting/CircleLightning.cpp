/*
 * Moves an orb towards a living unit and launches lightning at the foes around it at a steady
 * rate. The orb keeps its destination until that unit dies or is gone, and only then looks for the
 * nearest one again. Nothing here advances while the game isn't running, not even the base class's
 * frame.
 */
#include "battle/units/skills/lasting/CircleLightning.h"

#include "battle/UnitDeathReason.h"
#include "battle/map/controller/MapController.h"
#include "battle/traps/types/lightning/Projectile_Lightning.h"
#include "core/state/GameManager.h"
#include "data/GameTypes.h"
#include "data/tables/HeroSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void CircleLightning::OnFrame() {
    if (!GameManager::Instance().GameRunning()) return;
    if (!destination || destination->IsDie()) destination = FindNearest();
    if (destination)
        GetObject().SetPosition(
            MoveTowards(Place(), destination->RootPosition(), skillSheet->param2 * Time().delta));
    sinceStrike += Time().delta;
    // The parameter is a rate: 4 strikes a second make an interval of 0.25 seconds.
    if (sinceStrike >= 1.0f / skillSheet->param1) {
        HitFoes([this](Unit& unit) { OnLightningLaunch(unit, Place(), false); });
        Figure().Flash();
        sinceStrike = 0.0f;
    }

    BaseBomb::OnFrame();
}

Unit* CircleLightning::FindNearest() const {
    Unit* nearest = nullptr;
    for (Unit* unit : MapController::Instance().AllUnit()) {
        // The strict comparison keeps the earlier of two equally near units. With nobody alive the
        // result is null, and the orb stays where it is.
        if (!unit->IsDie() && (!nearest || Distance(Place(), unit->RootPosition()) <
                                               Distance(Place(), nearest->RootPosition())))
            nearest = unit;
    }

    return nearest;
}

void CircleLightning::OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) {
    const auto strike = [this](Unit& struck, bool) {
        Hit(struck, Damage() * sinceStrike, AttackType::Lightning, UnitDeathReason::Electric);
        if (!struck.IsDie()) struck.AddFixedState(StateType::Dizziness, 0.0f, 0.1f, "AUTO");
    };
    Projectile_Lightning::Send(*this, origin, unit, strike, isSingle);
}
