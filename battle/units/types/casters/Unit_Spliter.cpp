/*
 * At the skill's event one projectile is thrown to each of several points on a ring around the
 * unit. The children of "projectiles" serve as a stock that is used again and grows when a skill
 * needs more. A routine for each projectile carries it along an arc, hides it on landing and
 * summons a unit there.
 */
#include "battle/units/types/casters/Unit_Spliter.h"

#include "battle/map/field/Spot.h"
#include "battle/units/types/Tricks.h"
#include "core/sound/SoundManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/time/FrameTime.h"

void Unit_Spliter::OnEnable() {
    SkillCaster::OnEnable();
    projectileList = GetObject().FindChild("projectiles");
    for (std::size_t i = 0; i < projectileList->ChildCount(); ++i)
        projectileList->Child(i).SetActive(false);  // their flights ended when it was switched off
}

void Unit_Spliter::SkillTrigger() {
    SoundManager::Instance().PlaySound(RealPosition(), SoundDefine::spliter_gen);
    skillCoolDown = 0.0f;
    const int count = SkillRow().MaximumNumberOfSummonedMonsters;
    for (int i = 0; i < count; ++i) {
        const std::size_t place = static_cast<std::size_t>(i);
        // The index grows by one, so at most one child is missing at a time. The first child is
        // the pattern and has to exist.
        if (place == projectileList->ChildCount()) projectileList->Child(0).Clone(projectileList);
        FirePrjectile(projectileList->Child(place), Tricks::RingPoint(*this, i, count));
    }
}

Routine Unit_Spliter::FirePrjectile(Object& shown, Vec2 aim) {
    constexpr float Landed = 0.1f;
    constexpr float ArcHeight = 2.4f;
    shown.SetActive(true);
    Spot goal(aim);
    const float whole = Distance(RealPosition(), aim);
    for (Vec2 way = aim - RealPosition(); way.Length() > Landed;) {
        // The share still to go shapes the arc: it adds nothing at the start, 0.6 units halfway
        // and almost nothing at the end.
        const float left = way.Length() / whole;
        shown.SetPosition(goal.Place() - way + Vec2{0.0f, ArcHeight * left * (1.0f - left)});
        co_await NextFrame();
        // The way shrinks by a share of itself, so the flight slows down and might never quite
        // arrive; Landed ends it. The clamp keeps a long frame from throwing it past the goal.
        way *= 1.0f - Clamp01(Time().delta * projectileSpeed);
    }
    shown.SetActive(false);
    Tricks::SummonGuarded(Tricks::TypeOfRow(SkillRow().summonMonsterID), goal.Place(), goal.Place());
}
