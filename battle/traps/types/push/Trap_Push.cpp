/*
 * Pushes units away in the direction the trap faces, and hurts enemies among them only if a wall
 * is near. One attack looks for the wall once and uses the answer for all its targets. Enemies
 * that aren't units are struck with or without a wall.
 */
#include "battle/traps/types/push/Trap_Push.h"

#include "battle/map/controller/MapController.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/draw/ParticleSystem.h"

void Trap_Push::OnCreate() {
    Trap::OnCreate();
    puff = GetObject().FindInChildren<ParticleSystem>();
}

void Trap_Push::AttackStateEnter() {
    Trap::AttackStateEnter();
    PlaySound(SoundDefine::puff);
}

void Trap_Push::AttackAnimationComplete() {
    ChangeState(StateAfterAttack());
}

void Trap_Push::AttackTrigger() {
    if (puff) puff->Play();
    const bool isWallAhead = IsWallAhead();
    HitEntities<IHittable>(Sight(), [&](IHittable& target) {
        if (target.IsDie()) return;
        if (Unit* unit = target.AsUnit()) {
            if (Reaches(*unit)) Punch(*unit, isWallAhead);
        } else if (IsEnemy(target)) {
            Strike(target, trapData.ATK * (1.0f + bonusATK));
        }
    });
}

/// Tells whether there is a wall two tiles ahead, against which units in between are slammed.
bool Trap_Push::IsWallAhead() const {
    constexpr int Hard =
        MaskOf(TileType::Wall) | MaskOf(TileType::Obstacle) | MaskOf(TileType::DestroyableWall);
    // Facing right from x = 0, this tests the point two tile sizes to the right, which leaves one
    // tile between for the units.
    const Vec2 behind = tileBase->GetObject().Position() + trapOrientation * (2.0f * MapConstants::TileSize);
    return MapController::Instance().DetectionTileType(Hard, behind);
}

void Trap_Push::Punch(Unit& unit, bool isWallAhead) {
    Push(unit, trapOrientation * GetForce(), PushMode::Impulse, true);
    // Others are pushed too, but neither marked for gold nor hurt.
    if (!IsEnemy(unit)) return;
    // Before the blow, which may kill the unit.
    if (GetTier(2, 2) && hitUnits.insert(unit.uniqueId).second)
        unit.OnDie += {this, &Trap_Push::DieGoldBonus};
    if (!isWallAhead) return;
    // Listeners run before the blow, while it can't yet have killed the unit.
    OnPushUnitOnWall(unit);
    Strike(unit, trapData.ATK * (1.0f + bonusATK));
}

// Subscribed once for each id, so an enemy punched three times still brings the bonus once. The
// amount is read at death and includes what was learnt since the punch.
void Trap_Push::DieGoldBonus(Unit& unit) {
    unit.unitData.killGoldBonus += goldBonus;
}

void Trap_Push::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 1):
            UniversalForceChange(row.forceUP);
            // Shares add up before they multiply: 0.2 and 0.3 give 1.5 times the attack, not 1.56.
            bonusATK += row.param1;
            break;
        case Trait(1, 2):
            UniversalForceChange(row.forceUP);
            trapData.attackDelay -= row.param1;
            break;
        case Trait(2, 1):
            // Replaces the count, unlike the bonuses around it, which add up.
            SightCount = RoundHalfEven(row.param1);
            break;
        case Trait(2, 2):
            goldBonus += row.goldBonus;
            break;
        case Trait(3, 2):
            bonusATK += row.param1;
            break;
        case Trait(4, 1):
            UniversalForceChange(row.forceUP);
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(4, 2):
            SetRange(Range().Grown(row.param1 * MapConstants::TileSize, 0.0f));
            break;
    }
}
