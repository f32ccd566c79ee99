/*
 * Turns sheet rows, battle difficulty, card levels and ability bonuses into the numbers that a
 * battle works with. Unit formulas mostly build on one growth curve and then add or multiply the
 * ability bonuses. Trap formulas run in two stages: the card's grade picks a base value and a
 * bonus per level from the sheets, then a second form joins them with the bonuses from
 * `AllAbility`. Damage also leaves a trace in the target: the hit is noted in its defence and can
 * change what later hits do.
 */
#include "data/formulas/CalcUtility.h"

#include <algorithm>
#include <limits>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/FirstRow.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/system/Languages.h"

// Hits, and the strength of units and traps. Prices and growth are in CalcUtilityPrices.cpp.

namespace {

// Serves as an open upper end in the clamps below, where just the lower limit matters.
constexpr float Largest = std::numeric_limits<float>::max();

const TrapSheet& CardOf(TrapType trap) {
    return NeededRow<TrapSheet>(DataManager::Instance().GetTrapIdByType(trap));
}
// Growth rows are found by the enum's value, so `TrapType` and the ids in the sheet must stay in
// the same order.
const TrapUpgradeSheet& GrowthOf(TrapType trap) {
    return NeededRow<TrapUpgradeSheet>(FirstRow::Trap + static_cast<int>(trap));
}

float StepsAbove(int level) {
    return static_cast<float>(CalcUtility::GetTrapLevelMultiplier(level).upGradeMultiplier);
}

}  // namespace

float CalcUtility::GetDamage(DamageTarget& target, float value, AttackType damageType, int damageSource) {
    // Is drawn for every target, so that the same seed gives the same battle.
    const int drawn = GameRandom().Range(1, 101);
    // A target without a defence takes the raw value, but its draw has been used up by then.
    UnitDefence* const unit = target.FindDefence();
    if (!unit) return value;

    // The draw starts at 1, so a chance of 0 never passes, while 0.25 passes for draws up to 25.
    // The raw value itself is raised, so all later factors apply to the raised one.
    if (AllAbility::EagleEyeProb() * 100.0f >= static_cast<float>(drawn) &&
        unit->campType != CampType::Player && !target.IsDie()) {
        value *= 1.5f;
        target.ShowEagleEye();
    }
    // Must come before the combo below, which counts this hit's source as well and then takes one
    // off.
    unit->AddDamageSource(damageSource);

    const auto type = static_cast<std::size_t>(damageType);
    // A damage type past the end of the column meets no resistance.
    const float resistance = type < unit->resistance.size() ? unit->resistance[type] : 0.0f;
    const float more = Globality::GetUnitTypeDamageMultiplier(unit->unitType);
    // The first factor stops at 0, so that `more` below -1 can't make the damage negative. A raw
    // 100 with 0.5 more, 0.2 resistance and a multiplier of 1 gives 100 * 1.5 * 0.8 = 120.
    float damage = value * std::max(1.0f + more, 0.0f) * ((1.0f - resistance) * unit->damageMultiplier);
    // Player units get neither the combo bonus nor the hardening, though the source of the hit has
    // been noted.
    if (unit->campType == CampType::Player) return damage;

    const float combo =
        Globality::comboDamageMultiplier * static_cast<float>(unit->GetDamageSourceCount() - 1);
    // The bonuses are added before they multiply: a combo of 0.2 and an ability of 0.3 give 1.5
    // times the damage.
    damage *= AllAbility::TrapComboATKMultiplier() + 1.0f +
              std::clamp(combo, 0.0f, Globality::maxComboDamageMultiplier);

    // This hit makes the unit tougher, but only against the next ones.
    const float hardened = unit->damageResistanceMultiplier;
    unit->damageResistanceMultiplier =
        std::clamp(hardened + Globality::damageResistancePreHit, 0.0f, Globality::maxDamageResistance);
    unit->resistanceTimer = Globality::damageResistanceDuration;
    // The limit holds for the sum of both shares: hardened 0.2 plus 0.1 from the ability turns 100
    // into 70, if the limit is at least 0.3.
    return damage - damage * std::clamp(hardened + AllAbility::UnitDamageResistanceMultiplier(), 0.0f,
                                        Globality::maxDamageResistance);
}

bool CalcUtility::CalculateUsableRange(TrapUsableRange range, MoveType mover) {
    switch (range) {
        case TrapUsableRange::All:
            return true;
        case TrapUsableRange::Land:
            return mover == MoveType::Land;
        case TrapUsableRange::Air:
            return mover == MoveType::Air;
    }
    return false;
}

// ---- Units

float CalcUtility::GetDynamicValue(float df) {
    // At difficulty 2 this is 1.028 * 0.85, about 0.874; below 1 it turns negative.
    return (df * df * 0.007f + 1.0f) * (((df - 1.0f) * 0.05f + (df * df - 1.0f) * 0.04f) * 5.0f);
}

float CalcUtility::CalculateUnitHp(float baseHp, float df, float compression) {
    // The ability's share is added to the growth, not multiplied with it. The floor of 0.1 keeps
    // hit points above zero under strong reductions.
    return std::clamp(GetDynamicValue(df) + 1.0f + AllAbility::UnitHpMultiplier(), 0.1f, Largest) * baseHp *
           compression;
}

float CalcUtility::CalculateUnitATK(float baseATK, float df, UnitType unit, float compression) {
    const float growth = unit == UnitType::Dwarf ? 0.2f : 0.7f;  // dwarfs blow themselves up as well
    // Here the ability multiplies the grown value. At difficulty 2 a dwarf has about 1.17 times
    // its base attack, others about 1.61 times.
    return (growth * GetDynamicValue(df) + 1.0f) * baseATK * (AllAbility::UnitATKMultiplier() + 1.0f) *
           compression;
}

float CalcUtility::CalculateUnitMass(float baseMass, float df, float compression) {
    // The base goes in twice and the sum is halved, so difficulty 1 gives the plain base. At
    // difficulty 2 a base of 10 gives (0.6 + 11.5 + 10) * 0.5 = 11.05.
    return ((df - 1.0f) * 0.6f + (((df - 1.0f) * 0.15f + 1.0f) * baseMass + baseMass)) * compression *
           (AllAbility::UnitMassMultiplier() + 1.0f) * 0.5f;
}

std::int64_t CalcUtility::CalculateUnitDropEXP(std::int64_t baseEXP, float df, float compression) {
    const float square = df * df, cube = square * df, fourth = cube * df;
    const float strength = ((df - 1.0f) * 0.05f + (square - 1.0f) * 0.04f) * 5.0f;
    const float whole = df * 1000.0f + square * 1000.0f + cube * 150.0f + fourth * 20.0f + 0.5f;
    // The fourth power in the divisor outgrows the cube in the share, which slows the gain at high
    // difficulty. At difficulty 2 the share is 6700 / 7620, so a base of 100 gives 175 before
    // compression and bonus.
    const float divisor = static_cast<float>(Truncate64(whole) + 100);
    const float share = (df * 1000.0f + square * 500.0f + cube * 300.0f + 300.0f) / divisor;
    // The cap comes before compression and the bonus, so the result can still exceed it and needs
    // 64 bits.
    const float exp = std::min((strength * share + 1.0f) * static_cast<float>(baseEXP) + 0.5f, 2147483648.0f);
    return RoundHalfEven(exp * compression * (AllAbility::UnitEXPMultiplier() + 1.0f));
}

int CalcUtility::CalculateUnitDropBloodStone(std::int64_t baseGold) {
    return RoundHalfEven((AllAbility::AllBloodStoneBonusMultiplier() + 1.0f) * static_cast<float>(baseGold));
}

int CalcUtility::CalculateUnitGold(std::int64_t baseGold) {
    return RoundHalfEven(static_cast<float>(baseGold));
}

float CalcUtility::CalculateEnemyUnitATKCoolDown(float attackCoolDown) {
    // The floor keeps the divisor above zero. A speed bonus of 0.5 turns 3 seconds into 2.
    return attackCoolDown / std::clamp(AllAbility::UnitAtkSpeedMultiplier() + 1.0f, 0.01f, Largest);
}

float CalcUtility::CalculateMineCartDamage(float baseDamage, float df) {
    // The same curve as for units at 0.6 of its strength: difficulty 2 turns a base of 100 into
    // about 152.
    return (df * df * 0.007f + 1.0f) *
               (((df - 1.0f) * 0.05f + (df * df - 1.0f) * 0.04f) * baseDamage * 5.0f) * 0.6f +
           baseDamage;
}

// ---- Traps

int CalcUtility::GetTrapGradePropertyInSheet(TrapType trap, const std::vector<int>& column) {
    // The index is the grade of the player's own card, not the grade in the sheet.
    return Tools::GetArrayItemSafe(column, PlayerData::Instance().GetCardQuality(trap));
}

float CalcUtility::GetTrapGradePropertyInSheet(TrapType trap, const std::vector<float>& column) {
    return Tools::GetArrayItemSafe(column, PlayerData::Instance().GetCardQuality(trap));
}

float CalcUtility::TrapGetATKMultiplier(int level, TrapType trap) {
    // Gives 0 at level 1, as no level lies above the first. A bonus of 0.1 at level 5 gives 0.4.
    return GetTrapGradePropertyInSheet(trap, GrowthOf(trap).attackBonus) * StepsAbove(level);
}

float CalcUtility::TrapGetCDMultiplier(int level, TrapType trap) {
    return GetTrapGradePropertyInSheet(trap, GrowthOf(trap).reloadBonus) * StepsAbove(level);
}

float CalcUtility::TrapGetForceMultiplier(int level, TrapType trap) {
    return GetTrapGradePropertyInSheet(trap, GrowthOf(trap).forceBonus) * StepsAbove(level);
}

float CalcUtility::CalculateTrapATK(float baseATK, float levelShare) {
    return (AllAbility::TrapATKMultiplier() + 1.0f + levelShare) * baseATK;
}

float CalcUtility::CalculateTrapATK(int level, TrapType trap) {
    return CalculateTrapATK(GetTrapGradePropertyInSheet(trap, CardOf(trap).attack),
                            TrapGetATKMultiplier(level, trap));
}

float CalcUtility::CalculateTrapCD(float baseCD, float levelShare) {
    // With a base of 4 seconds, a sum of 1 gives 2 seconds and a sum of -0.5 gives 6.
    const float reload = AllAbility::TrapReloadMultiplier() + levelShare;
    // A bonus makes the trap faster by less and less; a penalty slows it down in full.
    return reload >= 0.0f ? baseCD / (reload + 1.0f) : baseCD * (1.0f - reload);
}

float CalcUtility::CalculateTrapCD(int level, TrapType trap) {
    return CalculateTrapCD(GetTrapGradePropertyInSheet(trap, CardOf(trap).cooldown),
                           TrapGetCDMultiplier(level, trap));
}

float CalcUtility::CalculateTrapForce(float baseForce, float levelShare) {
    return std::clamp(AllAbility::TrapForceMultiplier() + 1.0f + levelShare, 0.001f, Largest) * baseForce;
}

float CalcUtility::CalculateTrapForce(int level, TrapType trap) {
    return CalculateTrapForce(GetTrapGradePropertyInSheet(trap, CardOf(trap).force),
                              TrapGetForceMultiplier(level, trap));
}

int CalcUtility::GetSheetCardGrade(TrapType trap) {
    return CardOf(trap).cardQuality;
}

int CalcUtility::GetTrapLevel(TrapType trap) {
    int level = PlayerData::Instance().GetTrapLv(trap);
    // A lent trap fights at its lent level in place of the player's; the first match counts.
    for (const GameManager::TryTrapData& lent : GameManager::Instance().tryTrapDatas) {
        if (lent.trapType != trap) continue;
        level = lent.level;
        break;
    }
    // The flat levels are added before the share multiplies: level 4 with 1 more and a share of
    // 0.2 gives 6.
    return RoundHalfEven((AllAbility::TrapLevelMultiplier() + 1.0f) *
                         static_cast<float>(AllAbility::TrapInitalLevelAdd() + level));
}

StateType CalcUtility::GetStateWithId(int stateRow) {
    // The first row gives bit 0, so row 7004 gives 1 << 3 = 8. The mask keeps the shift within 32
    // bits.
    return static_cast<StateType>(1u << (static_cast<unsigned>(stateRow - FirstRow::State) & 31u));
}

// ---- Lines on a trap's card

float CalcUtility::GetAbilityValue(TrapType trap, int abilityId, int level) {
    const TrapSheet& card = CardOf(trap);
    const TrapUpgradeSheet& growth = GrowthOf(trap);
    const auto atGrade = [&](const std::vector<float>& column) {
        return GetTrapGradePropertyInSheet(trap, column);
    };
    const auto grown = [&](float base, const std::vector<float>& column) {
        return base * (atGrade(column) * StepsAbove(level) + 1.0f);
    };
    // Looked up on demand, because `param2` holds a unit's row just for the lines that call this.
    const auto summoned = [&]() -> const UnitSheet& {
        return NeededRow<UnitSheet>(RoundHalfEven(atGrade(card.param2)));
    };
    switch (abilityId) {
        case 0:
        case 3:
            return CalculateTrapATK(level, trap);
        case 1:
        case 12:
            return CalculateTrapCD(level, trap);
        case 2:
            return CalculateTrapForce(level, trap);
        // Wind and tar grow `param2` by the growth of `param1`; for other traps the value stays
        // the same at all levels.
        case 4:
            return trap == TrapType::Wind || trap == TrapType::Tar
                       ? grown(atGrade(card.param2), growth.param1)
                       : atGrade(card.param2);
        case 6:
        case 8:
            return grown(atGrade(card.param1), growth.param1);
        case 7:
            return atGrade(card.param2);
        case 9:
            return grown(atGrade(card.param2), growth.param2);
        case 10:
            // This is the current battle price, so traps already built can raise it.
            return static_cast<float>(CalculateTrapCost(trap, level));
        case 11:
            return atGrade(card.param1);
        case 14:
            return grown(summoned().HP, growth.param1);
        case 15:
            return grown(summoned().attack, growth.param1);
        case 17:
        case 19:
            return atGrade(card.param3);
        default:
            return 0.0f;  // this line shows only text
    }
}

std::string CalcUtility::GetAbilityFixedCharArray(TrapType trap, int abilityId) {
    switch (abilityId) {
        case 13: {
            const int unit = RoundHalfEven(GetTrapGradePropertyInSheet(trap, CardOf(trap).param2));
            return Tools::GetLanguageText(NeededRow<UnitSheet>(unit), "name");
        }
        case 18:
        case 20:
            return Languages::Translate("Common_Enemy");
        default:
            return {};
    }
}

int CalcUtility::GetTrapBuildCode(int buildType) {
    const auto type = static_cast<BuildType>(buildType);
    // Every build type other than the two floor types counts as a wall.
    return type == BuildType::Floor || type == BuildType::FloorAllDir ? 0 : 1;
}

void CalcUtility::GetPlayerWallTrap(std::vector<TrapType>& traps) {
    // Appends to what the list already holds; the caller clears it if needed.
    for (const TrapType trap : PlayerData::Instance().data.cardCollection) {
        if (GetTrapBuildCode(CardOf(trap).buildType) == 1) traps.push_back(trap);
    }
}

void CalcUtility::GetPlayerFloorTrap(std::vector<TrapType>& traps) {
    for (const TrapType trap : PlayerData::Instance().data.cardCollection) {
        if (GetTrapBuildCode(CardOf(trap).buildType) == 0) traps.push_back(trap);
    }
}
