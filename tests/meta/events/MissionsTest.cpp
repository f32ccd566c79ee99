/*
 * Plays daily and weekly missions, sign-in, activity chests and the chain of single tasks over
 * many days, and checks what is paid, shown and remembered. The fixture moves the clock and then
 * has the daily timer and the sign-in cycle decide at once what is new. Its helpers report
 * progress, try every claim and return how many were paid, so a test can compare plain numbers.
 * Restart here turns the save into text and back and reloads the missions, while the singletons
 * live on.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/events/missions/ActivityChests.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/signin/SignInCalendar.h"
#include "meta/events/signin/SignInPopup.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "services/facade/SocialManager.h"
#include "tests/TestGame.h"
#include "tests/TestServices.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

using ActivityChests::Track;
using testing::ElementsAre;

namespace {

class Missions : public testing::Test {
protected:
    // The progress is set before the manager starts, so the first day's list is drawn for a player
    // who has missions open.
    Missions() {
        game.BeginPlaying();
        save.missionProgress = 11004;
        manager.Init();
        RedDotRoot::Instance().Init();
        CurrentScene().Create("DailyTimer").Add<DailyTimer>();
        DailyTimer::FindInstance()->DecideAll();
    }

    // The order is fixed: the clock moves, the timer decides on new days and weeks, and then the
    // sign-in cycle is matched. Negative days set the clock back.
    void PassDays(double days) {
        game.PassTime(days * TestGame::Day);
        DailyTimer::FindInstance()->DecideAll();
        SignInCalendar::MatchCycle();
    }
    void Restart() {
        // The singleton stays, so the references `save` and `manager` remain valid. A failed
        // ASSERT leaves only this method, and the test goes on.
        ASSERT_TRUE(PlayerData::Instance().Adopt(PlayerData::Instance().ToText()));
        manager.LoadMission();
    }
    /// Replaces the day's missions by these.
    void Have(const std::vector<int>& ids) {
        // Entries get an id and otherwise start from their defaults, so they have no progress and
        // no claims. LoadMission then builds the mission objects from them.
        save.dailyMission.dailyMissionStructs.clear();
        for (const int id : ids)
            save.dailyMission.dailyMissionStructs.push_back({.sheetId = id});
        manager.LoadMission();
    }
    static bool HasBadge(std::string_view key) {
        return RedDotSystem::Instance().FindNode(key)->redDotActive;
    }

    /// Does everything that missions ask for, and returns how many claims were paid.
    int FinishAndClaim(const DailyMissionManager::Missions& missions) {
        // Runs over the enum up to its last named value here. A type added after it would not be
        // reported and its mission would stay unfinished.
        for (int type = 0; type <= static_cast<int>(DailyMissionType::DailyShopConsume); ++type)
            DailyMissionManager::ReportProgress(static_cast<DailyMissionType>(type), 1'000'000);
        int paid = 0;
        // The second round pays only what was refused in the first, so no mission is counted
        // twice.
        for (int round = 0; round < 2; ++round) {  // one mission can only be claimed after all others
            for (const auto& mission : missions)
                paid += mission->SendReward().rewards.isDone;
        }
        return paid;
    }
    static int ClaimChests(Track track) {
        int paid = 0;
        for (int index = 0; index < ActivityChests::StepCount; ++index)
            paid += ActivityChests::Claim(track, index).isDone;
        return paid;
    }
    static int SignIn() {
        int paid = 0;
        // Tries one day more than the cycle has. Just the day that is due may pay, so the result
        // is 1, or 0 once it has been claimed.
        for (int day = 1; day <= 8; ++day)
            paid += SignInCalendar::Claim(day).isDone;
        return paid;
    }

    // The references below bind to singletons while the fixture is being built, after the game and
    // the services.
    TestGame game;
    TestServices services;
    PlayerDataStruct& save = PlayerData::Instance().data;
    DailyMissionManager& manager = DailyMissionManager::Instance();
};

}  // namespace

TEST_F(Missions, FiveWeeksPayEachRewardOnce) {
    PlayerData::Instance().AddReadFunc(Feature::DailyMissions);
    int today = 2, paidWeek = -1, visits = 0;  // `today` counts from a Monday
    // Starting on a Wednesday, the visits cross Mondays both one day at a time, as from 6 to 7,
    // and in longer gaps, as from 14 to 23.
    for (const int away : {0, 1, 1, 1, 1, 1, 1, 3, 1, 2, 9, 1, 1, 1, 1, 6, 1, 1, 1, 1, 1}) {
        SCOPED_TRACE(today += away);
        PassDays(away);
        ASSERT_EQ(manager.dmList.size(), 9u);
        EXPECT_TRUE(HasBadge("DailyMission_SignIn_Root"));
        // The sign-in day follows visits and not the calendar: after three days away it moves on
        // by one. After day 7 it begins again at 1.
        EXPECT_EQ(SignInCalendar::SignInDay(), visits++ % 7 + 1);
        // Stores this visit's week and compares it with the one before. The start value of -1
        // makes the first visit a new week.
        const bool isNewWeek = std::exchange(paidWeek, today / 7) != today / 7;

        EXPECT_EQ(FinishAndClaim(manager.dmList), 8) << "all but that of the pass";
        EXPECT_TRUE(HasBadge("DailyMission_Daily_Root")) << "its chests";
        EXPECT_EQ(HasBadge("DailyMission_Weekly_Root"), isNewWeek);
        EXPECT_EQ(FinishAndClaim(manager.weeklyList), isNewWeek ? std::ssize(manager.weeklyList) : 0);
        EXPECT_EQ(ClaimChests(Track::DailyMission), 5);
        EXPECT_EQ(ClaimChests(Track::WeeklyMission), isNewWeek ? 5 : 0);
        // A sign-in chest falls due on every second visit, before that day's sign-in is claimed.
        EXPECT_EQ(ClaimChests(Track::SignIn), visits % 2 == 0);
        EXPECT_EQ(SignIn(), 1);
        EXPECT_EQ(SignInPopup::IsGetAllReward(), visits % 7 == 0);
        EXPECT_FALSE(HasBadge("Menu_DailyMission_Root"));

        // From now on the Discord mission is no longer drawn, yet later days must still hold nine
        // missions.
        save.gotoDiscord = true;
        // Eight days are more than a week, so both the day and the week differ in each direction.
        // Neither the way back nor the return may pay anything again.
        for (const double turn : {-8.0, 8.0}) {
            PassDays(turn);
            Restart();
            EXPECT_EQ(FinishAndClaim(manager.dmList) + FinishAndClaim(manager.weeklyList) + SignIn() +
                          ClaimChests(Track::DailyMission) + ClaimChests(Track::WeeklyMission) +
                          ClaimChests(Track::SignIn),
                      0);
            EXPECT_FALSE(HasBadge("Menu_DailyMission_Root"));
        }
    }
}

TEST_F(Missions, ADayHoldsOnlyWhatThePlayerCanDo) {
    EXPECT_EQ(manager.dmList[0]->Type(), DailyMissionType::JoinDiscord);
    EXPECT_EQ(manager.dmList[1]->Type(), DailyMissionType::BindingGoogle);
    save.gotoDiscord = save.bindingGoogleMission = true;
    // With heroes at their highest level, a mission to upgrade one could not be done and must not
    // be drawn.
    for (auto& [type, hero] : save.roleDatas)
        hero.Lv = DataManager::Instance().GameLimit().role_maxLv;
    std::set<DailyMissionType> seen;
    // The list is drawn anew a hundred times, so that an unwanted type would very probably turn
    // up.
    for (int day = 0; day < 100; ++day) {
        manager.DynamicUpdateMission();
        for (const auto& mission : manager.dmList)
            seen.insert(mission->Type());
    }
    for (const auto type : {DailyMissionType::JoinDiscord, DailyMissionType::BindingGoogle,
                            DailyMissionType::LevelPassChallenge, DailyMissionType::LevelPassDungeon,
                            DailyMissionType::QuickAFKBonus, DailyMissionType::UpgradeRole,
                            DailyMissionType::UpgradeTrapCharacter})
        EXPECT_FALSE(seen.contains(type)) << static_cast<int>(type);
    // These must appear, which shows that the lists were not simply empty.
    for (const auto type : {DailyMissionType::DoneAllMission, DailyMissionType::UpgradeCardLevel})
        EXPECT_TRUE(seen.contains(type)) << static_cast<int>(type);
}

TEST_F(Missions, AChangedMissionCountsOnceAndWithoutAnotherItStays) {
    Have({16006, 16027, 16028, 16029, 16030, 99999});
    ASSERT_EQ(manager.dmList.size(), 5u) << "a short list stays, without the row that is gone";
    // A change that finds no other mission is refused and not used up, so it can still be tried
    // later.
    EXPECT_FALSE(manager.dmList[1]->Change()) << "its group has no other";
    EXPECT_TRUE(manager.dmList[1]->CanChange());

    // The change happens within the same object, so this reference goes on to show the new
    // mission.
    DailyMission& changed = *manager.dmList[0];
    ASSERT_TRUE(changed.Change());
    EXPECT_NE(changed.Type(), DailyMissionType::KillUnit);
    EXPECT_FALSE(changed.CanChange());
    DailyMissionManager::ReportProgress(changed.Type(), 1);
    // One report must count as 1 and not 2, so the mission listens once after the change. A
    // mission for finishing all others doesn't grow by a report.
    EXPECT_EQ(changed.CurCount(), changed.Type() == DailyMissionType::DoneAllMission ? 0 : 1);
}

TEST_F(Missions, ThreeCompletionsShowThreeBannersInOrderWhileTimeStands) {
    GUIManager::Instance().Init();
    Have({16006, 16029});
    // Game time stands for as long as this object lives, so the banners have to run on time that
    // goes on during a pause.
    const PauseHold pause = GameManager::Instance().HoldPause();
    DailyMissionManager::ReportProgress(DailyMissionType::KillUnit, 5000);
    save.missionTaskId = 13002;
    // The star is written straight into the save, so the task has to be checked by hand. Its
    // banner joins the queue behind those of the missions.
    save.missionStar[11001] = 1;
    MissionTaskSystem::CheckMissionProgress();

    std::vector<std::string> shown;
    // Looks every half second for twelve seconds and notes a text only when it changes. A banner
    // therefore appears once however long it stays, and the last one has time to close.
    for (int look = 0; look < 24; ++look) {
        game.RunSeconds(0.5f);
        const std::string text =
            GUIManager::Instance().GetUI(UIName::DailyMissionTips)->Get<Text>("banner/descTxt").GetText();
        if (shown.empty() || shown.back() != text) shown.push_back(text);
    }
    EXPECT_THAT(shown, ElementsAre("Beat 3000 enemies", "Beat 300 enemies", "Beat 800 enemies", "Clear 1-1"));
    EXPECT_FALSE(UIManager::Instance().IsOpen(UIName::DailyMissionTips));
}

TEST_F(Missions, ABannerGivesWayToARewardAndComesAgain) {
    GUIManager& pages = GUIManager::Instance();
    pages.Init();
    Have({16006});
    DailyMissionManager::ReportProgress(DailyMissionType::KillUnit, 5000);
    game.RunSeconds(0.5f);
    const Object& banner = *pages.GetUI(UIName::DailyMissionTips)->FindBelow("banner");
    EXPECT_GT(banner.LocalScale().x, 0.9f);
    pages.ShowUI(UIName::PurchaseResultPopup);
    // For five seconds the banner must stay hidden behind the reward page, at every look and not
    // just at the first.
    for (int look = 0; look < 10; ++look) {
        game.RunSeconds(0.5f);
        EXPECT_EQ(banner.LocalScale().x, 0.0f);
    }
    pages.CloseUI(UIName::PurchaseResultPopup);
    // The banner comes back at full size, so the interruption has postponed it and not used it up.
    game.RunSeconds(1.5f);
    EXPECT_EQ(banner.LocalScale().x, 1.0f);
}

TEST_F(Missions, AVideoDoublesAllButThePoints) {
    Have({16022});
    const std::int64_t gold = save.gold;
    DailyMission::SendAgain(manager.dmList[0]->SendReward().rewards);
    // The claim pays 300 gold and the repeat another 300. The 20 points are counted once.
    EXPECT_EQ(save.gold - gold, 600);
    EXPECT_EQ(save.dailyMission.dailyScore, 20);

    // Nothing has been claimed yet, so there is nothing to repeat. After signing in, the repeat
    // works a single time.
    EXPECT_FALSE(SignInCalendar::ClaimAgain(1));
    SignIn();
    EXPECT_TRUE(SignInCalendar::ClaimAgain(1));
    EXPECT_FALSE(SignInCalendar::ClaimAgain(1));
    for (int day = 2; day <= 7; ++day) {
        PassDays(1);
        SignIn();
    }
    // A new cycle has begun, but the repeat for day 7 is still open and is paid once.
    PassDays(1);
    EXPECT_TRUE(SignInCalendar::ClaimAgain(7)) << "midnight has passed during the video";
    EXPECT_FALSE(SignInCalendar::ClaimAgain(7));
}

TEST_F(Missions, ChestsFollowTheirTableAndTheirCounts) {
    using Rewards = std::vector<ShowRewardData>;
    // The three texts hold types, ids and amounts, matched by group and position. An empty group
    // and one that can't be read are dropped whole, so four groups give two steps without gaps.
    EXPECT_THAT(ActivityChests::ParseRewards("{0, 1}{}{x}{20}", "{0,0}{}{0}{1}", "{5, 6}{}{1}{7}"),
                ElementsAre(Rewards{{ShowRewardType::Gold, 0, 5}, {ShowRewardType::Gem, 0, 6}},
                            Rewards{{ShowRewardType::CardGear, 1, 7}}));

    // A chest comes every two days and there are five in a cycle, so 36 days are three cycles of
    // ten and 6 more. That gives a share of 6 / 10, with the third step at 30 + 6. Chests up to 34
    // are taken, which leaves this one ready.
    save.signInData.totalSignInCount = 36;
    save.signInData.accumulateSignInRewardNum = 34;
    const ActivityChests::Bar bar = ActivityChests::GetBar(Track::SignIn);
    EXPECT_FLOAT_EQ(bar.share, 0.6f);
    EXPECT_EQ(bar.steps[2].threshold, 36);
    EXPECT_EQ(bar.steps[2].state, ActivityChests::StepGraphicType::PreOpen);
    EXPECT_EQ(bar.steps[2].rewards[0].rdValue, 39) << "30 gems after three cycles";

    save.dailyMission.dailyVideoCount = 9;
    EXPECT_FALSE(ActivityChests::ClaimVideoChest());
    save.dailyMission.dailyVideoCount = 12;
    EXPECT_TRUE(DailyMissionManager::Instance().CheckRedDot());
    EXPECT_TRUE(ActivityChests::ClaimVideoChest());
    // The claim sets the count to 0, and videos beyond the needed number are not carried over.
    EXPECT_EQ(ActivityChests::GetVideoCount(), 0);
}

TEST_F(Missions, ATaskIsDoneByWhatIsGainedOrByTheTotal) {
    MissionTaskSystem& tasks = MissionTaskSystem::Instance();
    int& level = save.trapLv[save.cardCollection.front()];
    struct Case {
        int before, shown, toGain;
    };
    // The task is done by five new levels or by twelve in all. From 4, five more make 9 and
    // suffice. From 10, the earlier tasks' 7 levels are taken off, so 3 are shown and two more
    // reach 12.
    for (const Case& one : {Case{4, 0, 5}, Case{10, 3, 2}}) {  // 5 of the 12 levels belong to this task
        save.missionTaskId = 13019;
        // Clears the remembered starting point, so that UpdateCurrentMission takes the level just
        // set as the new one.
        save.missionTaskData = {};
        level = one.before + 1;
        EXPECT_EQ(tasks.UpdateCurrentMission()->ShownProgress(), one.shown);
        // Stops one level short of the goal, where the claim must still be refused. The next level
        // completes it.
        level += one.toGain - 1;
        EXPECT_FALSE(tasks.Claim());
        ++level;
        tasks.CheckMissionProgress();
        // Takes the tip away as a banner would. The second check finds the task still done but
        // must not announce it again.
        EXPECT_TRUE(std::exchange(tasks.missionTip, std::nullopt));
        tasks.CheckMissionProgress();
        EXPECT_FALSE(tasks.missionTip) << "once";
        EXPECT_TRUE(tasks.Claim());
        EXPECT_EQ(save.missionTaskId, 13020);
    }
    // An id without a row in the table gives no task, and the claim is refused.
    save.missionTaskId = 99999;
    EXPECT_FALSE(tasks.Claim());
}
