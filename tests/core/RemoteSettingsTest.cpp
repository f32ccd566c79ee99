#include "core/remote/RemoteSettings.h"

#include <gtest/gtest.h>

#include "engine/system/Http.h"
#include "services/localserver/LocalServer.h"
#include "tests/TestGame.h"

TEST(RemoteSettings, AreARecordOrItsText) {
    static Json record;
    TestGame game;
    Http::AnswerLocally([](const HttpRequest&) {
        return HttpReply{200, Json{{"content", {{"bannerConfig", record}}}}.dump()};
    });
    auto& settings = RemoteSettings<RemoteSettingsData>::Instance();
    settings.serviceAddress = "local://settings/";
    for (const Json& sent : {Json::parse(R"({"gameLimit": {"role_maxLv": 61}})"),
                             Json(R"({"gameLimit": {"role_maxLv": 62}})")}) {
        record = sent;
        static_cast<void>(settings.Init("the game"));
        game.RunFrames(3);
        EXPECT_EQ(settings.Data().gameLimit.role_maxLv, sent.is_string() ? 62 : 61);
    }
    settings.serviceAddress.clear();
    Http::AnswerLocally(LocalServer::Answer);
}
