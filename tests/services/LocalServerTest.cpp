/*
 * Puts requests straight to the local server's Answer and checks the replies: season dates,
 * ranking boards with one row, and stored text. The season tests share a game whose clock PassDays
 * moves, and Running folds the dates of the pass and the board into one line that can be compared.
 * Moves of the clock add up within a test, while the next test starts with a new game.
 */
#include <gtest/gtest.h>

#include "core/remote/RemoteSettingsData.h"
#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "services/localserver/LocalServer.h"
#include "tests/TestGame.h"

namespace {

// A failed request comes back as its bare status number. Indexing a number by key throws, so a
// failure can't pass for an empty answer.
Json AskLocally(const std::string& path, const std::string& body = {}) {
    const HttpReply reply = LocalServer::Answer({.url = LocalServer::Address + path, .body = body});
    return reply.IsOk() ? ParseJson(reply.body) : Json(reply.status);
}

}  // namespace

class LocalSeasons : public testing::Test {
protected:
    LocalSeasons() { PlayerData::Instance().Init(); }

    static PlayerDataStruct& Save() { return PlayerData::Instance().data; }
    static std::string Running() {
        RemoteSettingsData settings;
        ReadJson(AskLocally("/events/selectinfo?appid=Vendrel_GooglePlay")["content"]["bannerConfig"],
                 settings);
        const auto& pass = settings.battlePassData.seasonDic[settings.battlePassData.currentSeason];
        return std::to_string(pass.season) + "/" + std::to_string(pass.row) + " " + pass.startTime + " " +
               pass.endTime + " " + settings.monopoly.startTime;
    }
    void PassDays(int count) {
        game.PassTime(count * TestGame::Day);
        PlayerData::Instance().MatchDayData();
    }

    TestGame game;
};

// Passes follow each other every 30 days and boards every 28. The moves add up to days 0, 27, 30
// and 120: day 120 is in pass 120 / 30 + 1 = 5, and its board began on day 4 * 28 = 112,
// 2025-10-08.
TEST_F(LocalSeasons, StayAndFollowEachOther) {
    for (const auto& [daysLater, running] : {std::pair{0, "1/1 2025-06-18-00 2025-07-18-00 2025-06-18-00"},
                                             {27, "1/1 2025-06-18-00 2025-07-18-00 2025-06-18-00"},
                                             {3, "2/2 2025-07-18-00 2025-08-17-00 2025-07-16-00"},
                                             {90, "5/1 2025-10-16-00 2025-11-15-00 2025-10-08-00"}}) {
        PassDays(daysLater);
        EXPECT_EQ(Running(), running);
    }
}

TEST_F(LocalSeasons, AreNotMovedByAClockThatWasWrongForAWhile) {
    PassDays(40);
    const std::string right = Running();
    // From day 40 the clock falls to -60, steps to -59, and the 99 days below bring it back to 40.
    PassDays(-100);
    PassDays(1);
    EXPECT_EQ(Running().substr(0, 3), "1/1") << "the clock may be right now: a first start was ahead";
    PassDays(99);
    EXPECT_EQ(Running(), right);
}

TEST_F(LocalSeasons, AreThePlayersOnEveryDevice) {
    PassDays(65);
    Save().battlePassData.passData[3].isPayPass = true;
    const std::string copy = PlayerData::Instance().ToText(), onTheOldPhone = Running();
    Json older = ParseJson(copy);
    // The shortened text is adopted twice: here with this device's preferences in place, and at
    // the end after they were emptied.
    older.erase("firstDay");
    ASSERT_TRUE(PlayerData::Instance().Adopt(older.dump()));
    EXPECT_EQ(Running(), onTheOldPhone) << "a copy of an older version, on its own device";

    PlayerData::Instance().ResetAccount();
    EXPECT_EQ(Running(), "1/1 2025-08-22-00 2025-09-21-00 2025-08-22-00");
    Preferences::RemoveAll();  // another device
    ASSERT_TRUE(PlayerData::Instance().Adopt(copy));
    EXPECT_EQ(Running(), onTheOldPhone);
    ASSERT_TRUE(PlayerData::Instance().Adopt(older.dump()));
    // Day 65 lies in season 3, whose pass was marked as paid above. The season keeps its number
    // but now starts on the current day, 2025-08-22, instead of day 60, 2025-08-17.
    EXPECT_EQ(Running().substr(0, 17), "3/3 2025-08-22-00") << "the season of its newest pass, whole";
}

TEST(LocalServer, RanksThisDeviceAloneAndKeepsItsSave) {
    const TestGame game;
    const std::string ranking = "/vendrel/ranking/";
    for (const auto& [board, list] : {std::pair<std::string, std::string>{"UserInfo", "fightRankings"},
                                      {"UserLevelInfo", "chapterRankings"},
                                      {"UserChallengeInfo", "rankings"}}) {
        EXPECT_EQ(AskLocally(ranking + "get" + board, R"({"level":7})")[list], Json::array());
        EXPECT_EQ(AskLocally(ranking + "set" + board, R"({"level":7,"playerName":"Ada"})")["result"], "OK");
        // The row was set as Ada just before, so Bo below shows that a rename reaches rows already
        // stored.
        AskLocally(ranking + "updateUserName", R"({"playerName":"Bo","headId":1,"frameId":2})");
        const Json rows = AskLocally(ranking + "get" + board, R"({"level":7,"pageIndex":1})")[list];
        ASSERT_EQ(rows.size(), 1u);
        EXPECT_EQ(rows[0]["playerName"], "Bo");
    }
    EXPECT_TRUE(AskLocally(ranking + "getUserLevelInfo", R"({"level":8})")["selfRanking"].is_null());
    EXPECT_EQ(AskLocally(ranking + "getUserInfo", "{"), 500);

    // The body is a form, in which a bare & would end the data field, so the text is encoded and
    // must come back unchanged.
    AskLocally("/vendrel/setStorage", "openid=1&data=" + Http::EncodeForUrl("{\"a&b\":\"名\"}"));
    EXPECT_EQ(AskLocally("/vendrel/getStorage")["message"]["data"], "{\"a&b\":\"名\"}");
}
