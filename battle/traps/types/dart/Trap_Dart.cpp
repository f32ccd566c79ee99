/*
 * Aims at what it sees and throws darts from two launchers. SightDetect stores the point to aim
 * at, AttackTrigger chooses the launchers, and GenerateProjectile sends a dart from each towards
 * that point. Hit then deals the damage and keeps what carries over to later darts: the last
 * target and the bonus from kills.
 */
#include "battle/traps/types/dart/Trap_Dart.h"

#include <algorithm>

#include "battle/IBuffHolder.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/dart/Projectile_Dart.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr float ClampAngle = 30.0f;  // to either side of where the trap looks
constexpr int FullKillBonusAchievement = 4201;

}  // namespace

void Trap_Dart::OnCreate() {
    Trap::OnCreate();
    // The object needs children with these names, as AttackTrigger uses both without a check.
    left = GetObject().FindChild("left");
    right = GetObject().FindChild("right");
}

bool Trap_Dart::SightDetect() {
    IHittable* const target = SightDetect_ihittable();
    if (!target) return false;
    // The position is stored, not the target, so a dart flies to where the target was when last
    // seen.
    projectilePoint = target->RealPosition();
    LookAt(projectilePoint);
    return true;
}

void Trap_Dart::AttackAnimationComplete() {
    ChangeState(StateAfterAttack());
}

void Trap_Dart::AttackTrigger() {
    PlaySound(SoundDefine::dart);
    if (GetTier(4, 1)) {
        GenerateProjectile(*right);
        GenerateProjectile(*left);
    } else {
        // Without the trait the launchers take turns, one dart per attack.
        GenerateProjectile(isLeftNext ? *left : *right);
        isLeftNext = !isLeftNext;
    }
}

void Trap_Dart::GenerateProjectile(const Object& launcher) {
    auto* dart = ProjectileManager::Instance().Get<Projectile_Dart>(ProjectileDefine::PROJECTILE_DART);
    if (!dart) return;
    dart->SetSource(*this, HitValue());
    dart->SetSkin(learnt.projectileSkinId);

    const Vec2 from = launcher.Position(), aim = projectilePoint - from;
    // The two products are the aim as seen from the trap's own direction, so this is the signed
    // angle between them. A target straight ahead gives 0, and one 50 degrees aside is shot at
    // with 30.
    const float aside = AngleOf({Dot(trapOrientation, aim), Cross(trapOrientation, aim)});
    dart->Launch(from, Rotated(trapOrientation, std::clamp(aside, -ClampAngle, ClampAngle)),
                 1 + Projectile::DrawPiercing());
}

float Trap_Dart::HitValue() const {
    // The bonuses are summed before they multiply: 0.2 and 0.3 give 1.5 times the attack, not
    // 1.56.
    return trapData.ATK * (1.0f + learnt.bonusATK + learnt.killATKBonus);
}

void Trap_Dart::Hit(Projectile&, IHittable& target) {
    // Listeners of OnHit may end the target, so the ref is tested before the strike.
    const HittableRef life(&target);
    if (GetTier(2, 2) && target.BuffHolder())
        target.BuffHolder()->AddFixedState(StateType::Frozen, learnt.frozenValue, learnt.frozenSeconds,
                                           "AUTO");
    float value = HitValue();
    // The last target is shared by all darts of the trap. Two hits in a row on one target earn the
    // bonus; darts that alternate between two targets don't.
    if (GetTier(2, 1) && target.UniqueId() == lastUnitId) value *= 1.0f + learnt.comboDamageBonus;
    lastUnitId = target.UniqueId();

    if (Unit* unit = target.AsUnit()) {
        if (GetTier(4, 2)) Push(*unit, trapOrientation * trapData.force, PushMode::Impulse);
        OnHit(target);
    }
    // Past this line the strike has killed and the trait is learnt. The value was fixed earlier,
    // so a kill strengthens later hits, not its own.
    if (!life || !Strike(target, value) || !GetTier(3, 1)) return;
    // Steps of 0.05 up to a maximum of 0.12 give 0.05, 0.10, 0.12, and the third kill reaches the
    // achievement.
    learnt.killATKBonus = std::min(learnt.killATKBonus + learnt.everyKillUnitATKBonus, learnt.killUnitMax);
    if (learnt.killATKBonus >= learnt.killUnitMax)
        AchievementSystem::AccomplishAchievemnt(FullKillBonusAchievement);
}

// Trait (4, 1) has no case, as it needs no numbers: AttackTrigger asks for its tier directly.
void Trap_Dart::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 2):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(1, 2):
            learnt.bonusATK += row.attackUp;
            break;
        case Trait(2, 1):
            learnt.comboDamageBonus = row.param1;
            break;
        case Trait(2, 2):
            learnt.frozenValue = StateRow(row.withBuff).slowEffect;
            learnt.frozenSeconds = StateRow(row.withBuff).stateTime;
            learnt.projectileSkinId = 1;
            break;
        case Trait(3, 1):
            learnt.everyKillUnitATKBonus = row.attackUp;
            learnt.killUnitMax = row.maxAttackUp;
            break;
        case Trait(4, 2):
            learnt.bonusATK += row.attackUp;
            trapData.force += row.forceUP;
            break;
    }
}
