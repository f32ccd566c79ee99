#include "battle/traps/types/inferno/Equipment_Inferno.h"

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/equipment/FlameBlock.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/inferno/FrogCurse.h"

void Equipment_Inferno::LoadSecondEntry() {
    Outer().OnAttackOver += {this, &Equipment_Inferno::LeaveFlames};
}

void Equipment_Inferno::LeaveFlames() {
    constexpr float Seconds = 3.0f;
    if (!EquipmentBlows::Chance(eSheet->arg2)) return;
    auto* flames = ProjectileManager::Instance().Get<FlameBlock>(ProjectileDefine::FLAMEBLOCK);
    if (!flames) return;
    flames->Init(trap->GetATK(), Seconds);
    flames->GetObject().SetPosition(trap->tileBase->GetObject().Position() +
                                    trap->trapOrientation * MapConstants::TileSize);
}

void Equipment_Inferno::LoadThirdEntry() {
    trap->OnHit += {this, &Equipment_Inferno::OnHit};
}

void Equipment_Inferno::OnHit(IHittable& target) {
    if (target.AsUnit() && !target.IsDie())
        FrogCurse::Afflict(*target.AsUnit(), trap->GetATK() * eSheet->arg3);
}
