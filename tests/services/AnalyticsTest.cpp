#include <atomic>
#include <mutex>

#include "engine/base/Log.h"
#include "engine/scene/Guarded.h"
#include "engine/ui/RectTransform.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/analytics/CloudLog.h"
#include "services/analytics/DTADItemMono.h"
#include "services/analytics/DTLogEvent.h"
#include "services/analytics/DTManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestServer.h"
#include "tests/services/ServedPlayer.h"

using Analytics = ServedPlayer;

TEST_F(Analytics, EventsWaitForThePurchaseLogAndTheirOwnParametersWin) {
    IAPLogDataMgr::Instance().IAPInit = false;
    Social().LogEvent_DIC("sign_in", {{"account_level", 99}});
    Run(1.5f);
    EXPECT_FALSE(services.events.named.contains("sign_in"));
    player->data.missionStar[11002] = 1;
    player->data.missionStar[11003] = 0;
    IAPLogDataMgr::Instance().Init();
    Run(1.0f);
    auto& event = services.events.named["sign_in"].at(0);
    EXPECT_EQ(event["account_level"], "99");
    EXPECT_EQ(event["normal_li"], "11002");
    EXPECT_EQ(services.events.named["user_login"].at(0)["first_recharge_time"], "");
}

TEST_F(Analytics, AnAdHasAPlaceOnlyOnceItIsLoaded) {
    const DTManager::Ad ad{"unit", "revive", "reward", "Pangle"};
    DTManager::OnAdVideoLoadBeginEvent(ad);
    DTManager::OnAdVideoLoadEndEvent(ad, 250, true);
    DTManager::OnAdVideoToShownEvent(ad);
    EXPECT_FALSE(services.events.product["ad_load_begin"].at(0).contains("location"));
    EXPECT_EQ(services.events.product["ad_load_end"].at(0)["duration"], "250");
    EXPECT_EQ(services.events.product["ad_to_show"].at(0)["location"], "revive");
}

TEST_F(Analytics, AnAmountWithoutSourcesIsNotSent) {
    ExpectedErrors::Expect("resource_Type Error");
    DTLogEvent::Logresource_spend(DTLogEvent::resource_type::challengeCoin, DTLogEvent::common_source::none,
                                  1.0);
    Run(1.0f);
    EXPECT_FALSE(services.events.named.contains("resource_spend"));
}

TEST_F(Analytics, TheLoginDayCountsWholeDaysFromTheFirstCall) {
    for (const auto& [hours, day] : {std::pair{0.0, 1}, {23.9, 1}, {0.2, 2}}) {
        player.scene.PassTime(hours * TestGame::Hour);
        EXPECT_EQ(Social().GetLoginDay(), day);
    }
}

TEST_F(Analytics, TheCloudLogSendsInOrderAndGoesOnAfterFailuresAndBeingOffline) {
    std::mutex lock;
    std::vector<std::string> data;
    std::atomic<int> asked = 0;
    const TestServer server([&](const std::string& question) -> std::string {
        const std::lock_guard guard(lock);
        const std::size_t start = question.rfind('=', question.find(" HTTP")) + 1;
        data.push_back(question.substr(start, question.find(" HTTP") - start));
        return ++asked == 1 ? "HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n" : TestServer::Ok("");
    });
    CloudLog::Instance().address = server.url;
    services.phone.isOnline = false;
    Social().LogEvent("Game_UI", "a\n");
    Social().AnalyticsUserSet(0);
    Social().LogEvent("Game_UI", "b");
    Run(3.0f);
    EXPECT_EQ(asked, 0);
    services.phone.isOnline = true;
    for (int frame = 0; frame < 5000 && asked < 3; ++frame) {
        player.scene.RunFrames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    const std::lock_guard guard(lock);
    EXPECT_THAT(data, testing::ElementsAre("%61%0a", "%61%0a", "%62"));
}

TEST_F(Analytics, AnOfferIsToldEachTimeItScrollsIntoSight) {
    Object& button = CurrentScene().Create("button");
    button.SetParent(&UIManager::Instance().GetTargetWindowRoot(UIWindowType::Popup));
    RectTransform& rect = button.Add<RectTransform>();
    button.Add<DTADItemMono>().rewardADScene = "shop_FreeGold";
    const float behindTheBar = button.Parent()->Rect()->Height() / 2.0f - 100.0f;
    for (const float height : {0.0f, 50.0f, behindTheBar, 0.0f}) {
        rect.SetAnchoredPosition({0.0f, height});
        player.scene.RunFrames(2);
    }
    EXPECT_EQ(services.events.named["ad_in_view"].size(), 2u);
}

TEST_F(Analytics, TheMissionWindowTellsOfItsOffers) {
    IAPLogDataMgr::Instance().Init();
    DailyMissionManager::Instance().Init();
    GUIManager::Instance().ShowUI(UIName::DailyMissionPopup);
    Run(1.0f);
    EXPECT_THAT(
        services.events.named["ad_in_view"],
        testing::Contains(testing::Contains(testing::Pair("rewardadscene", "dailyMission_RefreshBtn"))));
}

TEST_F(Analytics, OnlyErrorsGoToTheErrorLog) {
    std::atomic<int> asked = 0, errors = 0, exceptions = 0;
    const TestServer server([&](const std::string& question) {
        errors += question.find("&data=Error%3Axstacktrace%3A%0A") != std::string::npos;
        exceptions += question.find("&data=Exception%3A%3A%20ystacktrace%3A%0A") != std::string::npos;
        ++asked;
        return TestServer::Ok("");
    });
    ErrorReporter::Init(server.url);
    LogWarning("w");
    LogError("x");
    CallGuarded(std::string_view(), [] { throw std::runtime_error("y"); });
    SetLogListener({});
    for (int frame = 0; frame < 5000 && errors + exceptions < 2; ++frame) {
        player.scene.RunFrames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(exceptions, 1);
    EXPECT_EQ(asked, 2);
}
