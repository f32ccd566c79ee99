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
    bounceNum = Truncate(CardValue(sheet.param1));
}

void Trap_5013_Chakram::AttackStateEnter() {
    PlayAttack();
    PlaySound(SoundDefine::chakram_attack);
}

void Trap_5013_Chakram::AttackTrigger() {
    const Vec2 direction = Rotated(trapOrientation, GameRandom().Range(-4.5f, 4.5f));
    GenerateProjectile(GetObject().FindChild("pos")->Position(), direction, splitCount);
}

Projectile_5013_Chakram* Trap_5013_Chakram::GenerateProjectile(Vec2 position, Vec2 direction, int splitNum) {
    auto* blade =
        ProjectileManager::Instance().Get<Projectile_5013_Chakram>(ProjectileDefine::PROJECTILE_5013_CHAKRAM);
    if (!blade) return nullptr;
    blade->SetSource(*this, trapData.ATK * (1.0f + keenShare));
    blade->SetSkin(Tier());
    blade->Init(position, direction, bounceNum, splitNum, trapData.usableRangeType);
    return blade;
}

/// Of its plain attack: bonuses to that, but for its own keen edge, don't reach the blades.
void Trap_5013_Chakram::Hit(Projectile& projectile, IHittable& target) {
    const Unit* const unit = target.AsUnit();
    const bool isStrong = static_cast<Projectile_5013_Chakram&>(projectile).Bounces() == strongBounce;
    float value = trapData.ATK * (isStrong ? strongFactor : 1.0f);
    const bool isTile = dynamic_cast<const TileBase*>(&target) != nullptr;
    if (!isTile) value += std::min(target.MaxHp() * healthShare, trapData.ATK * healthMost);
    if (unit && unit->stateSystem->IsBringState(StateType::Dizziness | StateType::Slow))
        value *= 1.0f + helplessShare;
    if (GetTier(4, 2) && luckyPercent >= GameRandom().Range(0, 101)) value *= 1.0f + luckyShare;
    Strike(target, value + trapData.ATK * keenShare, AttackType::Physic, damageSource);
}

void Trap_5013_Chakram::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 1):
            bounceNum += Truncate(row.param1);
            break;
        case Trait(1, 2):
            UniversalAttackChange(row.attackUp);
            keenShare = row.attackUp;
            break;
        case Trait(2, 1):
            strongFactor = row.attackUp;
            strongBounce = Truncate(row.param1);
            break;
        case Trait(2, 2):
            helplessShare = row.attackUp;
            break;
        case Trait(3, 2):
            healthShare = row.param1;
            healthMost = row.param2;
            break;
        case Trait(4, 1):
            splitCount = Truncate(row.param1);
            break;
        case Trait(4, 2):
            luckyPercent = Truncate(row.param1);
            luckyShare = row.attackUp;
            break;
    }
}
