/*
 * Flies straight until it meets a unit, then becomes a rope between that unit and a second one in
 * reach. An empty knot means flight and a filled one means holding, and OnFrame chooses by it.
 * Chain can then add further ropes, each a projectile of its own with its own knot. Take clears
 * the knot and the rope of a projectile before it is used.
 */
#include "battle/traps/types/bola/Projectile_Bola.h"

#include "battle/IHittable.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/projectiles/StraightProjectile.h"
#include "battle/traps/projectiles/SweptProjectile.h"
#include "battle/traps/types/bola/Trap_Bola.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "engine/base/WorkList.h"
#include "engine/physics/Collider.h"

namespace {

constexpr Vec2 RopeReach{3.6f, 3.6f};

bool IsStanding(const Ref<Unit>& unit) {
    return unit && !unit->IsDie();
}

}  // namespace

Projectile_Bola* Projectile_Bola::Take(Trap_Bola& trap) {
    auto* bola = ProjectileManager::Instance().Get<Projectile_Bola>(ProjectileDefine::PROJECTILE_BOLA);
    if (!bola) return nullptr;
    bola->SetSource(trap, trap.GetATK());
    bola->SetSkin(trap.projectileSkinId);
    bola->knot.reset();
    bola->rope->points.clear();
    bola->figure->SetActive(true);
    return bola;
}

Trap_Bola* Projectile_Bola::Thrower() const {
    return static_cast<Trap_Bola*>(SourceTrap());
}

void Projectile_Bola::OnFrame() {
    if (knot) return Hold();
    Twirl(-1200.0f);
    StraightProjectile::OnFrame();
}

SweptProjectile::After Projectile_Bola::Meet(const Collider& collider) {
    IHittable* const target = FindFoe(collider);
    // Anything but a unit, or a bola whose trap is gone, is treated as an ordinary straight
    // projectile would treat it.
    if (!target || !target->AsUnit() || !Thrower()) return StraightProjectile::Meet(collider);
    Catch(*target->AsUnit());
    return After::Stops;
}

void Projectile_Bola::Catch(Unit& unit) {
    const Ref<Unit> first = unit;
    const Ref<Unit> second =
        Thrower()->GetSingleUnitWithLongDistance(unit.RootPosition(), RopeReach, {&unit.uniqueId, 1});
    Thrower()->Hit(unit, second.Get());
    // Hit may have killed either unit, so both are checked again through their references. With no
    // second unit in reach, the bola ends here after its hit.
    if (!IsStanding(first) || !IsStanding(second) || !Thrower()) return Recycle();
    Tie(*first, *second);
    Chain();
}

void Projectile_Bola::Tie(Unit& first, Unit& second) {
    knot = Knot{first, second, GameManager::Instance().gameTime + Thrower()->bolaDuration, nullptr};
    figure->SetActive(false);
    rope->SetEnds(first.stateSystem->Position(), second.stateSystem->Position());
}

void Projectile_Bola::Chain() {
    Trap_Bola& trap = *Thrower();
    WorkList<int> tied;
    tied.assign({knot->unitA->uniqueId, knot->unitB->uniqueId});
    Projectile_Bola* last = this;
    // With two extra links, A and B are followed by ropes B to C and C to D. The list of tied
    // units keeps the search from turning back, and the chain ends early when nobody is in reach.
    for (int i = 0; i < trap.extraLinkUnit; ++i) {
        Unit& end = *last->knot->unitB;
        Unit* const next = trap.GetSingleUnitWithLongDistance(end.RootPosition(), RopeReach, tied);
        Projectile_Bola* const link = next ? Take(trap) : nullptr;
        if (!link) return;
        link->Tie(end, *next);
        // Marks an added link; Hold passes this on to OnPullUnit, where the first rope reports
        // false.
        link->knot->before = last;
        trap.AddState(*next);
        tied.push_back(next->uniqueId);
        last = link;
    }
}

void Projectile_Bola::Hold() {
    // Each rope watches just its own two units and its own end time.
    if (!IsStanding(knot->unitA) || !IsStanding(knot->unitB) ||
        GameManager::Instance().gameTime >= knot->endTime)
        return Recycle();
    rope->SetEnds(knot->unitA->stateSystem->Position(), knot->unitB->stateSystem->Position());
    if (Trap_Bola* trap = Thrower())
        trap->OnPullUnit(*knot->unitA, *knot->unitB, static_cast<bool>(knot->before));
}
