/*
 * Throws a bouncing blade and works out what each of its hits deals. AttackTrigger and a splitting
 * blade both get their blades from GenerateProjectile, which hands them the bounces and usable
 * range of that moment. Their hits come back to Hit, which starts from the plain attack and adds
 * what the traits have set in the fields.
 */
#include "battle/traps/types/chakram/Trap_5013_Chakram.h"

#include <algorithm>

#include "battle/IHittable.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/chakram/Projectile_5013_Chakram.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"

void Trap_5013_Chakram::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    // Fractions are dropped: 3.9 gives 3 bounces.
    bounceNum = Truncate(CardValue(sheet.param1));
}

void Trap_5013_Chakram::AttackStateEnter() {
    PlayAttack();
    PlaySound(SoundDefine::chakram_attack);
}

void Trap_5013_Chakram::AttackTrigger() {
    // Each throw strays by up to 4.5 degrees to either side.
    const Vec2 direction = Rotated(trapOrientation, GameRandom().Range(-4.5f, 4.5f));
    GenerateProjectile(GetObject().GetChild("pos").Position(), direction, cc_4_1_SplitNum);
}

Projectile_5013_Chakram* Trap_5013_Chakram::GenerateProjectile(Vec2 position, Vec2 direction, int splitNum) {
    auto* blade =
        ProjectileManager::Instance().Get<Projectile_5013_Chakram>(ProjectileDefine::PROJECTILE_5013_CHAKRAM);
    // Callers have to expect null; Split stops at it.
    if (!blade) return nullptr;
    blade->SetSource(*this, trapData.ATK * (1.0f + cc_1_2_atkGainRatio));
    blade->SetSkin(Tier());
    // Bounces learnt later reach new blades, not those in flight.
    blade->Init(position, direction, bounceNum, splitNum, trapData.usableRangeType);
    return blade;
}

/// Hits with the trap's plain attack: bonuses don't reach the blades, except that of its own trait.
void Trap_5013_Chakram::Hit(Projectile& projectile, IHittable& target) {
    const Unit* const unit = target.AsUnit();
    // The cast needs a projectile of this trap's own kind. A blade counts its bounce before it
    // hits, so the default trigger of 0 matches no hit.
    const bool isStrong = static_cast<Projectile_5013_Chakram&>(projectile).Bounces() == cc_2_1_TriggerNum;
    // The order of the steps matters. With an attack of 100, a strong hit of 3 gives 300; a health
    // share of 100 capped at 50 makes it 350; 0.2 more against a slowed unit makes it 420. A gain
    // ratio of 0.1 is added last, unmultiplied, for 430.
    float value = trapData.ATK * (isStrong ? cc_2_1_isFirst300HitRatio : 1.0f);
    const bool isTile = dynamic_cast<const TileBase*>(&target) != nullptr;
    if (!isTile)
        value += std::min(target.MaxHp() * cc_3_2_TargetMaxHpRatio, trapData.ATK * cc_3_2_TargetAtkMaxRatio);
    if (unit && unit->stateSystem->IsBringState(StateType::Dizziness | StateType::Slow))
        value *= 1.0f + cc_2_2_BuffAtkGainRatio;
    // The tier is asked first, so no number is drawn without the trait.
    if (GetTier(4, 2) && cc_4_2_TriggerRatio >= GameRandom().Range(0, 101))
        value *= 1.0f + cc_4_2_Trigger600HitRatio;
    Strike(target, value + trapData.ATK * cc_1_2_atkGainRatio, AttackType::Physic, damageSource);
}

void Trap_5013_Chakram::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        // Both traits add to the bounces, so learning both sums them.
        case Trait(1, 1):
        case Trait(3, 1):
            bounceNum += Truncate(row.param1);
            break;
        case Trait(1, 2):
            UniversalAttackChange(row.attackUp);
            cc_1_2_atkGainRatio = row.attackUp;
            break;
        case Trait(2, 1):
            cc_2_1_isFirst300HitRatio = row.attackUp;
            cc_2_1_TriggerNum = Truncate(row.param1);
            break;
        case Trait(2, 2):
            cc_2_2_BuffAtkGainRatio = row.attackUp;
            break;
        case Trait(3, 2):
            cc_3_2_TargetMaxHpRatio = row.param1;
            cc_3_2_TargetAtkMaxRatio = row.param2;
            break;
        case Trait(4, 1):
            cc_4_1_SplitNum = Truncate(row.param1);
            break;
        case Trait(4, 2):
            cc_4_2_TriggerRatio = Truncate(row.param1);
            cc_4_2_Trigger600HitRatio = row.attackUp;
            break;
    }
}
