#include "core/remote/RemoteSettings.h"
#include "core/state/GameManager.h"
#include "services/ads/AdLayer.h"
#include "services/ads/AdsLog.h"
#include "services/ads/AdsLogDataMgr.h"
#include "services/facade/SDKListener.h"
#include "services/platform/AnswerOnce.h"
#include "tests/ExpectedErrors.h"
#include "tests/services/ServedPlayer.h"

namespace {

using testing::ElementsAre;
using Step = AdEvent::Step;

class Ads : public ServedPlayer {
protected:
    Ads() {
        ads.isSilent = true;
        player->data.videoTicketCount = 0;
        Run(0.1f);
    }
    void Ask() {
        Social().RewardAdCheckTicket([this](bool isOver) { answers += isOver ? "y" : "n"; }, "power", "",
                                     "PowerUp");
    }
    void WatchToTheEnd() {
        ads.Tell(Step::RewardReceived);
        ads.Tell(Step::Hidden);
    }

    TestServices::Ads& ads = services.ads;
    std::string answers;
};

}  // namespace

TEST_F(Ads, TheBestThatIsReadyIsShownAndAnswersAtItsClose) {
    ads.Tell(Step::Loaded, "a", 12.5);
    ads.Tell(Step::Loaded, "b", 30.0);
    Ask();
    Ask();
    for (const Step step : {Step::Clicked, Step::Clicked, Step::RewardReceived, Step::LoadFailed})
        ads.Tell(step);
    EXPECT_EQ(answers, "");
    ads.Tell(Step::Hidden);
    WatchToTheEnd();
    EXPECT_EQ(answers, "y");
    EXPECT_EQ(player->data.videoCount, 1);
    EXPECT_THAT(services.events.Texts("BP_RewardLost"), ElementsAre("PowerUp", "PowerUp"));

    Ask();
    ads.Tell(Step::Hidden);
    Ask();
    EXPECT_THAT(ads.shown, ElementsAre("b", "a"));
    EXPECT_EQ(answers, "ynn");
    EXPECT_EQ(services.events.named["cad_show"].back()["error"], "RV ad loading is right now");
    EXPECT_FALSE(IsWaiting());
}

TEST_F(Ads, ATicketAnswersAtOnce) {
    player->data.videoTicketCount = 3;
    Ask();
    EXPECT_EQ(answers, "y");
    EXPECT_EQ(player->data.videoTicketCount, 2);
    EXPECT_EQ(player->data.videoCount, 0);
    EXPECT_FALSE(services.events.named.contains("cad_show"));
}

TEST_F(Ads, FailedLoadsAreTriedAgainLaterAndLater) {
    const auto expectRetries = [&](AdKind kind, std::initializer_list<float> waits) {
        for (const float seconds : waits) {
            ads.loads.clear();
            ads.Tell(Step::LoadFailed, "", 0.0, kind);
            Run(seconds - 0.1f);
            EXPECT_EQ(ads.loads.size(), 0u) << seconds;
            Run(0.2f);
            EXPECT_EQ(ads.loads.size(), 1u) << seconds;
        }
    };
    AdLayer::Instance().initAds({});  // an empty list must not remove the known units
    expectRetries(AdKind::Rewarded, {1.0f, 2.0f, 3.0f});
    ads.Tell(Step::Loaded, "a");
    expectRetries(AdKind::Rewarded, {1.0f});
    AdLayer::Instance().loadInterstitialAd();
    Run(0.1f);
    expectRetries(AdKind::Interstitial, {2.0f, 4.0f, 8.0f});
}

TEST_F(Ads, ASilentOneIsGivenUpInRealTimeAndStillPaysWhenItEndsWell) {
    const PauseHold pause = GameManager::Instance().HoldPause();
    ads.Tell(Step::Loaded, "a");
    Ask();
    SDKListener::Receive("CancalAdsTask");
    Run(2.1f);
    EXPECT_FALSE(IsWaiting());
    ads.Tell(Step::DisplayFailed);
    WatchToTheEnd();
    WatchToTheEnd();
    EXPECT_EQ(answers, "ny");

    ads.Tell(Step::Loaded, "a");
    Ask();
    Run(Patience::WithThePlayer + 1.0f);
    EXPECT_EQ(answers, "nyn");
    EXPECT_FALSE(IsWaiting());
}

TEST_F(Ads, AnInterstitialThatPaysMoreStandsInAlsoAfterOneHasFailed) {
    AdLayer::Instance().loadInterstitialAd();
    AdLayer::Instance().interCache = true;
    ads.Tell(Step::Loaded, "rewarded", 5.0);
    for (const bool fails : {true, false}) {
        ads.Tell(Step::Loaded, "between", 8.0, AdKind::Interstitial);
        Ask();
        if (fails) ads.Tell(Step::DisplayFailed, "between", 8.0, AdKind::Interstitial);
        ads.Tell(Step::Hidden, "between", 8.0, AdKind::Interstitial);
    }
    EXPECT_THAT(ads.shown, ElementsAre("between", "between"));
    EXPECT_EQ(answers, "ny");
}

TEST_F(Ads, MilestonesAreToldOnceByTheBandsOfTheCountry) {
    RemoteSettingsData remote;
    Ads_RemoteData& marks = remote.ads_remote_data;
    marks.Ads_RegionXEcpm = {{"us", 1, 1, 1, 1, 1}, {"us", 10, 20, 30, 40, 50}, {"US", 1, 1, 1, 1, 1}};
    marks.Ads_RewardNum = {1, 5};
    marks.Ads_Retention = {2, 3, 7};
    AcceptRemoteConfig(remote);
    auto& told = services.events.milestones;
    for (const double hours : {13.9, 38.1, 39.0}) {  // before midnight, and then after the next one
        player.SetClock(TestGame::Start + hours * TestGame::Hour);
        AdsLogDataMgr::Init();
    }
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("Ads_Retention2", "Ads_Retention3"));

    AdsLogDataMgr::Ads_data() = {4, 85.0, 0, 0.0, ""};
    AdsLog::Instance().logEcpm(35.0);
    AdsLog::Instance().logRewardCount();
    EXPECT_THAT(std::exchange(told, {}),
                ElementsAre("Ads_vlEcpm", "Ads_lEcpm", "Ads_nEcpm", "Ads_lReward", "Ads_EvlRl", "Ads_ElRl"));
    AdsLog::Instance().logPayCost(9.99);
    EXPECT_THAT(told, ElementsAre("Ads_vlCost")) << "no prices for this country";
}

TEST_F(Ads, ReferralGemsAreANumberAboveZero) {
    ExpectedErrors::Expect("not a number");
    const std::int64_t before = player->data.gem;
    for (const char* text : {" +7 ", "0", "-3", "7x", "", "99999999999"})
        SDKListener::Receive("SetZLReward", text);
    EXPECT_EQ(player->data.gem, before + 7);
    EXPECT_EQ(services.events.named["resource_get"].at(0)["get_source"], "chain");
    player->data.gem = INT64_MAX - 1;
    SDKListener::Receive("SetZLReward", "2147483647");
    EXPECT_GT(player->data.gem, 0);
}
