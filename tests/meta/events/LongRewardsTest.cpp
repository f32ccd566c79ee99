/*
 * Runs the pass, the growth fund, the seven days, idle rewards and star milestones against real
 * tables and a real save, and checks that a reward is paid once and at the right time. The fixture
 * boots the game with fixed season dates; tests then move the clock, write to the save or restart,
 * and read back receipts and badges. Restart ends the singletons and boots from the stored save,
 * so it shows what the save remembers. ClaimEverything counts payments by name in a map that
 * outlives restarts, and that is how the long test would notice a reward paid twice.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

#include "core/EventCenter.h"
#include "core/remote/RemoteSettings.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/RewardSheets.h"
#include "meta/events/fund/GrowthFundSystem.h"
#include "meta/events/idle/AFKCalcBonus.h"
#include "meta/events/idle/IdleRewards.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/pass/BattlePassOrder.h"
#include "meta/events/pass/PassRewards.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "meta/events/stars/RedDot_MenuChapterStar_Root.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "tests/TestGame.h"
#include "tests/TestServices.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"

using testing::ElementsAre;

namespace {

/// A player who has unlocked the pass, the fund, the seven days, idle rewards and stars. It is 18 June,
/// 10:00.
class LongRewards : public testing::Test {
protected:
    static constexpr double Minute = TestGame::Hour / 60.0;

    LongRewards() {
        // The seasons are in place before Boot, so the pass finds them when it is initialised. The
        // first ends at ten o'clock, the hour at which the tests start, so a whole number of days
        // lands exactly on its end. The second begins two days later, which leaves a gap without a
        // season.
        SetSeasons({1, "2025-6-1", "2025-7-1-10"}, {2, "2025-7-3", "2025-8-1"});
        Boot();
        Save().missionProgress = 11010;
        for (const Feature opened : {Feature::IdleRewards, Feature::GrowthFund})
            PlayerData::Instance().AddReadFunc(opened);
        game.RunFrames(1);
    }

    /// Starts the game again with the stored save.
    void Restart() {
        // The game's objects are cleared while the singletons still exist, so an object can still
        // reach them as it goes. References into a singleton don't survive this method.
        game.RunFrames(1);
        game.Clear();
        EndSingletons();
        Boot();
    }
    // The order matters: player data and tables are ready before the systems that work on them,
    // and the badges come last, when the systems they report on are set up. The constructor and
    // Restart share this path, so a first start and a later one behave alike.
    void Boot() {
        services.Start();
        PlayerData::Instance().Init();
        DataManager::Instance().Use(LoadTables());
        game.BeginPlaying();
        GUIManager::Instance().Init();
        PlayerData::Instance().ResetCache();
        GrowthFundSystem::Instance().Init();
        Pass().Init();
        AFKCalcBonus::Launch();
        PlayerData::Instance().MatchDayData();
        SevenDays().InitSystem();
        RedDotRoot::Instance().Init();
    }
    TBDataManager LoadTables() const {
        // The loader hands over each table's text unchanged, unless a test has set passRows. The
        // dot in the searched name keeps out tables whose names merely begin in the same way.
        TBDataManager tables([this](std::string_view address) {
            std::string text = LoadText(std::string(address));
            if (passRows.empty() || address.find("BattlePass.") == std::string_view::npos) return text;
            // Keeps the header line and puts the test's rows in place of the rest. In a text
            // without a line break, npos + 1 wraps to 0, so nothing of it is kept.
            return text.substr(0, text.find('\n') + 1) + passRows;
        });
        tables.Load();
        return tables;
    }
    /// Uses a pass of four levels with 100 gold each. The last level of the paid track gives two chests.
    void UseShortPass() {
        // The second column is the experience a level needs: 0 for the first, then 100 each, so
        // level 4 is reached at 300. The restart below is needed because the tables are read in
        // Boot.
        passRows =
            "1,0,100,,,0,,,,5,,0,,\n2,100,100,,,0,,,,5,,0,,\n3,100,100,,,0,,,,,,2,\"7, 3\",\n"
            "4,100,100,,,0,,,,,,5,\"11609, 2\",\n";
        Restart();
    }
    // The map keys are fixed at 1 and 2, whatever season number the values carry. One test uses
    // this to put season 5 under key 2.
    static void SetSeasons(BattlePassSeasonTime first, BattlePassSeasonTime second) {
        RemoteSettingsData settings;
        settings.battlePassData.seasonDic[1] = std::move(first);
        settings.battlePassData.seasonDic[2] = std::move(second);
        AcceptRemoteConfig(settings);
    }

    // Call this again after a Restart instead of keeping the reference, since the singleton behind
    // it is replaced.
    static PlayerDataStruct& Save() { return PlayerData::Instance().data; }
    static BattlePassSystem& Pass() { return BattlePassSystem::Instance(); }
    static NoobSevenDaysSystem& SevenDays() { return NoobSevenDaysSystem::Instance(); }
    template <class Row>
    static const std::vector<Row>& Rows() {
        return DataManager::Instance().GetRowDataList<Row>();
    }
    /// Gives the badge's state after its last refresh.
    static bool HasBadge(std::string_view key) {
        // The key must name an existing node, because the result of FindNode is used without a
        // check.
        return RedDotSystem::Instance().FindNode(key)->redDotActive;
    }
    // Adds up the values of one type and ignores the ids, so gold from several entries or opened
    // chests counts together. The result is 0 if the type doesn't occur.
    static int AmountOf(ShowRewardType type, const std::vector<ShowRewardData>& rewards) {
        int amount = 0;
        for (const ShowRewardData& reward : rewards)
            amount += reward.rewardType == type ? reward.rdValue : 0;
        return amount;
    }

    /// Tries to claim every reward, and notes those that were paid.
    void ClaimEverything() {
        // A refused claim leaves no entry in the map, so a count of 1 means paid once and a
        // missing key means never paid.
        const auto note = [this](const std::string& what, int number, const Receipt& receipt) {
            if (receipt) ++claims[what + " " + std::to_string(number)];
        };
        // The season is part of the name because level numbers start again with a new season.
        // Without it, level 1 of the second season would look like a second payment.
        for (int level = 1; Pass().IsUnLockPass() && level <= BattlePassSystem::MaxLevel(); ++level)
            note("season " + std::to_string(Pass().CurrentSeason()) + " level", level,
                 PassRewards::Claim(PassArgRewardType::Free, level));
        // The row reached is part of the name, so a later claim at a higher level is counted as a
        // payment of its own.
        note("fund up to row", GrowthFundSystem::GetIndexByPage(1), GrowthFundSystem::ClaimPage(1));
        for (const CollectStars& milestone : Rows<CollectStars>())
            note("milestone", milestone.id, CollectStarSystem::ClaimMilestone(milestone));
        if (!NoobSevenDaysSystem::IsRunning()) return;
        // Missions come before steps, so that a step is judged with everything the missions have
        // just paid.
        for (const NoobSevenDayMissions& mission : Rows<NoobSevenDayMissions>())
            note("mission", mission.id, SevenDays().Claim(mission));
        for (const NoobSevenDayStepRewards& step : Rows<NoobSevenDayStepRewards>())
            note("step", step.id, NoobSevenDaysSystem::Claim(step));
    }

    // Members are built in this order and destroyed in reverse, so the game exists before the
    // services and outlasts them. All four are ready when the constructor's body calls Boot.
    TestGame game;
    TestServices services;
    std::string passRows;
    std::map<std::string, int> claims;
};

}  // namespace

TEST_F(LongRewards, ANewLevelLightsTheGrowthFund) {
    Save().level = 1;
    PlayerData::Instance().AddReadFunc(Feature::GrowthFund);
    // The level was written straight into the save, so the badges have to be refreshed by hand
    // before the first check.
    RedDotSystem::Instance().UpdateAll();
    EXPECT_FALSE(HasBadge("Menu_MenuGrowthFund_Root"));
    // This gives exactly the experience for leaving level 1. No refresh follows, so the badge
    // lights only if gaining the level updates it.
    PlayerData::Instance().AddExp(CalcUtility::GetLevelTotalExp(1));
    EXPECT_TRUE(HasBadge("Menu_MenuGrowthFund_Root"));
}

// Each number is the days since the last visit. The visits fall on days 0, 1, 2, 5, 6, 7, 8, 9,
// 10, 12, 13, 14, 16, 25, 26, 32 and 35, with a restart on each.
TEST_F(LongRewards, FiveWeeksWithASeasonsEndPayEachRewardOnce) {
    int today = 0, visits = 0;
    for (const int away : {0, 1, 1, 3, 1, 1, 1, 1, 1, 2, 1, 1, 2, 9, 1, 6, 3}) {
        // This line also moves `today` forward, so the checks below depend on it.
        SCOPED_TRACE(today += away);
        game.PassTime(away * TestGame::Day);
        Save().level = 2 + visits;
        Save().missionStar[11001 + visits++] = 3;
        PlayerData::Instance().Save();
        Restart();
        // Day 13 is 1 July at ten, when the first season is already over. Days 13 and 14 lie in
        // the gap, and day 16 is in the second season.
        EXPECT_EQ(Pass().IsUnLockPass(), today < 13 || today > 14) << "ends on the stroke of ten";
        EXPECT_EQ(NoobSevenDaysSystem::IsRunning(), today < 10);
        // The count follows visits and stops at 7: on day 5, the fourth visit, it is 4.
        EXPECT_EQ(NoobSevenDaysSystem::Record().checkDay, std::min(visits, 7)) << "days away don't count";
        EXPECT_EQ(HasBadge("Menu_AFK_Root"), away > 0);
        EXPECT_TRUE(HasBadge("AFK_QGet_Free_Root"));
        EXPECT_EQ(HasBadge("Menu_MenuGrowthFund_Root"), GrowthFundSystem::IsClaimReward());
        if (visits <= 7) {
            EXPECT_TRUE(HasBadge("Menu_NoobSevenDaysButton")) << "for having come";
        }

        Pass().AddBattlePassExp(250);
        // On the first visit no time has passed, so there is nothing to collect.
        EXPECT_EQ(IdleRewards::Collect().isDone, away > 0);
        // Two videos a day are paid and the third is refused.
        for (const bool isPaid : {true, true, false})
            EXPECT_EQ(IdleRewards::TakeQuickAfterVideo().isDone, isPaid);
        ClaimEverything();
        for (const auto badge :
             {"Menu_AFK_Root", "AFK_QGet_Free_Root", "Menu_MenuGrowthFund_Root", "Menu_Star_Root"})
            EXPECT_FALSE(HasBadge(badge)) << badge;
        if (today < 10) {
            EXPECT_FALSE(HasBadge("Menu_NoobSevenDaysButton"));
        }

        // Going back must not reopen an earlier day's rewards, and coming forward again must not
        // look like two new days. Anything ClaimEverything is paid here raises a count above 1 and
        // fails the check after the loop.
        for (const double days : {-2.0, 2.0}) {  // the clock is set back, and then right again
            game.PassTime(days * TestGame::Day);
            Restart();
            EXPECT_FALSE(IdleRewards::Collect());
            EXPECT_FALSE(IdleRewards::TakeQuickAfterVideo());
            ClaimEverything();
        }
    }
    EXPECT_THAT(claims, testing::Each(testing::Pair(testing::_, 1)));
    for (const auto what :
         {"season 1 level 20", "season 2 level 1", "fund up to row 6", "milestone 9", "mission 31", "step 2"})
        EXPECT_TRUE(claims.contains(what)) << what;
    // Ten visits fall before day 13. Experience added on days 13 and 14 must not reach the ended
    // season.
    EXPECT_EQ(Save().battlePassData.passData[1].totalExp, 10 * 250) << "none between the seasons";
}

// The same const mission gives two different lists, so the list is worked out from the player's
// progress on each call and not stored in the mission.
TEST_F(LongRewards, MissionsPromisePassExperienceOnlyWhenAPassTakesIt) {
    const DailyMission mission(*DataManager::Instance().GetData<DailyTasks>(16022), 0);
    EXPECT_EQ(mission.RewardList().back().rewardType, ShowRewardType::PassExp);
    Save().missionProgress = 11004;  // missions are open, the pass isn't
    EXPECT_NE(mission.RewardList().back().rewardType, ShowRewardType::PassExp);
}

TEST_F(LongRewards, PassExperienceBecomesLevelsAndThenGold) {
    UseShortPass();
    ASSERT_TRUE(Pass().PassData());
    struct Case {
        int total, level, over, gold;
    };
    // A level beyond the table is only counted once its 100 is exceeded: 400 is still level 4 with
    // a full 100 over, and 401 is level 5 with 1 over and 100 gold for the pool.
    for (const Case& one : {Case{0, 1, 0, 0},
                            {250, 3, 50, 0},
                            {300, 4, 0, 0},
                            {400, 4, 100, 0},
                            {401, 5, 1, 100},
                            {500, 5, 100, 100}}) {
        const BattlePassExpData real = BattlePassSystem::CalcRealLevel(one.total, 1);
        EXPECT_EQ(std::tuple(real.realLevel, real.exp, real.extraGetGold),
                  std::tuple(one.level, one.over, one.gold))
            << one.total;
    }
    // Level 4 takes 300 and leaves 350. That makes three levels beyond the table with 50 over, so
    // the pool holds 3 x 100 gold.
    Pass().AddBattlePassExp(650);
    EXPECT_EQ(AmountOf(ShowRewardType::Gold, PassRewards::ClaimPoolGold().rewards), 300);
    EXPECT_FALSE(PassRewards::ClaimPoolGold());
}

TEST_F(LongRewards, ThePassIsClaimedInOrderAndItsChestsAreOpened) {
    UseShortPass();
    Pass().AddBattlePassExp(900);
    // Level 2 has been reached, but level 1 of the free track is still unclaimed, so it is
    // refused.
    EXPECT_FALSE(PassRewards::Claim(PassArgRewardType::Free, 2));
    EXPECT_FALSE(PassRewards::Claim(PassArgRewardType::Gold, 1)) << "not paid";
    EXPECT_TRUE(PassRewards::Claim(PassArgRewardType::Free, 1));
    // Levels 2, 3 and 4 give 100 gold each, merged into one entry. The 900 experience reaches
    // beyond level 4, yet the progress stops there.
    EXPECT_THAT(PassRewards::GetAllReward().rewards,
                ElementsAre(ShowRewardData(ShowRewardType::Gold, 0, 300)));
    EXPECT_EQ(Pass().PassData()->freeGetProgress, 4) << "no further than the table";

    Pass().UnLockPayPass(PassType::Normal);
    // The row names card 7, but the reward carries the season's own trap id. Only the amount of 3
    // comes through from the row.
    EXPECT_THAT(PassRewards::GetReward(PassArgRewardType::Gold, 3),
                ElementsAre(ShowRewardData(ShowRewardType::Card, Pass().GetSeasonSheet()->trapRewardId, 3)));
    const Receipt paid = PassRewards::GetAllReward();
    EXPECT_EQ(AmountOf(ShowRewardType::Chest, paid.rewards), 0);
    EXPECT_GE(AmountOf(ShowRewardType::Gold, paid.rewards), 2000) << "the gold of two chests";
    EXPECT_THAT(PassRewards::GetAllReward().rewards, testing::IsEmpty()) << "never the pool";
}

TEST_F(LongRewards, ASeasonThatHasEndedOrCantBeReadSellsNothing) {
    Save().gem = 100;
    EXPECT_TRUE(PassRewards::UpgradeLevel(1, 1));
    // The second argument is the level from which the player buys. After the first call the level
    // is 2, so the same request no longer matches and costs nothing.
    EXPECT_FALSE(PassRewards::UpgradeLevel(1, 1)) << "a doubled tap";
    const PaidOrder high = BattlePassOrder::FindByProduct("goldpass_10").value();

    // Thirteen days lead exactly to the end of the season. From here on neither gems nor the store
    // may be charged, so the gems stay at 70 after the one upgrade for 30.
    game.PassTime(13 * TestGame::Day);
    EXPECT_FALSE(PassRewards::UpgradeLevel(1, 2));
    BattlePassOrder::Buy(PassType::High, BP_IAP_PayClickState::Main, SevenDays(), {});
    game.RunSeconds(1.0f);
    EXPECT_EQ(services.store.charged, 0);
    EXPECT_EQ(Save().gem, 70);
    EXPECT_ANY_THROW(BattlePassOrder::Grant(high)) << "a late payment stays open";

    // 30 February and "soon" are no dates, so season 1 can't be read and season 2 is the running
    // one. The waiting order then goes to season 2, and granting it twice adds its ten levels
    // once: 1 + 10 = 11.
    SetSeasons({1, "2025-2-30", "soon"}, {2, "2025-7-1", "2025-8-1"});
    BattlePassOrder::Grant(high);
    BattlePassOrder::Grant(high);
    EXPECT_EQ(Pass().CurrentSeason(), 2);
    EXPECT_EQ(Pass().Level(), 11);
    EXPECT_FALSE(Save().battlePassData.passData[1].isPayPass);
}

TEST_F(LongRewards, ASeasonWithAnEarlierOnesRowBeginsAnew) {
    Pass().UnLockPayPass(PassType::High);
    ASSERT_TRUE(PassRewards::GetAllReward());
    // Season 5 names row 1 as its sheet. Levels and claims belong to the season and not to the
    // row, so they start afresh although row 1 was already played.
    SetSeasons({1, "2025-6-1", "2025-7-1"}, {5, "2025-7-1", "2025-8-1", 1});
    game.PassTime(20 * TestGame::Day);
    Restart();
    EXPECT_TRUE(Pass().IsOnSale());
    EXPECT_EQ(Pass().GetSeasonSheet()->id, 1);
    EXPECT_EQ(Pass().Level(), 1);
    EXPECT_TRUE(PassRewards::Claim(PassArgRewardType::Free, 1));
}

TEST_F(LongRewards, OneClaimOfTheFundPaysAllReachedRowsOfItsOpenTracks) {
    Save().level = 1;
    EXPECT_FALSE(GrowthFundSystem::ClaimPage(1));
    Save().level = 7;
    // Rewards of one kind are added up across rows, so the gems of two rows become a single entry
    // of 50.
    EXPECT_THAT(GrowthFundSystem::ClaimPage(1).rewards,
                ElementsAre(ShowRewardData(ShowRewardType::Gem, 1, 20 + 30),
                            ShowRewardData(ShowRewardType::Gold, 0, 2000)));
    // The purchase opens a further track, and the rows already reached become claimable on it at
    // once. The restart shows that both the purchase and the earlier free claims were stored.
    GrowthFundOrder::Grant(GrowthFundOrder::FindByProduct("growup_super").value());
    EXPECT_TRUE(HasBadge("Menu_MenuGrowthFund_Root"));
    Restart();
    EXPECT_THAT(GrowthFundSystem::ClaimPage(1).rewards,
                ElementsAre(ShowRewardData(ShowRewardType::Gem, 1, 150 + 185 + 220)));
    EXPECT_FALSE(GrowthFundSystem::ClaimPage(1));
}

TEST_F(LongRewards, IdleTimePaysEveryTenMinutesAndAPackEveryHour) {
    struct Case {
        double away;
        int bonuses, packs;
    };
    const AFKGains& tier = AFKCalcBonus::GetRewardDataModel();
    double passed = 0.0;
    // `away` is the total time since the start. Just under ten minutes pays nothing, an hour gives
    // 6 bonuses and one pack, and 20 hours are cut to 16: 16 x 6 = 96 bonuses and 16 packs.
    for (const Case& one : {Case{10 * Minute - 1000.0, 0, 0},
                            {10 * Minute, 1, 0},
                            {60 * Minute, 6, 1},
                            {20 * TestGame::Hour, 96, 16}}) {
        // Moves the clock only by the difference to the case before, since the time already passed
        // remains.
        game.PassTime(one.away - std::exchange(passed, one.away));
        AFKCalcBonus::AccumulateAFKReward();
        EXPECT_EQ(AmountOf(ShowRewardType::Gold, IdleRewards::GetGathered()), one.bonuses * tier.gold);
        EXPECT_EQ(AmountOf(ShowRewardType::CardGear, IdleRewards::GetGathered()), one.packs)
            << "one in each pack";
    }
    // The card is bought after the time was gathered and still raises what Collect pays.
    // Collecting then sets the count back to 0.
    MonthlyCardSystem::BuyMonthlyCard(MonthlyCardType::MonthlyCardSenior);
    EXPECT_GT(AmountOf(ShowRewardType::Gold, IdleRewards::Collect().rewards), 96 * tier.gold);
    EXPECT_EQ(AFKCalcBonus::GetBonusCount(), 0);
}

TEST_F(LongRewards, TheQuickOfferStaysUntilItIsTakenOrTheChapterChanges) {
    // Changes the loaded table so that the last reward of the first tier is gold too. Its six
    // pieces then show in the sum: 36 bonuses are six hours of ten-minute steps, with one piece
    // for each hour.
    AFKGains& tier = const_cast<AFKGains&>(Rows<AFKGains>().front());
    tier.rdTypeList.back() = static_cast<int>(ShowRewardType::Gold);
    const std::vector<ShowRewardData> offer = IdleRewards::PrepareQuickOffer();
    EXPECT_EQ(AmountOf(ShowRewardType::Gold, offer), 36 * tier.gold + 6);
    EXPECT_EQ(IdleRewards::PrepareQuickOffer(), offer);
    // A new chapter drops the kept offer and makes one from the next tier. That row is unchanged,
    // so no six is added.
    ++Save().chapterProgress;
    EXPECT_EQ(AmountOf(ShowRewardType::Gold, IdleRewards::PrepareQuickOffer()),
              36 * Rows<AFKGains>()[1].gold);

    Save().gem = 9;
    EXPECT_FALSE(IdleRewards::TakeQuickForGems());
    // The price rises by 10 with each purchase, and exactly enough gems will do. After three
    // purchases the offer is refused however many gems there are.
    for (const int price : {10, 20, 30}) {
        Save().gem = price;
        EXPECT_EQ(IdleRewards::GetCurConsumeGem(), price);
        EXPECT_TRUE(IdleRewards::TakeQuickForGems());
    }
    Save().gem = 1000;
    EXPECT_FALSE(IdleRewards::TakeQuickForGems());
}

TEST_F(LongRewards, TheSevenDaysCountOnceAfterASecondStartAndOnlyOpenDaysPay) {
    // Boot has already done this once. If the second call added another listener, 99 kills would
    // count as 198 and mission 2 would be paid too early.
    SevenDays().InitSystem();
    const NoobSevenDayMissions& hundredKills = Rows<NoobSevenDayMissions>()[1];
    for (int kill = 0; kill < 99; ++kill)
        EventCenter::Broadcast(UIEvent::NoobSevenDays_KillMonster);
    ClaimEverything();
    EXPECT_FALSE(claims.contains("mission 2"));
    EXPECT_FALSE(HasBadge("NoobSevenDays_DayOne"));
    // The total is now 399, enough for the hundred of today and the three hundred of day two. Only
    // the open day may light its badge and pay.
    for (int kill = 0; kill < 300; ++kill)
        EventCenter::Broadcast(UIEvent::NoobSevenDays_KillMonster);
    EXPECT_TRUE(HasBadge("NoobSevenDays_DayOne"));
    EXPECT_FALSE(HasBadge("NoobSevenDays_DayTwo"));
    EXPECT_EQ(AmountOf(ShowRewardType::NoobSevenDaysVitality, SevenDays().Claim(hundredKills).rewards), 10);
    EXPECT_FALSE(SevenDays().Claim(Rows<NoobSevenDayMissions>()[6])) << "three hundred, but tomorrow's";
}

TEST_F(LongRewards, AMilestoneOpensItsChestAndIsDoubledOnce) {
    // Ten levels with three stars each give 30 stars.
    for (int level = 11001; level <= 11010; ++level)
        Save().missionStar[level] = 3;
    const CollectStars& withChest = Rows<CollectStars>()[3];
    const Receipt claimed = CollectStarSystem::ClaimMilestone(withChest);
    EXPECT_GT(claimed.rewards.size(), 2u) << "more than its gold and stamina";
    EXPECT_EQ(AmountOf(ShowRewardType::Chest, claimed.rewards), 0);
    // The second payment repeats the receipt. Opening the chest again could give other contents,
    // so the rewards are compared with those of the first claim.
    EXPECT_EQ(CollectStarSystem::DoubleMilestone(withChest, claimed).rewards, claimed.rewards);
    EXPECT_FALSE(CollectStarSystem::DoubleMilestone(withChest, claimed));

    RedDot_MenuChapterStar_Root::UpdateDifficultyRedDot(101);
    EXPECT_TRUE(HasBadge("ChapterStarDifficulty01_Root"));
    EXPECT_FALSE(HasBadge("ChapterStarDifficulty02_Root"));
}
