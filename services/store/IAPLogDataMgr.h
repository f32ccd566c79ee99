#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"
#include "services/platform/DICLogEvent.h"
#include "services/store/PaidOrder.h"

/// The events around purchases and rewarded ads, and the words about the player's progress that they and
/// others carry.
class IAPLogDataMgr final : public Singleton<IAPLogDataMgr> {
public:
    /// The save and the tables are there: the play time is counted and the events that have waited may go.
    void Init();

    /// An ad has paid out:  Accout_CloseLevel_LogEvent("BP_RewardShow", "FreeGold")
    static void Accout_CloseLevel_LogEvent(std::string_view eventName, std::string_view value);
    void BP_IAP_PayLogEvent5S(std::string_view eventName, const std::string& label,
                              BP_IAP_PayClickState source);
    /// Also notes the payment in the save's history.
    static void BP_IAP_PayLogEvent(std::string_view eventName, const std::string& label,
                                   BP_IAP_PayClickState source);
    static void BP_IAP_PayLogEvent_DIC(std::string_view eventName, const std::string& label,
                                       BP_IAP_PayClickState source);
    /// Not again within five seconds of the game's time.
    void LogEvent5S(std::string_view eventName, const std::string& value);

    /// "AccountLevel3_NormalLevel11004_HardLevel0_NightmareLevel0_CloseLevel11005"
    static std::string GetAccount_Level_CloseLevel();
    static std::string GetAccount_Level_LastLevel();
    static std::string GetDifficultyLevelId();
    static bool IsPassLevelById(int level);
    /// What every event with parameters says of the player.
    static EventParameters GetCustomAttribute_DIC();

    bool IAPInit = false;

private:
    static EventParameters GetDifficultyLevelId_DIC();
    /// The last passed one of each difficulty.
    const std::array<int, 3>& LastPassedLevels();

    std::map<std::string, double> quietUntil;  // by event and value
    std::array<int, 3> lastPassed{};
    OrderedMap<int, int> starsSeen;  // of which `lastPassed` was found
};
