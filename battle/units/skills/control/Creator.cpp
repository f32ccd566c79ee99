/*
 * Ties the life of a summoned unit to that of the skill, in both directions. Init creates the unit
 * and puts it among the friendly ones, OnFrame ends the skill when the unit is dead or missing,
 * and LetGo kills a unit that is still alive.
 */
#include "battle/units/skills/control/Creator.h"

#include "battle/UnitDeathReason.h"
#include "battle/map/controller/MapController.h"
#include "battle/units/ActorManager.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"

void Creator::Init() {
    const DataManager& tables = DataManager::Instance();
    const int unitRow = Truncate(skillSheet->param1);
    genDemon =
        dynamic_cast<Unit_Demon*>(ActorManager::Instance().GetUnit(tables.GetUnitTypeById(unitRow), Place()));
    // Without a unit of the right type nothing is set up, and the next OnFrame recycles the skill.
    if (!genDemon) return;
    duration = Grown(skillSheet->skillDuration);
    const auto& growth = NeededRow<TrapUpgradeSheet>(tables.GetTrapIdByType(TrapType::SpawnerDemon));
    // The trap's property is scaled by level plus 9: level 1 gives ten times its value, level 2
    // eleven times.
    const float strength = CalcUtility::GetTrapGradePropertyInSheet(TrapType::SpawnerDemon, growth.param1) *
                           static_cast<float>(level + 9);
    genDemon->InitDemon(NeededRow<UnitSheet>(unitRow), Place(), strength, strength, 0.02f, "lv1");
    MapController::Instance().friendlyUnits.push_back(genDemon.Get());
    FreeTile();
    PlayEffect(EffectDefine::EF_IMP_SUMMON);
    PlaySound(SoundDefine::role02_creator);
}

void Creator::OnFrame() {
    genDemon && !genDemon->IsDie() ? BaseBomb::OnFrame() : Recycle();
}

void Creator::LetGo() {
    // The check keeps a unit that fell earlier from dying twice.
    if (genDemon && !genDemon->IsDie()) genDemon->Die(UnitDeathReason::Damage);
}
