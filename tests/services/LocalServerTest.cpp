#include <gtest/gtest.h>

#include "core/remote/RemoteSettingsData.h"
#include "engine/base/Json.h"
#include "services/localserver/LocalServer.h"
#include "tests/TestGame.h"

namespace {

Json AskLocally(const std::string& path, const std::string& body = {}) {
    const HttpReply reply = LocalServer::Answer({.url = LocalServer::Address + path, .body = body});
    return reply.IsOk() ? ParseJson(reply.body) : Json(reply.status);
}

}  // namespace

TEST(LocalServer, LaysSeasonsThatStayAndFollowEachOther) {
    TestGame game;
    const auto seasons = [] {
        RemoteSettingsData settings;
        ReadJson(AskLocally("/events/selectinfo?appid=Vendrel_GooglePlay")["content"]["bannerConfig"],
                 settings);
        const auto& pass = settings.battlePassData.seasonDic[settings.battlePassData.currentSeason];
        return std::to_string(pass.season) + "/" + std::to_string(pass.row) + " " + pass.startTime + " " +
               pass.endTime + " " + settings.monopoly.startTime;
    };
    for (const auto& [daysLater, running] : {std::pair{0, "1/1 2025-06-18-00 2025-07-18-00 2025-06-18-00"},
                                             {27, "1/1 2025-06-18-00 2025-07-18-00 2025-06-18-00"},
                                             {3, "2/2 2025-07-18-00 2025-08-17-00 2025-07-16-00"},
                                             {-31, "1/1 2025-05-19-00 2025-06-18-00 2025-05-21-00"},
                                             {121, "5/1 2025-10-16-00 2025-11-15-00 2025-10-08-00"}}) {
        game.PassTime(daysLater * TestGame::Day);
        EXPECT_EQ(seasons(), running);
    }
}

TEST(LocalServer, RanksThisDeviceAloneAndKeepsItsSave) {
    const TestGame game;
    const std::string ranking = "/vendrel/ranking/";
    for (const auto& [board, list] : {std::pair<std::string, std::string>{"UserInfo", "fightRankings"},
                                      {"UserLevelInfo", "chapterRankings"},
                                      {"UserChallengeInfo", "rankings"}}) {
        EXPECT_EQ(AskLocally(ranking + "get" + board, R"({"level":7})")[list], Json::array());
        EXPECT_EQ(AskLocally(ranking + "set" + board, R"({"level":7,"playerName":"Ada"})")["result"], "OK");
        AskLocally(ranking + "updateUserName", R"({"playerName":"Bo","headId":1,"frameId":2})");
        const Json rows = AskLocally(ranking + "get" + board, R"({"level":7,"pageIndex":1})")[list];
        ASSERT_EQ(rows.size(), 1u);
        EXPECT_EQ(rows[0]["playerName"], "Bo");
    }
    EXPECT_TRUE(AskLocally(ranking + "getUserLevelInfo", R"({"level":8})")["selfRanking"].is_null());
    EXPECT_EQ(AskLocally(ranking + "getUserInfo", "{"), 500);

    AskLocally("/vendrel/setStorage", "openid=1&data=" + Http::EncodeForUrl("{\"a&b\":\"名\"}"));
    EXPECT_EQ(AskLocally("/vendrel/getStorage")["message"]["data"], "{\"a&b\":\"名\"}");
}
