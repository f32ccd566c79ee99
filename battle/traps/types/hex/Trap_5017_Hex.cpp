#include "battle/traps/types/hex/Trap_5017_Hex.h"

#include <cmath>

#include "battle/IHittable.h"
#include "battle/TrapEntityIDAndAttackTime.h"
#include "battle/UnitDeathReason.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/map/tiles/TileType.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/hex/HexLines.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Field.h"
#include "engine/base/Numbers.h"
#include "engine/base/WorkList.h"
#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"

#include "battle/units/minions/Unit_Demon.h"

namespace {

constexpr float LeapRadius = 4.0f;
constexpr float BurstRadius = 1.5f;

}  // namespace

// ---- A spell

bool Trap_5017_Hex::SightDetect() {
    return GameManager::Instance().GameState() == GameStateStruct::Gaming &&
           FindEntity<Unit>(Sight(), [this](Unit& unit) { return Reaches(unit) && !IgnoreUnit(unit); });
}

void Trap_5017_Hex::AttackStateEnter() {
    Trap::AttackStateEnter();
    PlaySound(SoundDefine::hex_attack);
}

void Trap_5017_Hex::AttackTrigger() {
    Unit* const target =
        FindEntity<Unit>(Sight(), [this](Unit& unit) { return MatchUnit(unit) && !unit.IsNeglected(); });
    if (!target) return;
    const Vec2 place = target->RealPosition();
    const int id = target->uniqueId;
    LookAt(place);
    lines->Begin(skeletonAnimation->BonePosition("wand"), target->stateSystem->Position());
    cc_2_1_ATKBonus += cc_2_1_ConstEverySucceed;
    if (Bewitch(*target, true)) Chain(place, id);
}

bool Trap_5017_Hex::Bewitch(Unit& unit, bool isFirst) {
    const float damage = CalcUtility::GetDamage(unit, GetATK(), AttackType::Magic, damageSource);
    if (damage < unit.MaxHp()) {
        const TrapEntityIDAndAttackTime record = Record();
        unit.BeAttack(damage, UnitDeathReason::Damage, nullptr, &record);
        return false;
    }
    const Vec2 place = unit.RootPosition();
    if (isFirst) OnKillUnit(place);
    unit.Die(UnitDeathReason::Hex);
    Hex(place, generationUnitType, frogType);
    return true;
}

void Trap_5017_Hex::Chain(Vec2 from, int firstId) {
    WorkList<int> struck;
    struck.push_back(firstId);
    for (int i = 0; i < cc_4_2_LaunchCount; ++i) {
        Unit* const next = FindNearest(from, struck);
        if (!next) return;
        from = next->RealPosition();
        struck.push_back(next->uniqueId);
        lines->LeapTo(next->stateSystem->Position());
        Bewitch(*next, false);
    }
}

Unit* Trap_5017_Hex::FindNearest(Vec2 from, std::span<const int> struck) const {
    Unit* nearest = nullptr;
    for (const PhysicsHit& hit : Physics::OverlapCircle(from, LeapRadius, ActorDefine::TRAP_ATK_LAYER)) {
        Unit* const unit = EnemyBehind(hit, struck);
        if (!unit || IgnoreUnit(*unit)) continue;
        if (!nearest || Distance(from, unit->RootPosition()) < Distance(from, nearest->RootPosition()))
            nearest = unit;
    }
    return nearest;
}

// ---- Its frogs

void Trap_5017_Hex::Hex(Vec2 position, UnitType unitType, Unit_Frog::FrogType kind) {
    const UnitSheet* const sheet = DataManager::Instance().GetUnitSheetByType(unitType);
    Unit* const unit =
        sheet ? MapController::Instance().SpawnMonsterByPosition(*sheet, position, 0, nullptr, false)
              : nullptr;
    if (!unit) return;
    if (auto* frog = dynamic_cast<Unit_Frog*>(unit)) {
        frog->SetFrogType(kind);
        frog->OnDie += {this, &Trap_5017_Hex::OnGenerationUnitDie};
    } else if (auto* demon = dynamic_cast<Unit_Demon*>(unit)) {
        // Its strength follows the player's own card, even when the trap is lent.
        const float strength =
            static_cast<float>(PlayerData::Instance().GetTrapLv(TrapType::Hex) - 1) * 0.25f + 1.0f;
        demon->InitDemon(*sheet, position, strength, strength, 0.02f, "lv3");
    }
    EffectManager::Instance().PlayEffect(EffectDefine::EF_HEX_BUILD, unit->RealPosition());
}

void Trap_5017_Hex::OnGenerationUnitDie(Unit& unit) {
    const Vec2 place = unit.RealPosition();
    const TileBase* const ground = MapController::Instance().field->GetTile(place.x, place.y);
    if (ground && ground->tileType == TileType::Lava) return;
    switch (static_cast<Unit_Frog&>(unit).m_FrogType()) {
        case Unit_Frog::FrogType::Normal:
            return EffectManager::Instance().PlayEffect(EffectDefine::EF_DIE_SLIME, place);
        case Unit_Frog::FrogType::Explode:
            return Pop(place);
        case Unit_Frog::FrogType::Ice:
            return Chill(place);
    }
}

void Trap_5017_Hex::Pop(Vec2 place) {
    EquipmentBlows::ExplosionCue(place);
    HitUnitWithCirle<IHittable>(
        place, BurstRadius, ActorDefine::ALL_HITTABLE_LAYER, [this](IHittable& target) {
            if (IsFoe(target))
                Strike(target, GetATK() * cc_3_1_ExplodeDamageMultiplier, AttackType::Physic, damageSource);
        });
}

void Trap_5017_Hex::Chill(Vec2 place) {
    EquipmentBlows::ExplosionCue(place, EffectDefine::EF_EXPLODE_ICE);
    HitUnitWithCirle<Unit>(place, BurstRadius, ActorDefine::TRAP_ATK_LAYER, [this](Unit& unit) {
        if (IsFoe(unit))
            unit.AddFixedState(StateType::Frozen, cc_3_2FrozenEffectValue, cc_3_2_FrozenDuration, "AUTO");
    });
}

void Trap_5017_Hex::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(1, 2):
            UniversalAttackChange(row.attackUp);
            break;
        case Trait(2, 1):
            cc_2_1_ConstEverySucceed += row.param1;
            lines->SetLineType(HexLines::LineType::Orange);
            break;
        case Trait(2, 2):
            UniversalCoolDownChange(row.reloadUP);
            lines->SetLineType(HexLines::LineType::Orange);
            break;
        case Trait(3, 1):
            frogType = Unit_Frog::FrogType::Explode;
            if (row.param1 > 0.0f) cc_3_1_ExplodeDamageMultiplier = row.param1;
            lines->SetLineType(HexLines::LineType::Red);
            break;
        case Trait(3, 2):
            frogType = Unit_Frog::FrogType::Ice;
            if (row.param1 > 0.0f) cc_3_2_FrozenDuration = row.param1;
            if (row.param3 > 0.0f) cc_3_2FrozenEffectValue = row.param3;
            lines->SetLineType(HexLines::LineType::Blue);
            break;
        case Trait(4, 1):
            generationUnitType = UnitType::Demon;
            lines->SetLineType(HexLines::LineType::Yellow);
            break;
        case Trait(4, 2):
            cc_4_2_LaunchCount = std::isinf(row.param1) ? 0 : Truncate(row.param1);
            break;
    }
}
