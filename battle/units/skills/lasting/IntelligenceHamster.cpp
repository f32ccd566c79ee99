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
#include "engine/time/FrameTime.h"

void IntelligenceHamster::Init() {
    FreeTile();
    searchSeconds = duration.value_or(2.0f);
    for (int charge = 0; charge < accumulatePower; ++charge) {
        Object& figure = Figure().Clone(&GetObject());
        figure.SetLocalScale({0.7f, 0.7f});
        hamsters.push_back({.figure = &figure});
    }

    Figure().SetActive(false);
    HamsterSkillAbility::s_BonusCount += accumulatePower;
}

void IntelligenceHamster::OnFrame() {
    HandOutTargets();
    for (Hamster& hamster : hamsters) {
        if (hamster.isBound) Run(hamster);
    }

    searchSeconds -= Time().delta;
    if (searchSeconds <= 0.0f && std::ranges::none_of(hamsters, &Hamster::isBound)) Recycle();
}

void IntelligenceHamster::HandOutTargets() {
    if (hasTargets) return;
    std::vector<Unit*> units;
    HitFoes([&units](Unit& unit) { units.push_back(&unit); });
    hasTargets = !units.empty();
    if (!hasTargets) return;
    for (Hamster& hamster : hamsters) {
        hamster.unit = RandomUtility::AnyOf(units);
        hamster.targetPos = hamster.unit->RealPosition();
        hamster.isBound = true;
    }
}

void IntelligenceHamster::Run(Hamster& hamster) {
    constexpr float Speed = 3.0f;
    const bool isAlive = hamster.unit && !hamster.unit->IsDie();
    if (isAlive) hamster.targetPos = hamster.unit->RealPosition();
    if (!hamster.isClinging) {
        const Vec2 place = hamster.figure->Position();
        hamster.isClinging = Distance(place, hamster.targetPos) < Speed * Time().delta;
        if (hamster.isClinging) SoundManager::Instance().PlaySound(place, SoundDefine::RoleSkill1221);
        return hamster.figure->SetPosition(MoveTowards(place, hamster.targetPos, Speed * Time().delta));
    }

    hamster.figure->SetPosition(hamster.targetPos);
    hamster.countDown -= Time().delta;
    if (!isAlive || hamster.countDown <= 0.0f) Explode(hamster);
}

void IntelligenceHamster::Explode(Hamster& hamster) {
    hamster.isBound = false;
    hamster.figure->SetActive(false);
    const float value = Damage() * HamsterSkillAbility::GetTotalMultiplier();
    Trap::HitUnitWithCirle<IHittable>(
        hamster.targetPos, MapConstants::TileHalfSize, ActorDefine::PLAYER_ATK_LAYER,
        [value](IHittable& target) { Hit(target, value, AttackType::Explode); });
    EquipmentBlows::ExplosionCue(hamster.targetPos);
}

void IntelligenceHamster::OnDestroy() {
    HamsterSkillAbility::s_BonusCount -= accumulatePower;
}
