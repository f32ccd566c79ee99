/*
 * Drives straight on along its direction and, at a fixed interval, hurts and pushes the foes it
 * touches. Init keeps the id of the sound it starts, so that OnFrame can adapt the volume to the
 * moving place and OnDestroy can stop it.
 */
#include "battle/units/skills/lasting/ChristmasSleigh.h"

#include "battle/PushSource.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/GameTypes.h"
#include "data/tables/HeroSheets.h"
#include "engine/time/FrameTime.h"

void ChristmasSleigh::Init() {
    FreeTile();
    GetObject().SetLocalRotation(AngleOf(soDirection) - 90.0f);
    soundId = SoundManager::Instance().PlaySound(Place(), SoundDefine::RoleSkill1244, 0, true);
}

void ChristmasSleigh::OnFrame() {
    constexpr float OutOfSight = 15.0f;
    if (Time().delta <= 0.0f) return;
    const float step = Time().delta * skillSheet->param1;
    // The step is added only while the sleigh is off the map, so the drive across the field
    // doesn't count towards the 15 units.
    if (!MapController::Instance().GetField().GetTile(Place().x, Place().y) &&
        (outToRangeDis += step) >= OutOfSight)
        return Recycle();
    if ((untilPush -= Time().delta) <= 0.0f) PushAll();
    GetObject().SetPosition(Place() + soDirection * step);
    SoundManager::Instance().SetAudioVolume(soundId, Place(), SoundDefine::RoleSkill1244);
}

void ChristmasSleigh::PushAll() {
    untilPush = skillSheet->param2;
    // Scaling by the interval keeps the push per second the same: a force of 10 every 0.2 seconds
    // gives five impulses of 2.
    const float strength = Grown(static_cast<float>(skillSheet->force)) * skillSheet->param2;
    HitFoes([&](Unit& unit) {
        Hit(unit, Damage(), AttackType::Physic);
        const Vec2 direction = isRelative ? unit.RealPosition() - Place() : soDirection;
        if (!unit.IsDie())
            unit.Knock(direction * strength, PushSource::Skill_ChristmasSleigh, std::nullopt, false,
                       PushMode::Impulse);
    });
}

void ChristmasSleigh::OnDestroy() {
    SoundManager::Instance().StopSound(soundId, SoundDefine::RoleSkill1244);
}
