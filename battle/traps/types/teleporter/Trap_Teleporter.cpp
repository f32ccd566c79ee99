#include "battle/traps/types/teleporter/Trap_Teleporter.h"

#include <algorithm>

#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/FlowField.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Field.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"

void Trap_Teleporter::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    teleporterTiles.reserve(5 * 5);  // its widest reach
    maxLaunchCount = Truncate(CardValue(sheet.param2));
}

bool Trap_Teleporter::IsLandingPlace(const TileBase& tile) {
    return (tile.IsPassable || tile.IsLava()) && !tile.IsBarricade() && tile.tileType != TileType::Portal;
}

/// Unlike other traps, it wakes for frogs too.
bool Trap_Teleporter::IgnoreUnit(IHittable& hittable) const {
    return Trap::IgnoreUnit(hittable) && hittable.AsUnit() && hittable.AsUnit()->IsBoss();
}

void Trap_Teleporter::AttackTrigger() {
    SoundManager::Instance().PlayRandomSound(GetObject().Position(), SoundDefine::trap_5021_teleporter);
    GetALLTile();
    int launchCount = maxLaunchCount;
    HitEntities<Unit>(Sight(), [&](Unit& unit) {
        if (launchCount <= 0 || unit.IsBoss() || unit.IsDie()) return;
        const TileBase* const destination = DrawDestination(unit);
        if (!destination) return;
        --launchCount;
        Transfer(unit, destination->GetObject().Position());
        AfterTransfer(unit);
    });
}

void Trap_Teleporter::GetALLTile() {
    teleporterTiles.clear();
    const int reach = GetTier(1, 2) ? 2 : 1;
    const Vec2 place = GetObject().Position();
    const int row = MapConstants::CellOf(place.y), col = MapConstants::CellOf(place.x);
    for (int atRow = row + reach; atRow >= row - reach; --atRow) {
        for (int atCol = col - reach; atCol <= col + reach; ++atCol) {
            TileBase* const tile = tileBase->field->GetTileOrMovingTile(atRow, atCol);
            if (tile && tile != tileBase && IsLandingPlace(*tile) &&
                std::ranges::count(teleporterTiles, tile) == 0)
                teleporterTiles.push_back(tile);
        }
    }
}

/// Returns null when there is no room anywhere.
const TileBase* Trap_Teleporter::DrawDestination(const Unit& unit) const {
    const FlowField* const way = unit.pathFinder->OriginFlowFiled();
    if (GetTier(4, 1) && way && !way->Route().StartingPoints.empty())
        return RandomUtility::AnyOf(way->Route().StartingPoints);
    if (GetTier(4, 2) && GeneratePoint() && IsLandingPlace(*GeneratePoint())) return GeneratePoint();
    return teleporterTiles.empty() ? nullptr : RandomUtility::AnyOf(teleporterTiles);
}

void Trap_Teleporter::Transfer(Unit& unit, Vec2 destination) {
    for (const Vec2 place : {unit.RealPosition(), destination})
        EffectManager::Instance().PlayEffect(EffectDefine::EF_TELEPORT, place);
    unit.GetObject().SetPosition(destination - (unit.RealPosition() - unit.RootPosition()));
    unit.curTick += 100;  // so that it looks at its new tile at once
}

void Trap_Teleporter::AfterTransfer(Unit& unit) {
    const Ref<Unit> life = unit;
    OnTransfer(unit);
    AchievementSystem::ReportTrapEffect(TrapLogicEffect::teleport, entityID, attackTime, unit);
    if (GetTier(3, 1) && std::ranges::count(bonusUniqueId, unit.uniqueId) == 0) {
        bonusUniqueId.push_back(unit.uniqueId);
        PayBloodStones(cc_3_1_GoldBonus, unit.stateSystem->HeadPosition());
    }
    if (life && GetTier(2, 2)) Strike(unit, unit.curHp * cc_2_2_HpMultiplier, AttackType::Physic, -1);
    if (life && GetTier(3, 2)) unit.AddFixedState(StateType::Fear, 0.0f, cc_3_2_StateDuration, "AUTO");
}

void Trap_Teleporter::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(2, 1):
            maxLaunchCount += Truncate(row.param1);
            break;
        case Trait(2, 2):
            cc_2_2_HpMultiplier = row.param1;
            break;
        case Trait(3, 1):
            cc_3_1_GoldBonus += row.goldBonus;
            break;
        case Trait(3, 2):
            cc_3_2_StateDuration += row.param1;
            break;
    }
}
