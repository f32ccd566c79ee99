#pragma once

#include <array>
#include <string>
#include <string_view>

#include "data/GameTypes.h"
#include "data/tables/Feature.h"

/// The numbers that tune the whole game, beside its tables.
class Globality {
public:
    // Damage: several sources that take turns do more; a unit that is hit again and again gets tougher
    static constexpr float comboDamageDuration = 2.0f;    // seconds without a hit that end a combo
    static constexpr float comboDamageMultiplier = 0.2f;  // for each source beyond the first
    static constexpr float maxComboDamageMultiplier = 1.0f;
    static constexpr float damageResistancePreHit = 0.007f;
    static constexpr float maxDamageResistance = 0.65f;
    static constexpr float damageResistanceDuration = 2.0f;  // seconds without a hit after which it is lost

    /// The difficulty of the running battle; the battle's mode sets it.
    static inline float difficulty = 1.0f;

    // Battle
    static constexpr float WaveTime = 20.0f;       // seconds between the end of a wave and the next
    static constexpr float RageDelay = 10.0f;      // seconds in which the rage bar empties
    static constexpr int FightBtnDelayTime = 700;  // milliseconds
    static constexpr int gameNextWaveGoldNum = 50;
    static constexpr int RebornTimesMax = 10;  // per day
    static inline int DemoUnitCount = 1;  // how many units each entry of a wave sends; for demonstrations
    static inline int DemoTrapLv = 1;

    // Stamina
    static constexpr int PlayerMaxPower = 30;
    static constexpr int GamePowerCost = 5;     // price of playing a level
    static constexpr int PowerRefreshTime = 5;  // minutes
    static constexpr int PowerOnceAddCount = 1;
    static constexpr int BuyPowerGem = 30;
    static constexpr int AddGemPower = 15;
    static constexpr int AddGemPowerTimes = 999;  // per day
    static constexpr int AddVideoPower = 10;
    static constexpr int AddVideoPowerTimes = 3;  // per day

    // Tickets of the dungeons; coins and refreshes of the endless challenge
    static constexpr int goldModeTicketMax = 3;
    static constexpr int cardModeTicketMax = 3;
    static constexpr int ModeTicketBuyCount = 3;     // per day and dungeon, with gems
    static constexpr int ModeTicketADBuyCount = 2;   // per day and dungeon, with ads
    static constexpr int ModeTicketBuyConsume = 60;  // gems
    static constexpr int goldModeAgainMax = 3;       // draws of the buff roulette
    static constexpr int ChallengeMapCellRefreshCostGem = 60;
    static constexpr int BuyChallengeCoin_GemCost = 15;
    static constexpr int BuyChallengeCoin_GemBuyValue = 15;
    static constexpr int BuyChallengeCoin_GemBuyTimes = 999;  // per day
    static constexpr int BuyChallengeCoin_VideoBuyValue = 5;
    static constexpr int BuyChallengeCoin_VideoBuyTimes = 3;  // per day

    // Progress and shop
    static constexpr int TalentLockMissionID = 11104;  // the level that opens the talents
    static constexpr int maxChestLv = 10;
    static constexpr int PiggyBankWin = 200;  // gems per battle
    static constexpr int piggyBankLose = 100;
    static constexpr int GuideChestId = 11617;
    static constexpr std::array<int, 3> piggyShopIds = {11606, 11607, 11608};
    static constexpr int ReviewsStars = 5;  // from this many stars on, the player is sent to the store
    static constexpr int BattlePassBuyLevelCostGem = 30;
    static constexpr int BattlePassNormalUpLevel = 0;
    static constexpr int BattlePassHighUpLevel = 10;
    static constexpr Feature BattlePassFunctionId = Feature::BattlePass;

    // Services. A server without an address is never called.
    static inline bool UseCloudStorage = true;
    static constexpr std::string_view RemoteSettingAppId = "Vendrel_GooglePlay";
    static constexpr std::string_view RemoteMailSettingAppId = "Vendrel_Mail";
    static inline std::string RankingServerUrl;
    static inline bool isDelogEnable = false;

    // Bonuses of the running battle: more damage to one kind of unit, cheaper traits for one trap
    static void AddUnitTypeDM(UnitType unit, float more) { unitTypeDamageMultiplier[Index(unit)] += more; }
    static float GetUnitTypeDamageMultiplier(UnitType unit) { return unitTypeDamageMultiplier[Index(unit)]; }
    static void AddTrapUpgradeCharacter(TrapType trap, float less) {
        trapTypeUpgradeCharacterMultiplier[Index(trap)] += less;
    }
    static float GetTrapUpgradeCharacter(TrapType trap) {
        return trapTypeUpgradeCharacterMultiplier[Index(trap)];
    }
    static void ResetAllMultiplier() {
        unitTypeDamageMultiplier = {};
        trapTypeUpgradeCharacterMultiplier = {};
    }

private:
    /// Gives the type's place in the lists. Numbers outside of the type share the last place, which stays 0
    /// in practice.
    static constexpr std::size_t Index(UnitType unit) {
        return static_cast<unsigned>(unit) < UnitTypeCount ? static_cast<std::size_t>(unit) : UnitTypeCount;
    }
    static constexpr std::size_t Index(TrapType trap) {
        return static_cast<unsigned>(trap) < TrapTypeCount ? static_cast<std::size_t>(trap) : TrapTypeCount;
    }

    static inline std::array<float, UnitTypeCount + 1> unitTypeDamageMultiplier = {};
    static inline std::array<float, TrapTypeCount + 1> trapTypeUpgradeCharacterMultiplier = {};
};
