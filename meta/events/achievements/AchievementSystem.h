#pragma once

#include <variant>

#include "data/GameTypes.h"
#include "services/ads/AudioViewLogicStruct.h"

class Unit;

/// Where the whole game reports what achievements watch:
///     AchievementSystem::CheckAchievements(AchievementSystem::LogicType::outRoleImprove);
///     AchievementSystem::ReportTrapEffect(TrapLogicEffect::blowup, entityId, attackTime, unit);
///     AchievementSystem::AccomplishAchievemnt(4203);
/// No report throws, and all are cheap while achievements are switched off.
class AchievementSystem final {
public:
    /// What an achievement watches.
    enum class LogicType {
        byId = -1,
        levelEnd,
        outRoleImprove,
        outTrapGain,
        outTrapImprove,
        innerTrapKill,
        innerTrapEffect,
        innerTrapFeature,
        innerMonsterDie,
        innerTrapHurt,
        innerNeutralTerrain,
        innerUnit,
        innerFightEnd,
        playerSaveRecord,
        resourceGain,
        resourceSpend,
        innerFightAction,
        outEquipmentImprove,
        audioView,
        MaxCount,
    };

    enum class TrapLogicEffect { none, holeAttraction, lightStunning, teleport, burnSpread, frozen, blowup };
    enum class ResourceType { commonReward, role, equipment };
    enum class ResourceSpendType { showRewardType, innerBloodStone };
    enum class BloodStoneSpendType { challengeTrapCardRefresh, challengeTrapCardBuy };
    enum class InnerFightActionType { buildTrap, earlyRelease, challengeBlockSelect, challengeBuffSelect };
    enum class OutEquipmentImproveType { upGrade, comBine };
    using AudioViewLogicType = ::AudioViewLogicType;

    struct LevelEndLogicStruct {
        bool isWin = false;
    };
    /// Reported once for each unit that the effect has reached.
    struct InnerTrapEffectStruct {
        TrapLogicEffect trapEffect = TrapLogicEffect::none;
        int trapEntityID = -1;
        int trapAttackTime = -1;
        const Unit* unit = nullptr;
    };
    struct ResourceGainLogicStruct {
        ResourceType resourceType = ResourceType::commonReward;
        int challengeCoins = 0;
        QualityState quality = QualityState::Gray;  // of equipment
    };
    struct ResourceSpendLogicStruct {
        ResourceSpendType resourceSpendType = ResourceSpendType::showRewardType;
        int challengeCoins = 0;
        BloodStoneSpendType bloodStoneSpendType = BloodStoneSpendType::challengeTrapCardRefresh;
        int innerBloodStoneCount = 0;
    };
    struct InnerFightActionLogicStruct {
        InnerFightActionType innerFightActionType = InnerFightActionType::buildTrap;
        TrapType trapType = TrapType::Count;
        int blockId = 0;
        int buffId = 0;
    };
    struct OutEquipmentImproveLogicStruct {
        OutEquipmentImproveType outEquipmentImproveType = OutEquipmentImproveType::upGrade;
        int upGradeCount = 0;
        int combineCount = 0;
    };
    using AudioViewLogicStruct = ::AudioViewLogicStruct;
    using Report =
        std::variant<std::monostate, LevelEndLogicStruct, InnerTrapEffectStruct, ResourceGainLogicStruct,
                     ResourceSpendLogicStruct, InnerFightActionLogicStruct, OutEquipmentImproveLogicStruct,
                     AudioViewLogicStruct>;

    /// The achievements that have a count of their own, by their ids.
    enum class Counter {
        talentLearn = 4212,
        playerLevel = 4213,
        talentReset = 4214,
        chestOpen = 4215,
        dailyShopBuy = 4216,
        dailyMission = 4218,
        weekMission = 4219,
        loginDay = 4221,
    };

    /// Off unless `content/services/achievements.json` says otherwise.
    static inline bool isUnlock = false;

    static void Init();

    static void CheckAchievements(LogicType type, const Report& report = {});
    /// Completes the achievement's next layer. The yes-or-no achievements 4201 to 4228 are reported in this
    /// way.
    static void AccomplishAchievemnt(int id);
    /// Does the same if `value` has reached the target, for example kills in a chain or the damage of one
    /// rocket.
    static void ReportReached(int id, double value);
    /// The target of the first layer that is not complete; 0 while achievements are off.
    static float GetNowCompleteJudgmentValue(int id);
    /// Raises the counter, saves, and checks its achievement. The player's level and days are counted
    /// elsewhere.
    static void ReportCount(Counter counter, int increment = 1);

    // ---- In a battle

    static void ReportTrapEffect(TrapLogicEffect effect, int trapEntityId, int attackTime, const Unit& unit);
    /// Reports a unit's death, with what has pushed the unit and which trap has killed it.
    static void ReportDeath(const Unit& unit);
    static void UpdateTrapFeatureLearnStructStruct(int trapId, int trapEntityId, int tier);
    /// Reports the end of a campaign level. `levelNum` says how often the level has been played.
    static void UpdateInnerFightEndStruct(int levelId, int levelNum, int maxHp, int clearHp, int stars,
                                          bool isWin);
    /// Called when a level begins or begins again. Forgets what was counted within the last battle.
    static void ResetAllInnerTempData();
};

using LogicType = AchievementSystem::LogicType;
using TrapLogicEffect = AchievementSystem::TrapLogicEffect;
