#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "core/state/GameManager.h"
#include "core/time/TimerSvc.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestPlayer.h"

using testing::ElementsAre;
using testing::MatchesRegex;
using testing::StartsWith;

TEST(Save, ANewPlayerStartsWithThreeCardsAndAName) {
    TestPlayer player;
    const PlayerDataStruct& data = player->data;
    EXPECT_EQ(data.level, 1);
    EXPECT_EQ(data.heart, 20);
    EXPECT_EQ(data.power, 30);
    EXPECT_EQ(data.chapter, 101);
    EXPECT_EQ(data.missionProgress, -1);
    EXPECT_THAT(data.cardCollection, ElementsAre(TrapType::Dart, TrapType::Push, TrapType::Spike));
    EXPECT_THAT(data.playerName, MatchesRegex("Player[0-9]{8}"));
    EXPECT_EQ(data.profile.avatarId, 16601);

    player->MatchDayData();
    EXPECT_EQ(data.cardGear, 0);
    EXPECT_EQ(data.goldModeTicket, 3);
    EXPECT_EQ(data.loginDayCount, 1);
    EXPECT_EQ(player->GetChestKeyCount(ChestKeyType::key_3), 10);
}

TEST(Save, ReadsBackWhatItWrote) {
    TestPlayer player;
    PlayerDataStruct& data = player->data;
    data.missionStar[11003] = 3;
    data.missionStar[11001] = 2;
    data.handBookStruct.hasMetUnitid[2001] = TimerSvc::GetServerTime();
    data.shopData.dailyOffersItems = {{ShowRewardType::Gem, -1, 20}};
    player->SetEquip(17003, QualityState::Blue, DTLogEvent::common_source::none);
    data.equipAll.front()->apparel = ApparelState::Equipped;
    const std::string written = player.Stored();
    EXPECT_THAT(written, StartsWith(R"({"playerName":"Player)"));
    EXPECT_THAT(written, testing::HasSubstr(R"("missionStar":{"11003":3,"11001":2})"));
    EXPECT_THAT(written, testing::HasSubstr(R"("equipAll":[{"a":0,"i":2,"q":2,"s":0,"l":1,"b":false}])"));

    player.Restart();
    EXPECT_EQ(player->data.handBookStruct.hasMetUnitid[2001], TimerSvc::GetServerTime());
    ASSERT_TRUE(player->data.curEquip.Has(2));
    EXPECT_EQ(player->data.curEquip[2], player->data.equipAll.front())
        << "worn and owned are the same object";
    player->data.curEquip.Clear();  // must be built again from the owned items
    player->data.RebuildEquip();
    player->Save();
    const std::string again = player.Stored();
    EXPECT_EQ(again.size(),
              written.size() + std::string(R"("2":{"a":0,"i":2,"q":2,"s":0,"l":1,"b":false})").size());
}

TEST(Save, OlderRecordsKeepTheirMeaning) {
    TestPlayer player(
        R"({"playerName":"Old","level":1,"power":null,"gold":null,"forgotten":[1],"cardCollection":[0,1],
                          "cardCount":{"0":7,"1":5},"trapLv":{"0":20,"1":null}})");
    EXPECT_EQ(player->data.gold, 0);
    EXPECT_EQ(player->data.challengeModeProgress, 1);
    EXPECT_EQ(player->data.power, 0);
    EXPECT_EQ(player->data.version, "0.95");
    player->MatchDayData();
    EXPECT_EQ(player->data.cardGear, 12) << "spare cards become gears";
    EXPECT_EQ(player->GetCardCount(TrapType::Dart), 0);
    EXPECT_EQ(player->GetCardQuality(TrapType::Dart), 1) << "the first grade that reaches beyond level 20";
    EXPECT_EQ(player->GetAnalyticalCount(1), 1);
    EXPECT_EQ(player->GetTrapLv(TrapType::Push), 1);
}

TEST(Save, WhatMakesNoSenseIsPutRight) {
    const TestPlayer player(
        R"({"gold":-5,"level":0,"curUsedRole":99,"roleDatas":{"99":{"Lv":1},"2":{"Lv":0}},"equipTraps":[0,0,9,77],
                                "cardCollection":[0,77,0],"cardQuality":{"0":9},"equipAll":[null,{"q":12,"a":0},{"a":0}]})");
    const PlayerDataStruct& data = player->data;
    EXPECT_EQ(data.gold, 0);
    EXPECT_EQ(data.level, 1);
    EXPECT_EQ(data.curUsedRole, RoleType::WildernessHunter);
    EXPECT_EQ(player->GetRoleLv(data.curUsedRole), 1);
    EXPECT_THAT(data.cardCollection, ElementsAre(TrapType::Dart));
    EXPECT_THAT(data.equipTraps, ElementsAre(TrapType::Dart));
    EXPECT_EQ(player->GetCardQuality(TrapType::Dart), 4);
    ASSERT_EQ(data.equipAll.size(), 2u);
    EXPECT_EQ(data.equipAll.front()->Quality, QualityState::Golden);
    EXPECT_EQ(data.curEquip.Size(), 1u) << "one of a kind is worn";
}

TEST(Save, ATalentThatIsNoLongerOfferedGivesItsPointsBack) {
    TestPlayer player;
    player->data.talentStudy.assign(TalentTypeCount, 2);
    player->data.talentCost = 2 * TalentTypeCount;
    player->data.talent = 1;
    for (int start = 0; start < 2; ++start) {
        player->SaveNow();
        player.Restart();
        EXPECT_EQ(player->data.talent, 3);
        EXPECT_EQ(player->data.talentCost, 2 * TalentTypeCount - 2);
        EXPECT_EQ(player->GetTalentLv(TalentType::Talent_35), 0);
        EXPECT_EQ(player->GetTalentLv(TalentType::Talent_36), 2);
    }
}

TEST(Save, WhatHasNoRowWaitsInTheRecordUntilATableHasItAgain) {
    TestPlayer player(R"({"level":1,"equipAll":[{"i":2,"a":0,"l":9},{"i":500,"a":0,"l":7},{"i":501,"a":0}],
                                "talentStudy":[0,1],"talentCost":3,"talent":1,"talentAside":{"0":2,"99":2}})");
    const auto restart = [&player]() -> PlayerDataStruct& {
        player->SaveNow();
        player.Restart();
        return player->data;
    };
    PlayerDataStruct& early = restart();
    EXPECT_EQ(early.equipAll.size(), 1u);
    ASSERT_EQ(early.equipAside.size(), 2u);
    EXPECT_EQ(player->GetTalentLv(TalentType::Talent_1), 0) << "its points are spent";
    EXPECT_EQ(early.talentAside.Size(), 1u);

    early.equipAside[0]->Id = 8;  // another ring, as when the tables have these rows again
    early.equipAside[1]->Id = 0;
    early.talentAside = {};
    early.talentAside[0] = 1;
    const PlayerDataStruct& data = restart();
    ASSERT_EQ(data.equipAll.size(), 3u);
    EXPECT_EQ(data.equipAll[1]->Level, 7);
    EXPECT_EQ(data.equipAll[1]->apparel, ApparelState::NotEquipped) << "a ring is worn";
    EXPECT_EQ(data.curEquip.Size(), 2u);
    EXPECT_EQ(player->GetTalentLv(TalentType::Talent_1), 1);
    EXPECT_EQ(data.talent, 0);
    EXPECT_EQ(data.talentCost, 4);
}

TEST(Save, ANullAmountIsNothingInsteadOfWhatANewPlayerHas) {
    const TestPlayer player(R"({"level":3,"power":null,"goldModeTicket":null})");
    EXPECT_EQ(player->data.level, 3);
    EXPECT_EQ(player->data.power, 0);
    EXPECT_EQ(player->data.goldModeTicket, 0);
}

TEST(Save, NumbersThatWouldOverflowOrStallAreBroughtBack) {
    TestPlayer player(
        R"({"level":2147483647,"cardGear":-7,"cardCollection":[0],"cardCount":{"0":9},"cardLayer":{"0":2147483647},
        "chapter":7,"chapterProgress":2147483647,"missionProgress":11103,"missionStar":{"11001":99},"powerTime":9223372036854775807,
        "dayKillCount":9223372036854775807,"roleDatas":{"0":{"Lv":2147483647},"1":null},"equipAll":[{"i":500},null,{"l":2147483647}],
        "monthlyCardNormal":{"daysFromcheckStartDay":2147483647},"monthlyCardSenior":{"daysFromcheckStartDay":20290},
        "lastDayTime":2147483653,"flashSaleData":{"buyPairs":{"1":-2147483648}},
        "battlePassData":{"passData":{"1":{"isPayPass":true,"paidLevels":2147483647,"freeGetProgress":-2147483648,
        "payGetProgress":-2147483648}}}})");
    player->MatchDayData();
    PlayerDataStruct& data = player->data;
    EXPECT_EQ(data.level, 1000);
    EXPECT_EQ(data.cardGear, 0);
    EXPECT_EQ(player->GetCardCount(TrapType::Dart), 9) << "spare cards are converted once only";
    EXPECT_EQ(player->GetCardLayer(TrapType::Dart), 100);
    EXPECT_EQ(data.chapter, 102);
    EXPECT_EQ(data.missionStar[11001], 3);
    EXPECT_LT(data.powerTime, TestGame::Start + TestGame::Day);
    EXPECT_EQ(player->GetRoleLv(data.curUsedRole), 1000) << "a null beside it costs nothing";
    ASSERT_EQ(data.equipAll.size(), 1u);
    EXPECT_EQ(data.equipAll.front()->Level, 10);
    EXPECT_EQ(data.monthlyCardNormal.daysFromcheckStartDay, 0) << "a card without end was never bought";
    EXPECT_EQ(player->GetFlashSaleItemCount(1), 0);
    const BattlePassSeasonData& pass = data.battlePassData.passData[1];
    EXPECT_EQ(pass.paidLevels, 1000);
    EXPECT_EQ(pass.freeGetProgress, 0);
    EXPECT_EQ(pass.payGetProgress, 0);
    player.Restart();
    EXPECT_EQ(player->data.monthlyCardSenior.DaysLeft(), 33) << "one that was bought goes on";
}

TEST(Save, OnlyAnotherSaveTakesItsPlace) {
    TestPlayer player;
    player->data.gold = 50;
    ExpectedErrors::Expect("The other copy of the save can't be read");
    EXPECT_FALSE(player->Adopt("[]"));
    EXPECT_FALSE(player->Adopt(R"({"error":"no such document"})"));
    EXPECT_EQ(player->data.gold, 50);
    EXPECT_TRUE(player->Adopt(R"({"level":2,"gold":70})"));
    EXPECT_EQ(player->data.gold, 70);
    EXPECT_THAT(player->data.cardCollection, testing::SizeIs(3)) << "nobody plays without cards";
}

TEST(Save, IsWrittenOnceAFrameAndOnceASecondInBattle) {
    TestPlayer player;
    player.scene.RunSeconds(1.1f);
    const auto goldStored = [] {
        return Json::parse(Preferences::GetText("PLAYER_DATA"))["gold"].get<int>();
    };
    const auto earn = [&] {
        player->AddGoldCount(1, DTLogEvent::common_source::none);
        player->Save();
    };
    earn();
    EXPECT_EQ(goldStored(), 0);
    player.scene.RunFrames(1);
    EXPECT_EQ(goldStored(), 1);

    GameManager::Instance().SetGameState(GameStateStruct::Gaming);
    earn();
    player.scene.RunSeconds(0.5f);
    EXPECT_EQ(goldStored(), 1);
    player.scene.RunSeconds(0.6f);
    EXPECT_EQ(goldStored(), 2);
    player->AddGoldCount(1, DTLogEvent::common_source::none);
    player->SaveNow();
    EXPECT_EQ(goldStored(), 3) << "also what nobody has asked to save";
}

TEST(Save, ADayAndAWeekBeginOnce) {
    constexpr double Start = TestGame::Start, Day = TestGame::Day;
    TestPlayer player;
    PlayerDataStruct& data = player->data;
    data.challengeModeData.menuShopData[1].buyCount = 1;
    player->MatchDayData();
    const std::int64_t week = data.lastWeekTime_1;
    data.goldModeTicket = 5;
    data.cardModeTicket = 1;
    data.dayKillCount = 9;
    player.SetClock(Start + 0.4 * Day);
    player->MatchDayData();
    EXPECT_EQ(data.dayKillCount, 9) << "the same day";

    player.SetClock(Start + 4 * Day);  // Sunday
    player->MatchDayData();
    EXPECT_EQ(data.dayKillCount, 0);
    EXPECT_EQ(data.loginDayCount, 2) << "days away don't count";
    EXPECT_EQ(data.goldModeTicket, 5);
    EXPECT_EQ(data.cardModeTicket, 3);
    EXPECT_EQ(data.lastWeekTime_1, week);
    player.SetClock(Start + 5 * Day);  // Monday
    player->MatchDayData();
    EXPECT_EQ(data.lastWeekTime_1, week + 7);

    player.SetClock(Start + 3 * Day);
    player->MatchDayData();
    EXPECT_TRUE(data.normalCardDayGet) << "no second reward with the clock set back";
    EXPECT_EQ(data.loginDayCount, 3);
}

namespace {

/// Plays real frames with ten changes each. Tells the parent process when a frame has ended.
[[noreturn]] void PlayUntilKilled(const std::string& path, int toParent) {
    EndSingletons();
    Preferences::Open(path);
    PlayerData& player = PlayerData::Instance();
    player.Init();
    TestScene scene;
    for (;;) {
        for (int change = 0; change < 10; ++change) {
            player.AddGoldCount(1, DTLogEvent::common_source::none);
            player.Save();
            player.data.missionStar[player.GetGoldCount() % 100] = 3;
            player.AddGear(1);
            player.Save();
        }
        scene.RunFrames(1);
        const int frame = player.GetGoldCount() / 10;
        if (write(toParent, &frame, sizeof(frame)) != sizeof(frame)) _exit(1);
        usleep(16'000);
    }
}

}  // namespace

TEST(Save, LosesAtMostAFrameWhenKilled) {
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("pegs-save-" + std::to_string(getpid()));
    const std::string path = folder / "preferences.db";
    int ended = 0;
    // Until a thousand changes were made; a slow machine makes fewer.
    for (int round = 0; ended < 100 && round < 100; ++round) {
        int pipeEnds[2];
        ASSERT_EQ(pipe(pipeEnds), 0);
        const pid_t child = fork();
        if (child == 0) PlayUntilKilled(path, pipeEnds[1]);
        close(pipeEnds[1]);
        // In most rounds the first frame may end before the kill, because a busy machine is slow to begin.
        if (round % 5 != 0 && read(pipeEnds[0], &ended, sizeof(ended)) < 0) FAIL();
        usleep(static_cast<useconds_t>(round * 37'717 % 100'000));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int frame = 0; read(pipeEnds[0], &frame, sizeof(frame)) == sizeof(frame);)
            ended = frame;
        close(pipeEnds[0]);

        Preferences::Open(path);
        EndSingletons();
        PlayerData& player = PlayerData::Instance();
        player.Init();
        EXPECT_EQ(player.GetGoldCount() % 10, 0) << "half a frame was written";
        EXPECT_EQ(player.GetGearCount() + 1, player.GetGoldCount());
        EXPECT_GE(player.GetGoldCount() / 10, ended - 1) << "round " << round;
        ended = player.GetGoldCount() / 10;
        EndSingletons();
        Preferences::Close();
    }
    EXPECT_GT(ended, 10) << "the game never got on";
    std::filesystem::remove_all(folder);
}
