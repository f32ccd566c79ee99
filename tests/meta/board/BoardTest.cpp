#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "core/remote/RemoteSettings.h"
#include "core/remote/RemoteSettingsData.h"
#include "core/remote/SeasonTime.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "engine/base/Random.h"
#include "meta/board/BoardClock.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/board/rules/BoardHero.h"
#include "meta/board/rules/BoardMissions.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/board/rules/BoardShop.h"
#include "meta/board/rules/BoardTurn.h"
#include "meta/board/rules/DiceBattle.h"
#include "meta/board/rules/ScoreSteps.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestPlayer.h"
#include "tests/TestServices.h"

using namespace std::chrono_literals;

namespace {

class Board : public testing::Test {
protected:
    Board() {
        GameRandom().Seed(7);
        turn.Init();
        turn.onStepEnd.Listen(listener, [this] { visited.push_back(turn.Cell()); });
        turn.onRewards.Listen(listener, [this](const Receipt& receipt) { got = receipt.rewards; });
    }
    ~Board() override { ForgetRemoteConfig(); }

    void StandOn(int cell) {
        GetMonopolyPlayerData().cellIdx = cell;
        turn.PlaceToken(cell);
    }
    void PassUntil(TurnPhase phase) {
        for (int tick = 0; tick < 1000 && turn.Phase() != phase; ++tick)
            turn.Pass(0.1f);
        ASSERT_EQ(turn.Phase(), phase);
    }
    std::vector<int> Walk(int steps) {
        visited.clear();
        turn.MoveSteps(steps);
        PassUntil(TurnPhase::Idle);
        return visited;
    }
    static void SetSeason(std::string start, std::string end, std::optional<LocalTime> answeredAt = {}) {
        RemoteSettingsData settings;
        settings.monopoly = {std::move(start), std::move(end)};
        AcceptRemoteConfig(settings, answeredAt);
    }

    TestPlayer player;
    TestServices services;
    Object& listener = CurrentScene().Create("listener");
    BoardTurn turn;
    std::vector<int> visited;
    std::vector<ShowRewardData> got;
};

TEST(SeasonTime, IsADateWithOrWithoutHourAndMinute) {
    const LocalTime day = std::chrono::local_days(2024y / 3 / 5);
    EXPECT_EQ(GetSeasonTimeData("2024-03-05"), day);
    EXPECT_EQ(GetSeasonTimeData("2024-3-5-10"), day + 10h);
    EXPECT_EQ(GetSeasonTimeData("2024-03-05-10-30-x"), day + 10h + 30min);
    for (const char* text :
         {"", "2024-03", "2024-13-01", "2024-04-31", "2024-03-05-24", "2024-03-05-", "2024-3x-5"})
        EXPECT_FALSE(GetSeasonTimeData(text)) << text;
}

TEST_F(Board, OnlyTheEndOfANamedSeasonTakesTheDice) {
    AcceptRemoteConfig({});
    BoardSeason::DropDiceAfterEnd();
    EXPECT_FALSE(BoardSeason::FindTimes());
    EXPECT_EQ(GetMonopolyPlayerData().diceCount, 1);

    SetSeason("2025-06-01", "2025-06-18-10");
    BoardSeason::DropDiceAfterEnd();
    EXPECT_TRUE(BoardSeason::FindTimes()) << "its last moment";
    EXPECT_FALSE(BoardSeason::IsOpen()) << "not for a new player";
    EXPECT_EQ(GetMonopolyPlayerData().diceCount, 1);

    player.scene.PassTime(1000.0);
    EXPECT_EQ(BoardClock::TimeText(BoardClockKind::Season), "TimeOut");
    const LocalTime end = std::chrono::local_days(2025y / 6 / 18) + 10h;
    for (const auto& [answeredAt, received, kept, reason] :
         {std::tuple{std::optional<LocalTime>(), 0ms, 1, "the settings are of an earlier run"},
          {std::optional(end - 1s), 0ms, 1, "the next season may have begun since then"},
          {std::optional(end + 1s), end.time_since_epoch() + 1ms, 1, "a payment has just come"},
          {std::optional(end + 1s), end.time_since_epoch() - 1ms, 0, "no other season runs"}}) {
        SetSeason("2025-06-01", "2025-06-18-10", answeredAt);
        GetMonopolyPlayerData().diceTime = received.count();
        BoardSeason::DropDiceAfterEnd();
        EXPECT_EQ(GetMonopolyPlayerData().diceCount, kept) << reason;
    }
}

TEST_F(Board, TheClocksCountTheSeasonAndItsWeeks) {
    SetSeason("2025-06-15", "2025-06-28-13");
    EXPECT_EQ(BoardClock::TimeText(BoardClockKind::Season), "10 d 03 h left");
    EXPECT_EQ(BoardClock::TimeText(BoardClockKind::Week), "Week 1, 03 d 03 h left");
    EXPECT_EQ(BoardClock::TimeText(BoardClockKind::Shop), "03 d 03 h left this week");
    SetSeason("2025-06-15", "2025-06-25-15");
    EXPECT_EQ(BoardClock::TimeText(BoardClockKind::Shop), "05:00:00 left this week");
    EXPECT_EQ(BoardClock::TimeText(BoardClockKind::Week), "05:00:00 left this week");
    SetSeason("2025-06-18", "2025-07-02-08");
    EXPECT_EQ(BoardClock::TimeText(BoardClockKind::Week), "Week 1, 06 d 22 h left") << "on its first day";
}

TEST_F(Board, PassingTheFlagGivesAPieceAndNewPrizesAndTheMoveGoesOn) {
    StandOn(38);
    const auto drawnBefore = GetMonopolyPlayerData().cellId_randomIdx;
    turn.MoveSteps(4);
    PassUntil(TurnPhase::Refreshing);
    EXPECT_EQ(GetMonopolyData().roleClipNum, 1);
    EXPECT_NE(GetMonopolyPlayerData().cellId_randomIdx, drawnBefore);
    turn.Roll();  // must do nothing, because the turn isn't over
    PassUntil(TurnPhase::Idle);
    EXPECT_EQ(visited, (std::vector{39, 0, 1, 2}));
    EXPECT_EQ(GetMonopolyPlayerData().cellIdx, 2);
    ASSERT_EQ(got.size(), 1U);
    EXPECT_TRUE(got[0].IsSame(*turn.cells.FindReward(2)));

    StandOn(38);
    EXPECT_EQ(Walk(2), (std::vector{39, 0}));
    EXPECT_EQ(GetMonopolyData().roleClipNum, 2) << "stopping on it counts once";
}

TEST_F(Board, OnlyWhoStopsOnTheSignOrTheSlideTakesItsBranch) {
    StandOn(4);
    EXPECT_EQ(Walk(3), (std::vector{5, 6, 12}));
    StandOn(4);
    Walk(1);
    BoardTurn restarted;
    restarted.Init();
    EXPECT_TRUE(restarted.IsSignTurned());
    EXPECT_EQ(Walk(2), (std::vector{7, 8}));
    StandOn(18);
    EXPECT_EQ(Walk(2), (std::vector{19, 20}));

    StandOn(18);
    Walk(1);
    EXPECT_EQ(GetMonopolyPlayerData().cellIdx, 30);
    int passed = 0;
    for (const int id : {27, 28, 29, 30})
        passed += turn.cells.FindReward(id)->rdValue;
    for (const ShowRewardData& reward : got)
        passed -= reward.rdValue;
    EXPECT_EQ(passed, 0);
}

TEST_F(Board, AKillInMidMoveLeavesTheTokenOnItsSavedCellAndThePrizesAsDrawn) {
    StandOn(38);
    turn.MoveSteps(4);
    PassUntil(TurnPhase::Refreshing);
    player.Restart();
    BoardTurn again;
    again.Init();
    EXPECT_EQ(again.Cell(), 38);
    for (int id = 0; id < BoardCells::Count; ++id) {
        if (BoardCells::Get(id).cellType != CellType::Item) continue;
        EXPECT_EQ(*again.cells.FindReward(id), *turn.cells.FindReward(id)) << id;
    }
    again.Roll();
    EXPECT_EQ(again.Phase(), TurnPhase::Rolling);
}

TEST_F(Board, TheStartAfterAKillFinishesTheTurnOnce) {
    struct Case {
        int from, steps;
        TurnPhase killedIn;
        int end, pieces;
    };
    for (const Case& one :
         {Case{38, 4, TurnPhase::Refreshing, 2, 1}, Case{38, 2, TurnPhase::Checking, 0, 1},
          Case{38, 2, TurnPhase::Refreshing, 0, 1}, Case{18, 1, TurnPhase::Sliding, 30, 0}}) {
        GetMonopolyData().roleClipNum = 0;
        GetMonopolyPlayerData().cellIdx = one.from;
        BoardTurn killed;
        killed.Init();
        killed.MoveSteps(one.steps);
        while (killed.Phase() != one.killedIn)
            killed.Pass(1.0f);
        player.Restart();
        BoardTurn::FinishInterrupted();
        EXPECT_EQ(GetMonopolyPlayerData().cellIdx, one.end);
        if (one.pieces > 0) {
            EXPECT_EQ(GetMonopolyData().roleClipNum, one.pieces);
        }
        const std::string finished = player->ToText();
        BoardTurn::FinishInterrupted();
        EXPECT_EQ(player->ToText(), finished);
    }
}

TEST_F(Board, ATurnThatIsHurriedEndsAsAWatchedOneWould) {
    GetMonopolyPlayerData().controlDiceCount = 1;
    StandOn(16);
    turn.RollControlled(3);
    turn.Finish();
    EXPECT_TRUE(turn.IsIdle());
    EXPECT_EQ(GetMonopolyPlayerData().cellIdx, 30);
    EXPECT_EQ(GetMonopolyPlayerData().controlDiceCount, 0);
    EXPECT_FALSE(GetMonopolyData().isGuideOver);

    for (int visit = 0; visit < 20; ++visit) {
        StandOn(36);
        turn.MoveSteps(1);
        turn.Finish();
    }
    EXPECT_GT(GetMonopolyPlayerData().controlDiceCount, 0) << "the cage is thrown for unseen";
}

TEST_F(Board, AGroupShowsOneRowAndACellWithoutAPrizeIsPassedOver) {
    std::set<int> drawn;
    for (const int id : DataManager::Instance().GetRowDataList<MonopolyCellReward>().front().cellid)
        drawn.insert(*GetMonopolyPlayerData().cellId_randomIdx.Find(id));
    EXPECT_EQ(drawn.size(), 1U);

    GetMonopolyPlayerData().cellId_randomIdx[1] = 99;
    GetMonopolyPlayerData().cellIdx = 400;
    ExpectedErrors::Expect("no reward for cell 1");
    turn.cells = {};
    turn.Init();
    EXPECT_EQ(Walk(1), std::vector{1});
    EXPECT_TRUE(got.empty());
}

TEST_F(Board, TwoAlikeEndTheBattleAndAreSavedAtOnce) {
    int wins = 0;
    for (int visit = 0; visit < 300; ++visit) {
        DiceBattle battle;
        while (!battle.IsOver())
            battle.Throw();
        EXPECT_EQ(battle.prize.isDone, battle.diceOne == battle.diceTwo);
        wins += battle.prize ? 1 : 0;
    }
    EXPECT_NEAR(wins, 121, 25);
    player.Restart();
    EXPECT_EQ(GetMonopolyPlayerData().controlDiceCount, wins);
}

TEST_F(Board, OneTapClaimsEveryStepThatIsReached) {
    const std::vector<ScoreStepReward> steps{{10, {ShowRewardType::Gem, 0, 5}},
                                             {20, {ShowRewardType::MonopolyRoleClip, 0, 3}},
                                             {30, {ShowRewardType::Gem, 0, 7}},
                                             {50, {ShowRewardType::Gem, 0, 100}}};
    GetMonopolyPlayerData().score = 5;
    EXPECT_FLOAT_EQ(ScoreSteps::FilledLength(steps, 100.0f, 20.0f), 50.0f);
    GetMonopolyPlayerData().score = 30;
    EXPECT_FLOAT_EQ(ScoreSteps::FilledLength(steps, 100.0f, 20.0f), 290.0f);

    EXPECT_EQ(ScoreSteps::SendAllAcceptAbleRewards(steps).receipt.rewards,
              (std::vector<ShowRewardData>{{ShowRewardType::Gem, 0, 12}}));
    EXPECT_TRUE(ScoreSteps::SendAllAcceptAbleRewards(steps).receipt.rewards.empty());
    EXPECT_EQ(GetMonopolyData().roleClipNum, 3);
    EXPECT_EQ(services.events.Texts("Game_Monopoly").front(), "Hat30");
}

TEST_F(Board, AMissionIsMetAtItsTargetAndPaysOnceADay) {
    using enum MomopolyMissionDefine;
    const auto report = MonopolyMissionMono::CheckMomopolyMissionAccomplish;
    GetMonopolyData().notAccomplishedMissions = {1, 2, 3, 4, 5, 6};
    PlayerDataStruct& save = player->data;
    player->dayPlayTimeData.dayPlayTime = 1800.0f;
    save.missionModeClearTimeDaily = 2;
    save.dayKillCount = 499;
    EXPECT_TRUE(std::ranges::none_of(std::array{Mission2, Mission3, Mission4, Mission5, Mission6}, report));
    player->dayPlayTimeData.dayPlayTime = 1800.5f;
    save.missionModeClearTimeDaily = 3;
    save.dayKillCount = 500;
    save.afkData.videoQBC = save.dungeonClearCount = 1;
    EXPECT_TRUE(std::ranges::all_of(std::array{Mission2, Mission3, Mission4, Mission5, Mission6}, report));
    EXPECT_THROW(report(None), std::invalid_argument);

    EXPECT_FALSE(BoardMissions::Claim(1));
    EXPECT_TRUE(BoardMissions::Claim(5));
    EXPECT_FALSE(report(Mission5));
    EXPECT_FALSE(BoardMissions::Claim(5));
    EXPECT_EQ(GetMonopolyPlayerData().diceCount,
              1 + DataManager::Instance().GetData<MonopolyEventMission>(5)->rewardNum);
}

TEST_F(Board, EverySettingOfTheSliderCostsAHundredADie) {
    for (int most = 1; most <= 10; ++most) {
        for (int count = 1; count <= most; ++count) {
            GetMonopolyData().diceBuyCount = 10 - most;
            GetMonopolyPlayerData().diceCount = 0;
            player->data.gem = 2000;
            EXPECT_TRUE(BoardShop::BuyDice(BoardShop::DiceAt(BoardShop::ShareOfDice(count, most), most)));
            EXPECT_EQ(player->data.gem, 2000 - 100 * count) << count << " of " << most;
            EXPECT_EQ(GetMonopolyPlayerData().diceCount, count);
        }
    }
    EXPECT_FALSE(BoardShop::BuyDice(1)) << "ten a day";
}

TEST_F(Board, TheShopGivesTheSameTwiceButTheVideosControlDieOnce) {
    EXPECT_EQ(BoardShop::TakeVideoRewards().rewards.size(), 3U);
    EXPECT_EQ(BoardShop::TakeVideoRewards().rewards.size(), 2U);
    EXPECT_FALSE(BoardShop::TakeVideoRewards());

    const PaidOrder order = BoardPackOrder::FindByProduct("monopoly_pay5").value();
    GetMonopolyData().roleClipNum = 25;
    BoardPackOrder::Grant(order);
    EXPECT_FALSE(BoardHero::IsOwned());
    BoardPackOrder::Grant(order);
    EXPECT_EQ(GetMonopolyData().roleClipNum, 45);
    EXPECT_TRUE(BoardHero::IsOwned());
    EXPECT_EQ(BoardShop::PacksLeft(*DataManager::Instance().GetData<MonopolyShop>(order.row)), 0);
}

}  // namespace
