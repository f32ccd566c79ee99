#include "battle/traps/types/tar/Equipment_Tar.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "engine/time/FrameTime.h"

void Equipment_Tar::LoadSecondEntry() {
    BeginBubble();
}

void Equipment_Tar::OnFrame() {
    if (!IsUnlockEntry(1)) return;
    ticks += Time().delta;
    if (ticks < 1.0f) return;
    ticks -= 1.0f;
    Burst();
    BeginBubble();
}

void Equipment_Tar::BeginBubble() const {
    EffectManager::Instance().PlayEffect(EffectDefine::EF_TARBUBBLE, GetObject().Position());
}

void Equipment_Tar::Burst() {
    Trap::HitUnitWithCirle<IHittable>(
        trap->AttackOrigin(), MapConstants::TileSize, ActorDefine::TRAP_ATK_LAYER, [this](IHittable& target) {
            const Vec2 place = target.RealPosition();
            const bool isDead = EquipmentBlows::Hurt(target, eSheet->arg2 * TrapLevel(), AttackType::Explode);
            if (!isDead || !IsUnlockEntry(2)) return;
            EquipmentBlows::Blast(place, MapConstants::TileSize, eSheet->arg3 * TrapLevel());
            EquipmentBlows::ExplosionCue(place);
        });
    SoundManager::Instance().PlaySound(GetObject().Position(), SoundDefine::explosion);
}
