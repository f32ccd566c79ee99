/*
 * Sends out one hamster for each accumulated charge. HandOutTargets searches until it finds foes
 * and then gives every hamster a target in one go, just once. From then on Run takes each hamster
 * through chasing, clinging and Explode, which clears isBound. The object recycles itself when the
 * search time is over and no hamster is bound any more, so a late find still plays out to its end.
 */
#include "battle/units/skills/lasting/IntelligenceHamster.h"

#include <algorithm>

#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/traps/Trap.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/units/skills/HamsterSkillAbility.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/GameTypes.h"
#include "data/formulas/RandomUtility.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void IntelligenceHamster::Init() {
    FreeTile();
    searchSeconds = duration.value_or(2.0f);
    for (int charge = 0; charge < accumulatePower; ++charge) {
        // Spreads the hamsters evenly on a circle of radius 0.3: with four charges they stand at
        // 0, 90, 180 and 270 degrees.
        const Vec2 offset =
            Rotated({0.0f, 0.3f}, 360.0f * static_cast<float>(charge) / static_cast<float>(accumulatePower));
        Puppet& figure = Figure().GetObject().Clone(&GetObject()).Get<Puppet>();
        figure.GetObject().SetLocalPosition(offset);
        figure.Play("run");
        hamsters.push_back({.figure = &figure, .offset = offset});
    }
    Figure().GetObject().SetActive(false);
    // OnDestroy subtracts the same number from this shared count, so accumulatePower must not
    // change in between.
    HamsterSkillAbility::s_BonusCount += accumulatePower;
}

void IntelligenceHamster::OnFrame() {
    HandOutTargets();
    for (HamsterEntity& hamster : hamsters) {
        if (hamster.isBound) Run(hamster);
    }
    searchSeconds -= Time().delta;
    if (searchSeconds <= 0.0f && std::ranges::none_of(hamsters, &HamsterEntity::isBound)) Recycle();
}

void IntelligenceHamster::HandOutTargets() {
    constexpr int FramesASearch = 5;
    // Searches on frames 0, 5, 10 and so on, until one search finds somebody.
    if (hasTargets || findUnitTick++ % FramesASearch != 0) return;
    std::vector<Unit*> units;
    HitFoes([&units](Unit& unit) { units.push_back(&unit); });
    hasTargets = !units.empty();
    if (!hasTargets) return;
    for (HamsterEntity& hamster : hamsters) {
        // Each hamster draws on its own, so several can get the same enemy. The id is copied
        // because Explode needs it even when the unit is gone.
        hamster.unit = RandomUtility::AnyOf(units);
        hamster.uniqueId = hamster.unit->UniqueId();
        hamster.targetPos = hamster.unit->RealPosition();
        hamster.isBound = true;
    }
}

void IntelligenceHamster::Run(HamsterEntity& hamster) {
    constexpr float Speed = 3.0f;
    const bool isAlive = hamster.unit && !hamster.unit->IsDie();
    // Once the enemy is dead or gone, the last known place stays the goal. The hamster still runs
    // there and blows up on the frame after it arrives.
    if (isAlive) hamster.targetPos = hamster.unit->RealPosition();
    Object& body = hamster.figure->GetObject();
    const Vec2 hold = hamster.targetPos + hamster.offset;
    if (!hamster.isClinging) {
        const float step = Speed * Time().delta;
        // Measured before the move: at 60 frames a second a step is 0.05, so a hamster 0.04 away
        // reaches its hold and clings in this same frame. The countdown starts on the next one.
        hamster.isClinging = Distance(body.Position(), hold) < step;
        body.SetPosition(MoveTowards(body.Position(), hold, step));
        if (!hamster.isClinging) return;
        hamster.figure->Play("cling");
        hamster.bindingSound = SoundManager::Instance().PlaySound(hold, SoundDefine::RoleSkill1221, 0, true);
        return;
    }
    body.SetPosition(hold);
    hamster.countDown -= Time().delta;
    if (!isAlive || hamster.countDown <= 0.0f) Explode(hamster);
}

void IntelligenceHamster::Explode(HamsterEntity& hamster) {
    hamster.isBound = false;
    hamster.figure->GetObject().SetActive(false);
    SoundManager::Instance().StopSound(hamster.bindingSound, SoundDefine::RoleSkill1221);
    const float value = Damage() * HamsterSkillAbility::GetTotalMultiplier();
    Trap::HitUnitWithCirle<IHittable>(
        hamster.targetPos, MapConstants::TileHalfSize, ActorDefine::PLAYER_ATK_LAYER,
        [value](IHittable& target) { Hit(target, value, AttackType::Explode); });
    // Every hamster does its damage above, but the cue is given only for the first blast on an
    // enemy.
    if (std::ranges::count(blownUpIds, hamster.uniqueId) > 0) return;
    blownUpIds.push_back(hamster.uniqueId);
    EquipmentBlows::ExplosionCue(hamster.targetPos);
}

void IntelligenceHamster::OnDestroy() {
    HamsterSkillAbility::s_BonusCount -= accumulatePower;
    for (const HamsterEntity& hamster : hamsters) {
        // Running hamsters have no sound yet, and Explode has already stopped the sound of those
        // that blew up.
        if (hamster.isBound && hamster.isClinging)
            SoundManager::Instance().StopSound(hamster.bindingSound, SoundDefine::RoleSkill1221);
    }
}

void IntelligenceHamster::FollowMap(const ShiftAt& shiftAt) {
    const Vec2 before = Place();
    BaseBomb::FollowMap(shiftAt);
    const Vec2 taken = Place() - before;  // the hamsters went along, though the map moves less elsewhere
    for (HamsterEntity& hamster : hamsters) {
        Object& body = hamster.figure->GetObject();
        // If the object moved by 1 and carried a hamster from 5 to 6, this goes back to 5 and then
        // adds the map's shift at 5. The order matters, as the shift depends on the place.
        const Vec2 place = body.Position() - taken;
        body.SetPosition(place + shiftAt(place));
        hamster.targetPos += shiftAt(hamster.targetPos);
    }
}
