#pragma once

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "data/GameMode.h"
#include "data/GameTypes.h"
#include "data/formulas/UnitDefence.h"
#include "data/rewards/ShowRewardData.h"
#include "data/save/BaseEquipItem.h"
#include "data/save/MissionRecords.h"

struct ShopSheet;
struct TrapCharacter;

struct CardLevelUpConsume {
    int gold = 0;
    int gear = 0;

    bool operator==(const CardLevelUpConsume&) const = default;
};

struct TrapLevelMultiplier {
    int upGradeMultiplier = 0;  // levels above the first
};

/// The formulas of the game. They count in single precision, in the order written. Formulas of traps read the
/// column's value for the card's grade.
class CalcUtility {
public:
    // Hits

    /// Gives the damage that a hit of this raw value does, and notes the hit in the target's defence. It
    /// takes no hit points itself. `damageSource` tells the sources of a combo apart: a trap's type, a unit's
    /// id, or -1.
    static float GetDamage(DamageTarget& target, float value, AttackType damageType, int damageSource);
    static bool CalculateCamp(CampType camp, CampType target) { return camp != target; }
    static bool CalculateUsableRange(TrapUsableRange range, MoveType mover);

    // Units, by the battle's difficulty. `compression` is a column of `UnitSheet`.

    /// Gives how much stronger units have become; 0 at difficulty 1.
    static float GetDynamicValue(float difficulty);
    static float CalculateUnitHp(float baseHp, float difficulty, float compression);
    static float CalculateUnitATK(float baseATK, float difficulty, UnitType unit, float compression);
    static float CalculateUnitMass(float baseMass, float difficulty, float compression);
    static std::int64_t CalculateUnitDropEXP(std::int64_t baseEXP, float difficulty, float compression);
    static int CalculateUnitDropBloodStone(std::int64_t baseGold);
    static int CalculateUnitGold(std::int64_t baseGold);
    static float CalculateEnemyUnitATKCoolDown(float attackCoolDown);
    static float CalculateMineCartDamage(float baseDamage, float difficulty);

    // Traps at a card level. The second forms take the base value and what the level adds, as a share.

    static float CalculateTrapATK(int level, TrapType trap);
    static float CalculateTrapATK(float baseATK, float levelShare);
    static float CalculateTrapCD(int level, TrapType trap);
    static float CalculateTrapCD(float baseCD, float levelShare);
    static float CalculateTrapForce(int level, TrapType trap);
    static float CalculateTrapForce(float baseForce, float levelShare);
    static float TrapGetATKMultiplier(int level, TrapType trap);
    static float TrapGetCDMultiplier(int level, TrapType trap);
    static float TrapGetForceMultiplier(int level, TrapType trap);
    static TrapLevelMultiplier GetTrapLevelMultiplier(int level) { return {std::max(0, level - 1)}; }
    static float CalculateTrapEffectDuration(float base, float share) { return (share + 1.0f) * base; }
    static float CalculateTrapAttackDuration(float base, float share) { return (share + 1.0f) * base; }
    static float CalculateRoleSkillDamage(float base, float share) { return (share + 1.0f) * base; }
    static int GetSheetCardGrade(TrapType trap);
    /// Gives the level at which the trap fights in this battle.
    static int GetTrapLevel(TrapType trap);
    /// Gives the flag of a row in `StateSheet`, whose ids begin at 7001.
    static StateType GetStateWithId(int stateRow);
    /// Gives the column's value for the grade of the player's card; 0 when the column is empty.
    static int GetTrapGradePropertyInSheet(TrapType trap, const std::vector<int>& column);
    static float GetTrapGradePropertyInSheet(TrapType trap, const std::vector<float>& column);

    /// Give the number and the text on a line of a card's ability list.
    static float GetAbilityValue(TrapType trap, int abilityId, int level);
    static std::string GetAbilityFixedCharArray(TrapType trap, int abilityId);
    /// Gives 0 for traps on floors, 1 for traps on walls.
    static int GetTrapBuildCode(int buildType);
    static void GetPlayerWallTrap(std::vector<TrapType>& traps);
    static void GetPlayerFloorTrap(std::vector<TrapType>& traps);

    // Prices in a battle, in blood stones

    static int CalculateTrapCost(TrapType trap);
    static int CalculateTrapCost(TrapType trap, int level);
    static int CalculateSellTrapGold(int paid);
    static int GetChallengeTrapGold(int price);
    static int CalculateTrapCharacterCost(const TrapCharacter& trait);

    // Growth outside of battles

    static constexpr int NeverAffordable = 2147483647;
    static CardLevelUpConsume GetCardConsumeWithLv(int level);
    /// Gives the number of cards for the next grade or layer; `NeverAffordable` when there is none.
    static int GetCardUpGradeConsume(TrapType trap);
    static void GetCardRedDotInfo(TrapType trap, bool& canLvUp, bool& canGradeUp);
    static int CalculateRoleUpGradeConsume(RoleType role, int level);
    static int CalculateRoleSkillUpGradeConsume(SkillType skill, int level);
    static int CalculateRoleGoldAbilityValue(RoleType role, int level);
    static int CalculateRoleHpAbilityValue(RoleType role, int level);
    static int CalculateEquipUpGradeConsume(int level);
    static int CalculateEquipUpGradeConsumeBlueprite(int level);
    /// Give what an item's level has cost so far, in coins and in blueprints.
    static int CalculatCoin(const BaseEquipItem& item);
    static int CalculatBlueprint(const BaseEquipItem& item);
    /// Gives the experience from this account level to the next.
    static std::int64_t GetLevelTotalExp(int level);

    // Passive skills of the current hero

    static int CalculateRoleKillExtraBonus();
    static int CalculateRoleShieldAbilityValue();
    static float CalculateRoleBuildTrapPunish();
    static float CalculateRoleEagleEye();
    static void CalculateHarvestOfSoul(int& launchValue, int& recoverValue);
    static float CalculateHamsterBaseAtkMultiplier();
    static float CalculateFindSmallUnit();
    static float CalculateChristmasGift();
    /// Puts the skill's numbers into its text.
    static std::string FixRoleSkillDescription(RoleType role, SkillType skill, std::string_view origin);

    // Dungeon tickets that can still be bought today

    static bool CanGetGemTicket(GameMode mode);
    static bool CanGetFreeTicket(GameMode mode);
    static bool DetectCanBuyModeTicket(GameMode mode) {
        return CanGetGemTicket(mode) || CanGetFreeTicket(mode);
    }

    // Rewards

    static int ConvertEquipmentToRewardKey(int row, int grade) { return row + grade * 10000; }
    static void ConvertRewardKeyToEquipmentInfo(int rewardKey, int& row, int& grade);
    /// Draws the kinds of blueprints that a random reward brings; an amount below 1 brings none.
    static std::vector<ShowRewardData> CalculateRandomEquipmentBlueprint(const ShowRewardData& reward);
    /// Does the same for all random blueprints in a summary of rewards.
    static void CalculateRandomEquipmentBlueprint(RewardMap& rewards);
    /// Writes into `counts` how many cards each package of the chest shows.
    static void SelectRewardPackageCardCount(const ShopSheet& chest, std::vector<int>& counts);
    static TrapType GetRandomCardType();

    /// Is true when both days lie in the same week, Monday to Sunday.
    static bool IsWeek(std::chrono::local_days a, std::chrono::local_days b);
    static int GetCountByBinary(int number);
};
