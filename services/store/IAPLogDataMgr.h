#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/base/Singleton.h"
#include "services/platform/DICLogEvent.h"
#include "services/store/PaidOrder.h"

/// Sends the events about purchases and rewarded ads, and describes the player's progress for them and for
/// other events.
class IAPLogDataMgr final : public Singleton<IAPLogDataMgr> {
public:
    /// Is called when the save and the tables are ready: starts counting the play time and allows the events
    /// that need them.
    void Init();

    /// Reports that an ad has given its reward:  Accout_CloseLevel_LogEvent("BP_RewardShow", "FreeGold")
    static void Accout_CloseLevel_LogEvent(std::string_view eventName, std::string_view value);
    void BP_IAP_PayLogEvent5S(std::string_view eventName, const std::string& label,
                              BP_IAP_PayClickState source);
    /// Also notes the payment in the save's history.
    static void BP_IAP_PayLogEvent(std::string_view eventName, const std::string& label,
                                   BP_IAP_PayClickState source);
    static void BP_IAP_PayLogEvent_DIC(std::string_view eventName, const std::string& label,
                                       BP_IAP_PayClickState source);
    /// Sends the event, unless the same one was sent within the last five seconds of the game's time.
    void LogEvent5S(std::string_view eventName, const std::string& value);

    /// "AccountLevel3_NormalLevel11004_HardLevel0_NightmareLevel0_CloseLevel11005"
    static std::string GetAccount_Level_CloseLevel();
    static std::string GetAccount_Level_LastLevel();
    static std::string GetDifficultyLevelId();
    static bool IsPassLevelById(int level);
    /// Gives the player's attributes that every event with parameters carries.
    static EventParameters GetCustomAttribute_DIC();

    bool IAPInit = false;

private:
    static EventParameters GetDifficultyLevelId_DIC();
    /// Gives the last level that the player has passed, for each difficulty.
    const std::array<int, 3>& LastPassedLevels();

    std::map<std::string, double> quietUntil;  // by event and value: the time until which it isn't sent again
    std::array<int, 3> lastPassed{};
    OrderedMap<int, int> starsSeen;  // the stars from which `lastPassed` was computed
};
