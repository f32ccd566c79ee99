/*
 * Keeps a short-range fighter near the place where it was put. Scout picks foes around that place,
 * Chase walks to the one chosen or gives it up, and AttackTrigger deals the damage and counts
 * kills. MayDie can turn a death down by spending one of the lives in reviveCount.
 */
#include "battle/units/minions/Unit_Demon.h"

#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Log.h"
#include "meta/events/achievements/AchievementSystem.h"

void Unit_Demon::InitDemon(const UnitSheet& sheet, Vec2 position, float hpMultiplier, float atkMultiplier,
                           float recoverShare, std::string_view skinName) {
    InitMinion(sheet, position, hpMultiplier, atkMultiplier, recoverShare);
    if (Type() != UnitType::DemonLord && !SetSkin(skinName)) LogError("小兵皮肤出错" + std::string(skinName));
}

void Unit_Demon::Scout() {
    ScoutAroundHome(MapConstants::TileSize, [this](const IHittable& foe) { return DetectDistance(foe); });
}

bool Unit_Demon::Chase() {
    // The distance runs from its place to the target, not from the demon, so a retreating foe
    // can't draw it away.
    if (Distance(Target()->RealPosition(), GenPoint()) > MapConstants::TileSize) return false;
    StepTowards(Target()->RootPosition());
    return true;
}

void Unit_Demon::AttackTrigger() {
    constexpr int Slayer = 4209;
    curCoolDown = 0.0f;
    const HittableRef target = Target();
    if (!target || target->IsDie()) return;
    target->BeAttack(CalcUtility::GetDamage(*target, unitData.atk, AttackType::Physic, uniqueId),
                     UnitDeathReason::Damage, this);
    // An empty reference counts as a kill too, since the blow may have removed the target.
    if (target && !target->IsDie()) return;
    killTargetAction(*this);
    AchievementSystem::ReportReached(Slayer, ++killCount);
}

bool Unit_Demon::MayDie(UnitDeathReason reason) {
    const Tile* const under = MapController::Instance().field->GetTile(RootPosition().x, RootPosition().y);
    // A fall or ground that can't be walked on kills despite lives left, and spends none. With
    // reviveCount 1, the first death on passable ground is refused and leaves 0; the next is
    // final.
    if (reason == UnitDeathReason::Fall || reviveCount <= 0 || !under || !under->IsPassable) return true;
    --reviveCount;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_DEMONREVIVE, RootPosition());
    curHp = MaxHp();  // first, since dead units don't change their state
    ChangeState(UnitState::Invincible, true);
    DrawHpBar();
    return false;
}
