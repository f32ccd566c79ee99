#include "core/state/GameManager.h"
#include "core/time/TimerSvc.h"
#include "data/rewards/Deal.h"
#include "data/save/Network.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "menu/settings/AccountActions.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "services/account/CloudCopy.h"
#include "services/facade/SDKListener.h"
#include "services/platform/AnswerOnce.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestServer.h"
#include "tests/services/ServedPlayer.h"

namespace {

class CloudSave : public ServedPlayer {
protected:
    /// Another device has taken this game over, and has done that much in it.
    void PutIntoTheCloud(std::int64_t gold, int deeds = 0) {
        PlayerDataStruct other = player->data;
        other.gold = gold;
        other.history.BeginLine(deeds);
        cloud.document.emplace().userData = ToJsonText(other);
    }
    PlayerDataStruct CopyInTheCloud() const {
        return FromJson<PlayerDataStruct>(*cloud.document.value().userData);
    }
    std::int64_t GoldInTheCloud() const { return CopyInTheCloud().gold; }
    void AnswerYes() {
        EXPECT_FALSE(IsWaiting());
        ASSERT_TRUE(UIManager::Instance().IsOpen(UIName::ConfirmView));
        GUIManager::Instance().GetUI(UIName::ConfirmView)->FindBelow("loseBtn")->Get<Button>().Click();
    }
    static void Bind() {
        AccountActions::Bind([] {});
    }

    TestServices::Cloud& cloud = services.cloud;
};

}  // namespace

TEST_F(CloudSave, AFurtherCopyIsLeftAloneUntilThePlayerChooses) {
    PutIntoTheCloud(4242, 1);
    for (const auto& [state, canBeRead] : {std::pair{1, false}, {1, true}, {3, true}}) {
        services.plugin.binding = ToJsonText(ConnectGoogleData{state, "bound"});
        cloud.canBeRead = canBeRead;
        Bind();
        EXPECT_FALSE(IsWaiting());
        Restart();
        GameManager::Instance().hasLoginGoogle = Social().MatchLoginState();
        static_cast<void>(Network::Save());
        EXPECT_EQ(GoldInTheCloud(), 4242) << state;
        EXPECT_EQ(CloudCopy::IsHeld(), canBeRead) << state;
    }
    player->data.gold = 1;
    AccountActions::Download();
    EXPECT_EQ(player->data.gold, 4242);
    EXPECT_FALSE(CloudCopy::IsHeld());
    EXPECT_EQ(FromJson<PlayerDataStruct>(Preferences::GetText("PLAYER_DATA_REPLACED")).gold, 1);
    player->data.gold = 2;
    static_cast<void>(Network::Save());
    EXPECT_EQ(GoldInTheCloud(), 2);
}

TEST_F(CloudSave, WhoSignsInAgainAndKeepsThisDevicesGameIsCopiedOn) {
    PutIntoTheCloud(4242);
    for (const int state : {1, 3}) {
        services.plugin.binding = ToJsonText(ConnectGoogleData{state, "bound"});
        Social().CancelGoogle([](bool) {});
        Bind();
        player->data.gold = state;
        static_cast<void>(Network::Save());
        EXPECT_EQ(GoldInTheCloud(), state);
    }
    Settle({});
    player->data.gold = 17;
    AccountActions::Download();
    EXPECT_FALSE(IsWaiting());
    EXPECT_EQ(player->data.gold, 17) << "it asks before it undoes anything";
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::ConfirmView));
}

TEST_F(CloudSave, WhoSignsOutLeavesTheWholeGameThereAndIsAskedNothingOnComingBack) {
    Bind();
    Settle({});
    player->data.gold = 17;
    AccountActions::Release([] {});
    EXPECT_FALSE(IsWaiting());
    EXPECT_EQ(GoldInTheCloud(), 17);
    Settle({});
    player->data.gold = 18;
    Bind();
    EXPECT_FALSE(IsWaiting());
    EXPECT_FALSE(UIManager::Instance().IsOpen(UIName::ConfirmView));
    EXPECT_EQ(GoldInTheCloud(), 18);

    cloud.isSilent = true;
    AccountActions::Release([] {});
    EXPECT_TRUE(IsWaiting());
    Run(Patience::WithAService);
    EXPECT_FALSE(IsWaiting());
    EXPECT_FALSE(GameManager::Instance().hasLoginGoogle);
    cloud.isSilent = false;
    player->data.history.account = "somebody else's, who has played on in it";
    Bind();
    EXPECT_FALSE(IsWaiting());
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::ConfirmView));
}

TEST_F(CloudSave, AGameThatWentOnOnAnotherDeviceIsNotOverwritten) {
    Bind();
    static_cast<void>(Network::Save());
    PutIntoTheCloud(4242, 1);
    static_cast<void>(Network::Save());
    EXPECT_EQ(GoldInTheCloud(), 4242);
    EXPECT_TRUE(CloudCopy::IsHeld());

    AccountActions::Upload();
    EXPECT_EQ(GoldInTheCloud(), 4242) << "it asks first";
    PutIntoTheCloud(4243, 2);
    AnswerYes();
    EXPECT_EQ(GoldInTheCloud(), 4243) << "meanwhile the other device has written another copy";
    const PlayerDataStruct onTheOtherDevice = CopyInTheCloud();
    AnswerYes();
    EXPECT_FALSE(IsWaiting());
    EXPECT_EQ(GoldInTheCloud(), player->data.gold);
    EXPECT_TRUE(CopyInTheCloud().history.HasMoreThan(onTheOtherDevice.history))
        << "the other device must not undo the decision unasked";
}

TEST_F(CloudSave, AGameOfAnOlderVersionIsJudgedByHowFarItHasCome) {
    for (const bool isOursOld : {false, true}) {
        cloud.document.reset();
        Bind();
        PlayerDataStruct other = player->data;
        (isOursOld ? player->data : other).history = {};
        other.gold = 4242;
        ++other.level;
        other.growthFundData.growthdata[1].gf2_pay = true;
        cloud.document->userData = ToJsonText(other);
        static_cast<void>(Network::Save());
        EXPECT_EQ(GoldInTheCloud(), 4242);
        ++player->data.level;
        static_cast<void>(Network::Save());
        if (isOursOld) {
            EXPECT_EQ(GoldInTheCloud(), 4242) << "what was counted there is missing here";
            continue;
        }
        EXPECT_EQ(GoldInTheCloud(), player->data.gold) << "this device's game has caught up";
        EXPECT_TRUE(CopyInTheCloud().growthFundData.growthdata[1].gf2_pay);
    }
}

TEST_F(CloudSave, WhatWasBoughtForGoodIsInWhicheverGameIsKeptUnlessItIsSomebodyElses) {
    Bind();
    const PlayerDataStruct before = player->data;
    struct Case {
        std::string account;
        int deletions;
        bool inherits, leaves;  // from and to the copy
    };
    for (const Case& game : {Case{"", 0, true, true}, Case{"ada", 0, true, true},
                             Case{"bob", 0, false, false}, Case{"ada", 1, false, true}}) {
        for (const bool isRestored : {false, true}) {
            player->data = before;
            player->data.growthFundData.growthdata[1].gf2_pay = true;
            PutIntoTheCloud(4242, 1);
            player->data = before;
            player->data.growthFundData.growthdata[1].gf3_pay = true;
            player->data.history.account = game.account;
            player->data.history.deletions = game.deletions;
            const std::string copy = *cloud.document->userData;
            isRestored ? static_cast<void>(CloudCopy::Adopt(copy)) : CloudCopy::Replace(copy, [](bool) {});
            const GrowthFundPageData& fund = player->data.growthFundData.growthdata[1];
            EXPECT_EQ(fund.gf2_pay, game.inherits || isRestored) << game.account << game.deletions;
            EXPECT_EQ(fund.gf3_pay, game.leaves || !isRestored) << game.account << game.deletions;
        }
    }
}

TEST_F(CloudSave, WhatACardOwesIsInTheCopyAsSoonAsTheDayBegins) {
    player->MatchDayData();
    ASSERT_TRUE(MonthlyCardSystem::BuyMonthlyCard(MonthlyCardType::MonthlyCardSenior));
    player->data.seniorCardDayGet = false;
    player->data.monthlyGemNotGet[1] = MonthlyCardSystem::GemsAndTickets(50, 0);
    Bind();
    MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
    EXPECT_EQ(CopyInTheCloud().cardLetters.Size(), 1);
    EXPECT_TRUE(CopyInTheCloud().monthlyGemNotGet.Has(static_cast<int>(player->data.lastDayTime)));
}

TEST_F(CloudSave, ARestoredGameThatIsClosedAtOnceOwesTheDayOfACard) {
    player->MatchDayData();
    ASSERT_TRUE(MonthlyCardSystem::BuyMonthlyCard(MonthlyCardType::MonthlyCardSenior));
    Bind();
    player.SetClock(TestGame::Start + TestGame::Day);
    AccountActions::Download();
    EXPECT_TRUE(CopyInTheCloud().monthlyGemNotGet.Has(static_cast<int>(TimerSvc::GetDayNumber())));
}

TEST_F(CloudSave, AnUploadMakesTheDocumentThatTheSignInCouldNot) {
    cloud.canBeRead = false;
    Bind();
    EXPECT_FALSE(cloud.document);
    cloud.canBeRead = true;
    player->data.gold = 9;
    static_cast<void>(Network::Save());
    EXPECT_EQ(GoldInTheCloud(), 9);
    EXPECT_EQ(cloud.document->userName, "Ada");
}

TEST_F(CloudSave, DeletingReplacesTheCopyTooAtOnceOrLater) {
    for (const bool isSilent : {false, true}) {
        PutIntoTheCloud(4242, 1);
        Bind();
        cloud.isSilent = isSilent;
        AccountActions::Delete();
        cloud.isSilent = false;
        EXPECT_EQ(GoldInTheCloud() == 4242, isSilent);
        static_cast<void>(Network::Save());
        EXPECT_EQ(GoldInTheCloud(), player->data.gold);
    }
}

TEST_F(CloudSave, NoAnswerLeavesTheWaitPageOrTakesTheOpenId) {
    Preferences::SetText("OpenId", "mine");
    for (const char* answer : {R"({"state":9,"googleId":"x"})", R"({"state":-1,"googleId":"x"})", "{", ""}) {
        services.plugin.binding = answer;
        Bind();
        EXPECT_FALSE(IsWaiting()) << answer;
    }
    for (bool* isSilent : {&cloud.isSilent, &services.plugin.isSilent}) {
        Social().CancelGoogle([](bool) {});
        *isSilent = true;
        Bind();
        EXPECT_TRUE(IsWaiting());
        Run(Patience::WithThePlayer + Patience::WithAService + 1.0f);
        EXPECT_FALSE(IsWaiting());
    }
    for (const char* late : {"loginSuccessCallback", "SetMessage", "GoogleLogout", "SetUserNameWithGoogle"})
        SDKListener::Receive(late, "YES");
    EXPECT_FALSE(GameManager::Instance().hasLoginGoogle);
    EXPECT_EQ(Preferences::GetText("OpenId"), "mine");
}

TEST_F(CloudSave, ASecondSignInTellsTheFirstThatItFailed) {
    services.plugin.isSilent = true;
    std::string answers;
    for (int i = 0; i < 2; ++i)
        Social().SaveCloudData([&](bool isDone) { answers += isDone ? "y" : "n"; });
    SDKListener::Receive("loginSuccessCallback", "token");
    EXPECT_EQ(answers, "ny");
}

TEST_F(CloudSave, ABrokenCopyReplacesNothing) {
    ExpectedErrors::Expect("can't be read");
    Bind();
    for (const char* copy : {"", "{", "[]", R"({"error":"quota"})"}) {
        cloud.document->userData = copy;
        AccountActions::Download();
        EXPECT_FALSE(IsWaiting());
        EXPECT_EQ(player->data.level, 1) << copy;
    }
}

TEST_F(CloudSave, TheStorageServersCopyIsTakenWhenItIsNewerOrFurtherOn) {
    std::string reply;
    const TestServer server([&](const std::string&) { return TestServer::Ok(reply); });
    const std::string usualUrl = std::exchange(Network::serverUrl, server.url + "/");
    const auto load = [&](std::string answer) {
        reply = std::move(answer);
        bool hasCopy = false;
        const Task<> loading = Network::Load([&](bool isThere) { hasCopy = isThere; });
        while (!loading.IsDone())
            player.scene.RunFrames(1);
        return hasCopy;
    };
    const auto copyWith = [&](std::int64_t gold, std::int64_t later, std::int64_t moreExp) {
        PlayerDataStruct copy = player->data;
        copy.gold = gold;
        copy.lastUpdate += later;
        copy.exp += moreExp;
        Json answer;
        answer["code"] = 200;
        answer["message"]["data"] = ToJsonText(copy);
        return answer.dump();
    };
    player->data.gold = 1;
    player->SaveNow();
    EXPECT_FALSE(load(R"({"code":404})"));
    EXPECT_TRUE(load(R"({"code":200,"message":{"data":""}})"));
    EXPECT_TRUE(load(copyWith(2, -60, 0)));
    ExpectedErrors::Expect("the storage server's answer");
    EXPECT_FALSE(load(R"({"code":200,"message":{"data":"{"}})"));
    EXPECT_EQ(player->data.gold, 1);
    EXPECT_TRUE(load(copyWith(3, -60, 5)));
    EXPECT_EQ(player->data.gold, 3);
    EXPECT_TRUE(load(copyWith(4, 600, 0)));
    EXPECT_EQ(player->data.gold, 4);
    Network::serverUrl = usualUrl;
}
