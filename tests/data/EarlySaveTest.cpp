#include <gtest/gtest.h>

#include <fstream>

#include "core/state/GameManager.h"
#include "core/time/DeviceClock.h"
#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "tests/TestGame.h"
#include "ui/pages/UIManager.h"

/// The save was written by an early version of the game, after three won levels. That version had no lessons,
/// shop or events yet.
TEST(EarlySave, LoadsWithAllItsProgressAndWithoutTheFirstLessons) {
    std::ifstream file("tests/data/early_save.json");
    const std::string text(std::istreambuf_iterator<char>(file), {});
    const Json early = ParseJson(text);
    TestGame game;
    DeviceClock::Stop(early.at("lastUpdate").get<double>() * 1000.0);
    game.Restart([&] { Preferences::SetText("PLAYER_DATA", text); });
    game.RunSeconds(3.0f);

    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::MenuView));
    EXPECT_FALSE(GameManager::Instance().isGuide);
    Json now = ParseJson(PlayerData::Instance().ToText());
    // These fields are set by this start of the game. All others may only have gained fields.
    for (const char* name :
         {"hasGuide", "hasCardGuide", "lastUpdate", "abHasLocalControl", "IAP_LogEventData", "shopData",
          "afkData", "rankingData", "missionTaskData", "monopolyDataV2", "noobSevenDaysStruct"})
        now[name] = early.at(name);
    for (const Json& change : Json::diff(early, now))
        EXPECT_EQ(change.at("op"), "add") << change.dump();
}
