/*
 * Turns a trap's sheet row into its fighting values; the reload bonus is kept as a sum and the
 * cool-down worked out anew from the base each time, so bonuses don't compound.
 */
#include "battle/traps/TrapData.h"

#include <algorithm>

#include "battle/modes/rules/GameModeBase.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"

void TrapData::Init(const TrapSheet& sheet) {
    // Reads `trapType` when called, so it may run only once that is set below.
    const auto atCard = [this](const auto& column) {
        return CalcUtility::GetTrapGradePropertyInSheet(trapType, column);
    };
    name = sheet.trapName;
    trapType = DataManager::Instance().GetTrapTypeBySheet(sheet);
    attackType = static_cast<AttackType>(sheet.attackType);
    buildType = static_cast<BuildType>(sheet.buildType);
    usableRangeType = static_cast<TrapUsableRange>(sheet.attackRoleType);
    attackDelay = sheet.attackDelay;

    trapLv = CalcUtility::GetTrapLevel(trapType);
    // `isPrebuilt` and `prebuiltLv` must be set before `Init`, since the multipliers below use
    // this level: 2 for the player and 5 for the map give 5.
    if (isPrebuilt) trapLv = std::max(trapLv, prebuiltLv);
    goldPrice = GameModeBase::Current().TrapWorth(trapType);

    ATK = CalcUtility::CalculateTrapATK(atCard(sheet.attack),
                                        CalcUtility::TrapGetATKMultiplier(trapLv, trapType));
    force = CalcUtility::CalculateTrapForce(atCard(sheet.force),
                                            CalcUtility::TrapGetForceMultiplier(trapLv, trapType));
    baseCoolDown = atCard(sheet.cooldown);
    SetReloadBonus(CalcUtility::TrapGetCDMultiplier(trapLv, trapType));
}

void TrapData::SetReloadBonus(double bonus) {
    reloadBonus = bonus;
    coolDown = CalcUtility::CalculateTrapCD(baseCoolDown, static_cast<float>(reloadBonus));
}
