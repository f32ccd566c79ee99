#include "battle/traps/types/shockwave/Equipment_ShockWave.h"

#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/spring/Projectile_5015_Spring.h"
#include "battle/units/Unit.h"
#include "engine/base/Random.h"

void Equipment_ShockWave::LoadSecondEntry() {
    Outer().OnLaunch += {this, &Equipment_ShockWave::FlingBombs};
}

void Equipment_ShockWave::FlingBombs() {
    for (const float corner : {0.0f, 90.0f, 180.0f, 270.0f}) {
        auto* bomb = ProjectileManager::Instance().Get<Projectile_5015_Spring>(
            ProjectileDefine::PROJECTILE_5015_SPRING);
        if (!bomb) return;
        bomb->GetObject().SetPosition(GetObject().Position());
        bomb->dir = Rotated({1.0f, 1.0f}, corner + GameRandom().Range(-4.5f, 4.5f));
        bomb->drag = 15.0f;
        bomb->bombTime = 2.0f;
        bomb->charge = {.blow = trap->Blow(trap->GetATK() * eSheet->arg2),
                        .isTrapsOwn = false,
                        .radius = 1.0f,
                        .push = 0.1f * trap->GetForce(),
                        .pushSource = PushSource::Trap_ShockWave};
        bomb->Init(trap->GetForce());
    }
}

void Equipment_ShockWave::LoadThirdEntry() {
    Outer().OnShockUnit += {this, &Equipment_ShockWave::OnShockUnit};
}

void Equipment_ShockWave::OnShockUnit(Unit& unit) {
    if (!unit.IsDie() && EquipmentBlows::Chance(eSheet->arg3)) EquipmentBlows::StunOnLanding(unit, 2.0f);
}
