#include "battle/traps/shared/SpawnerTrap.h"

#include "battle/UnitDeathReason.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/TrapState.h"
#include "battle/units/ActorManager.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"

#include "battle/units/minions/Minion.h"
#include "data/tables/UnitSheets.h"

void SpawnerTrap::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    hpMultiplier = atkMultiplier = LevelBonus(&TrapUpgradeSheet::param1);
    CalculateAttackRangeTrapCenter();
    OnGenPointChange += {this, [this](TileBase*) { RecycleAllUnit(); }};
}

void SpawnerTrap::Recycle() {
    RecycleAllUnit();
    Trap::Recycle();
}

void SpawnerTrap::IdleStateHandle() {
    std::erase_if(troop, [](const Ref<Minion>& minion) { return !minion; });  // gone without having died
    if (IsShort()) ChangeState(TrapState::AttackReady);
}

void SpawnerTrap::AttackTrigger() {
    if (!IsShort()) return;
    const UnitSheet* const sheet = DataManager::Instance().GetUnitSheetByType(genUnitType);
    if (!sheet || !GeneratePoint()) return LogWarning("预制体加载中" + trapData.name);
    const Vec2 place = GeneratePoint()->GetObject().Position();
    Unit* const unit = ActorManager::Instance().GetUnit(genUnitType, place);
    if (!unit) return;
    auto& minion = dynamic_cast<Minion&>(*unit);
    InitMinion(minion, *sheet, place);
    minion.OnDie += {this, &SpawnerTrap::OnUnitDie};
    troop.emplace_back(minion);
    MapController::Instance().friendlyUnits.push_back(unit);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_BUILD, minion.RootPosition());
}

void SpawnerTrap::OnUnitDie(Unit& unit) {
    const Ref<Minion> minion = static_cast<Minion&>(unit);
    if (std::erase(troop, minion) > 0) OnMinionLost(*minion);
}

void SpawnerTrap::RecycleAllUnit() {
    while (!troop.empty()) {
        const Ref<Minion> last = troop.back();
        if (last) last->Die(UnitDeathReason::Damage);
        std::erase(troop, last);
    }
}

void SpawnerTrap::Strengthen(float health, float attackShare) {
    hpMultiplier += health;
    atkMultiplier += attackShare;
    for (const Ref<Minion>& minion : troop) {
        if (minion) minion->UpdateAbility(hpMultiplier, atkMultiplier);
    }
}
