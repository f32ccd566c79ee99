/*
 * Shoots a row of parallel bolts and decides what a hit does. AttackTrigger launches the bolts,
 * and Hit later works out the damage from the attack at that moment, through ValueAgainst. OnFrame
 * raises a bonus that GetATK includes, so it reaches launch and hit alike. LearnTrait sets the
 * numbers that the rest reads, and the state rows that stay null until learnt.
 */
#include "battle/traps/types/bolt/Trap_Bolt.h"

#include <algorithm>

#include "battle/IBuffHolder.h"
#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/bolt/Projectile_Bolt.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"

void Trap_Bolt::OnFrame() {
    Trap::OnFrame();
    const float now = GameManager::Instance().gameTime;
    // Until the trait is learnt, bonus and maximum are both 0 and this returns at once. The exact
    // comparison works because std::min ends on the maximum itself: steps of 0.1 up to 0.25 give
    // 0.1, 0.2, 0.25.
    if (curIdleATKBonus == character1_2_IdleMaxATkBonus || now - idleFlagTime < character1_2_IdleTimeInterval)
        return;
    idleFlagTime = now;
    curIdleATKBonus = std::min(curIdleATKBonus + character1_2_IdleATKBonus, character1_2_IdleMaxATkBonus);
}

void Trap_Bolt::AttackTrigger() {
    PlaySound(SoundDefine::Bolthit);
    const Vec2 middle = GetObject().Position() + trapOrientation * 0.7775f;
    const Vec2 half = Rotated(trapOrientation, -90.0f) * MapConstants::TileHalfSize;
    for (int i = 1; i <= arrowCount; ++i) {
        auto* bolt = ProjectileManager::Instance().Get<Projectile_Bolt>(ProjectileDefine::PROJECTILE_BOLT);
        // A pool with no bolt to give ends the row early; bolts already launched fly on.
        if (!bolt) return;
        bolt->SetSource(*this, GetATK());
        bolt->SetSkin(projectileSkinId);
        // Dividing by one more than the count keeps the bolts off both ends of the line: three
        // bolts start at 0.25, 0.5 and 0.75 of the tile's width.
        const float along = static_cast<float>(i) / static_cast<float>(arrowCount + 1);
        bolt->Launch(Lerp(middle + half, middle - half, along), trapOrientation,
                     hitCount + Projectile::DrawPiercing());
    }
}

void Trap_Bolt::Hit(Projectile&, IHittable& target) {
    // The push and the listeners of OnHit may end the target, so it is checked before the strike.
    // The value is worked out before the listeners run, while the target can still be read.
    const HittableRef life(&target);
    if (target.AsUnit() && GetTier(2, 2))
        Push(*target.AsUnit(), trapOrientation * trapData.force, PushMode::Impulse);
    const float value = ValueAgainst(target);
    OnHit(target);
    // A target that is gone, or that the strike kills, gets no state.
    if (!life || Strike(target, value)) return;
    IBuffHolder* const holder = target.BuffHolder();
    if (holder && frozen)
        holder->AddFixedState(StateType::Frozen, frozen->receiveAttackBonus, frozen->stateTime, "AUTO");
    if (holder && electric)
        holder->AddFixedState(StateType::Electric, electric->receiveAttackBonus, electric->stateTime, "AUTO");
}

float Trap_Bolt::ValueAgainst(const IHittable& target) const {
    // The share of full health is capped by the trap's own attack. With an attack of 100, 2000
    // health, a share of 0.05 and a cap of 0.5, 200 is cut to 150; a close-range bonus of 0.2 then
    // makes it 180.
    const float value = std::min(GetATK() + target.MaxHp() * character3_1_ExtraDamageMultiplier,
                                 GetATK() * (1.0f + character3_1_MaxExtraDamage));
    const bool isClose = Distance(target.RootPosition(), TrapCenter()) < 1.5f * MapConstants::TileSize;
    return isClose ? value * (1.0f + closeRangeDamageMultiplier) : value;
}

void Trap_Bolt::LearnTrait(int trait, const TrapCharacter& row) {
    projectileSkinId = row.characterRank;
    switch (trait) {
        case Trait(1, 1):
            UniversalAttackChange(row.attackUp);
            break;
        case Trait(1, 2):
            character1_2_IdleATKBonus += row.attackUp;
            character1_2_IdleMaxATkBonus = row.param2;
            character1_2_IdleTimeInterval = row.param1;
            break;
        case Trait(2, 1):
            // The row is kept by address, so it has to outlive the trap.
            frozen = &StateRow(row.withBuff);
            break;
        case Trait(2, 2):
            trapData.force += row.param1;
            break;
        case Trait(3, 1):
            character3_1_ExtraDamageMultiplier = row.param1;
            character3_1_MaxExtraDamage = row.param2;
            break;
        case Trait(3, 2):
            electric = &StateRow(row.withBuff);
            break;
        case Trait(4, 1):
            UniversalAttackChange(row.attackUp);
            arrowCount = RoundHalfEven(row.param1);
            break;
        case Trait(4, 2):
            UniversalAttackChange(row.attackUp);
            // At least one target per bolt, even if the row rounds to 0.
            hitCount = std::max(RoundHalfEven(row.param1), 1);
            arrowCount = RoundHalfEven(row.param2);
            break;
    }
}
