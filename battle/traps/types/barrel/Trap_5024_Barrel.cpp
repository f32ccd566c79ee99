/*
 * Turns one attack into a salvo of barrelNum barrels, each begun by its own run of the attack
 * animation. Entering the attack state fills barrelLaunchNum, the handler starts the next run when
 * the interval has passed, and AttackTrigger launches the barrel itself. Row values and traits
 * gather in barrelData, which is passed along with each launch.
 */
#include "battle/traps/types/barrel/Trap_5024_Barrel.h"

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/time/FrameTime.h"

void Trap_5024_Barrel::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    barrelData.bounceNum = Truncate(CardValue(sheet.param1));
    barrelData.speed = CardValue(sheet.param2) * MapConstants::TileSize;
    if (tileBase) barrelData.ownWall = tileBase->GetObject();
}

void Trap_5024_Barrel::AttackStateEnter() {
    barrelLaunchNum = barrelNum;
    BeginBarrel();
}

void Trap_5024_Barrel::AttackStateHandle() {
    interTimer += Time().delta;
    // With 3 barrels and an interval of 0.5, runs begin at about 0, 0.5 and 1 second. BeginBarrel
    // sets the timer to zero, so what a frame overshoots is not carried over.
    if (barrelLaunchNum > 0 && interTimer >= barrelIntervalTime) BeginBarrel();
}

void Trap_5024_Barrel::BeginBarrel() {
    interTimer = 0.0f;
    --barrelLaunchNum;
    PlayAttack();
    PlaySound(SoundDefine::chakram_attack);
}

void Trap_5024_Barrel::AttackAnimationComplete() {
    // The end of an animation counts only when no barrel is left to start; passing an earlier one
    // on would finish the attack before its salvo is out.
    if (barrelLaunchNum <= 0) Trap::AttackAnimationComplete();
}

void Trap_5024_Barrel::AttackTrigger() {
    auto* barrel =
        ProjectileManager::Instance().Get<Projectile_5024_Barrel>(ProjectileDefine::Projectile_5024_Barrel);
    if (!barrel) return;
    barrelData.force = GetForce();
    barrelData.reach = trapData.usableRangeType;
    barrel->SetSource(*this, GetATK());
    barrel->Launch(GetObject().GetChild("firePoint").Position(), trapOrientation, barrelData, Tier());
}

void Trap_5024_Barrel::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            UniversalAttackChange(row.attackUp);
            break;
        case Trait(1, 2):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(2, 1):
        case Trait(4, 1):
            barrelData.bombRange = row.param1 * MapConstants::TileHalfSize;
            barrelData.bombMuitople = row.param2;
            break;
        case Trait(2, 2):
            barrelData.slowValue = row.param1;
            barrelData.slowTime = row.param2;
            break;
        case Trait(3, 1):
            // Adds to the row's own bounces, so Init must have set them first; the bomb and slow
            // values are overwritten instead.
            barrelData.bounceNum += Truncate(row.param1);
            break;
        case Trait(3, 2):
            UniversalForceChange(row.forceUP);
            barrelData.dizzinessTime = row.param1;
            break;
        case Trait(4, 2):
            barrelNum = Truncate(row.param1);
            barrelIntervalTime = row.param2;
            break;
    }
}
