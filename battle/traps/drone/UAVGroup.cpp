/*
 * Runs the drone: `Init` sets its strength from the talent and the player's level, then each frame
 * scouts, reloads and moves it along its orbit. `Scout` and `Reload` share the magazine and the
 * attack cool-down: `Fire` takes a shot and starts the pause, `Reload` runs the pause down and
 * refills. Without a talent sheet `Init` leaves `centerPoint` empty, and `OnFrame` does nothing.
 */
#include "battle/traps/drone/UAVGroup.h"

#include <algorithm>

#include "battle/IHittable.h"
#include "battle/traps/drone/Projectile_UAV.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TalentSheets.h"
#include "engine/base/Numbers.h"
#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float MagazineBarWidth = 0.7f;

}  // namespace

void UAVGroup::Init(Object& portal) {
    const auto* sheet = DataManager::Instance().GetTalentSheetByType(TalentType::Talent_3);
    if (!sheet) return;
    const PlayerData& player = PlayerData::Instance();
    const auto level = static_cast<float>(player.GetTalentLv(TalentType::Talent_3));
    centerPoint = portal;
    // The first talent level adds nothing beyond `arg1`; level 3 adds `arg2` twice. The sum is
    // multiplied by the player's level.
    atkValue = (sheet->arg1 + 1.0f + std::max(level - 1.0f, 0.0f) * sheet->arg2) *
               static_cast<float>(player.data.level);
    // The magazine starts full. Level 1 gives 1.8387, so 2 shots; level 3 gives 2.6333, so 3.
    maxLoadCount = curLoadProjectile = RoundHalfEven(level * 0.3973f + 1.4414f);
    scoutRadius = sheet->arg5;
    reLoadSpeed = sheet->arg6;
    atkInterval = sheet->arg7;
    DivideBar();
    Circle();
}

void UAVGroup::DivideBar() {
    for (int shot = 1; shot < maxLoadCount; ++shot) {
        // The existing line serves as the first divider and only the others are clones: 4 shots
        // need three, at 0.175, 0.35 and 0.525.
        Object& divider = shot == 1 ? *line : line->Clone(line->Parent());
        divider.SetLocalPosition(
            {MagazineBarWidth * static_cast<float>(shot) / static_cast<float>(maxLoadCount), 0.0f});
    }
}

void UAVGroup::OnFrame() {
    if (!centerPoint || Time().delta <= 0.0f) return;
    Scout();
    Reload();
    Circle();
}

/// Shoots when an enemy is near the portal: at its last target, wherever that is by now, or else at a new
/// one.
void UAVGroup::Scout() {
    if (!GameManager::Instance().GameRunning() || curLoadProjectile <= 0 || curAtkCoolDown > 0.0f) return;
    for (const PhysicsHit& hit :
         Physics::OverlapCircle(centerPoint->Position(), scoutRadius, ActorDefine::ENEMY_LAYER)) {
        // The hit only proves that somebody is near; the last target is preferred even outside the
        // circle.
        if (targetHitable && !targetHitable->IsDie()) return Fire(*targetHitable);
        IHittable* const found = FindHittable(*hit.collider);
        if (found && found->GetCampType() != CampType::Player && !found->IsDie()) return Fire(*found);
    }
}

void UAVGroup::Fire(IHittable& target) {
    --curLoadProjectile;
    curAtkCoolDown = atkInterval;
    targetHitable = &target;
    skeletonAnimation->isMirrored =
        target.RealPosition().x > GetObject().Position().x;  // it is drawn looking left
    // A shot during a running attack animation doesn't restart it.
    if (!skeletonAnimation->IsPlaying("attack")) {
        skeletonAnimation->Play("attack", PlayMode::Once);
        skeletonAnimation->Queue("await");
    }
    SoundManager::Instance().PlaySound(SoundDefine::talent_3_hit);
    if (auto* shot = ProjectileManager::Instance().Get<Projectile_UAV>(ProjectileDefine::PROJECTILE_UAV))
        shot->Set(skeletonAnimation->GetObject().Position(), target, atkValue);
}

void UAVGroup::Reload() {
    if (curAtkCoolDown > 0.0f) curAtkCoolDown -= Time().delta;
    // Time gathers only while a shot is missing, and firing again doesn't reset it.
    if (curLoadProjectile < maxLoadCount) curReload += Time().delta;
    if (curLoadProjectile < maxLoadCount && curReload >= reLoadSpeed) {
        curReload = 0.0f;
        ++curLoadProjectile;
    }
    // Counts the shot being loaded in part: 2 of 4 with half a reload fill 2.5 / 4 of the bar. The
    // test for zero also avoids dividing by a `reLoadSpeed` of 0.
    const float shots =
        static_cast<float>(curLoadProjectile) + (curReload > 0.0f ? curReload / reLoadSpeed : 0.0f);
    mask->SetLocalScale({MagazineBarWidth * Clamp01(shots / static_cast<float>(maxLoadCount)), 1.0f});
}

void UAVGroup::Circle() {
    // One round takes six seconds; `fmod` keeps the angle small.
    angle = std::fmod(angle - 60.0f * Time().delta, 360.0f);
    GetObject().SetPosition(centerPoint->Position() + Rotated({1.0f, 0.0f}, angle) * Vec2{xDis, yDis});
}
