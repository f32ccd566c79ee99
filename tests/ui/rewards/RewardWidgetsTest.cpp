/*
 * Tests what shows rewards: the panel with its cells, the flights towards the counters, and the
 * page that reveals the contents of chests. The first tests create a panel or cell from its
 * template and read back its nodes. The later ones open the whole page, let simulated time pass
 * and tap through it. They also pin down the bookkeeping around it, such as counting opened chests
 * without granting the rewards a second time.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "engine/scene/Template.h"
#include "engine/ui/Newcomers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "ui/UIEvent.h"
#include "ui/common/AboveTopCanvasManager.h"
#include "ui/pages/GUIManager.h"

using testing::ElementsAre;

namespace {

using Rewards = std::vector<ShowRewardData>;

// The fixture brings the reward types into scope, and because each test body is a class derived
// from it, the tests can write plain `Gold` or `Card`.
class RewardWidgets : public testing::Test {
protected:
    using enum ShowRewardType;

    RewardWidgets() {
        game.BeginPlaying();
        GUIManager::Instance().Init();
    }
    // Goes by the panel's own Count, since inactive cells from an earlier filling may still be
    // among its children.
    static std::vector<std::string> CountsOn(const RewardInfoContainer& panel) {
        std::vector<std::string> counts;
        for (std::size_t i = 0; i < panel.Count(); ++i)
            counts.push_back(panel.CellAt(i).GetObject().Get<Text>("amount").GetText());
        return counts;
    }
    EquipmentChestOpenPanel& Reveal(ChestReveal reveal) {
        EquipmentChestOpenPanel::Open(std::move(reveal));
        game.RunFrames(3);
        return *GUIManager::Instance().FindUI<EquipmentChestOpenPanel>();
    }

    TestGame game;
};

// Keeps the amount of the last event only, without adding up.
struct DiceCounter {
    void Hear(const ShowRewardData& reward) { dice = reward.rdValue; }
    int dice = 0;
};

}  // namespace

TEST_F(RewardWidgets, ThePanelSumsWhatHasNoKeyAndReusesItsCells) {
    auto& panel = *InstantiateAs<RewardInfoContainer>("RewardPanel");
    // Cards carry a key and stay apart even when it is the same one, so 5001 appears twice.
    panel.AddDisplayItem(Rewards{{Card, 5001, 1}, {Card, 5001, 2}, {Card, 5002, 3}});
    EXPECT_THAT(CountsOn(panel), ElementsAre("x1", "x2", "x3"));
    panel.AddDisplayItem(
        Rewards{{Gold, -1, 9000}, {Gem, 0, 10001}, {None, 0, 1}, {Gold, 0, 1000}, {Role, 1002, 0}});
    // The two lots of gold add up to 9000 + 1000 although their keys are -1 and 0. 10000 is
    // written in full and 10001 as 10.0k; None gets no cell, and a role with count 0 shows no
    // number.
    EXPECT_THAT(CountsOn(panel), ElementsAre("x10000", "x10.0k", ""));
    EXPECT_EQ(panel.GetObject().ChildCount(), 3u);

    ShowRewardData card{RandomCard, 0, 2}, blueprints{RandomEquipmentBluePrint, 0, 1};
    // Sending a random reward draws what it contains and notes it in otherReward, which the panel
    // can then show in place of the generic picture.
    card.SendReward();
    blueprints.SendReward();
    panel.isShowRandomDetails = true;
    panel.AddDisplayItem(Rewards{card, blueprints});
    EXPECT_TRUE(panel.CellAt(0).GetObject().GetChild("figure").IsActive()) << "the trap, not the card's back";
    EXPECT_EQ(panel.CellAt(1).Reward(), blueprints.otherReward.at(0));
}

// SetShowNode leaves one cell that stands for a kind of reward, and ChestModeAdd puts a chest
// beside it; the 3 is not displayed. Hiding the descriptions makes cells ignore touches, which has
// to be undone when they are filled again.
TEST_F(RewardWidgets, ThePanelShowsAKindOrAChestWithoutACountAndMayLetTapsThrough) {
    auto& panel = *InstantiateAs<RewardInfoContainer>("RewardPanel");
    panel.AddDisplayItem(Rewards{{Gold, 0, 1}, {Gem, 0, 1}});
    panel.SetShowNode(Power);
    panel.ChestModeAdd("Goldenchest", 3);
    EXPECT_THAT(CountsOn(panel), ElementsAre("", ""));
    EXPECT_EQ(panel.CellAt(0).Reward().rewardType, Power);
    panel.IsHideDesc(true);
    const auto& last = panel.GetObject().Child(1).Get<WidgetGroup>();
    EXPECT_FALSE(last.takesTouch);
    panel.AddDisplayItem(Rewards{{Gold, 0, 1}, {Gem, 0, 1}});
    EXPECT_TRUE(last.takesTouch) << "for its next reward";
}

TEST_F(RewardWidgets, ACellReadsInFullForgetsItsMarksAndNamesWhatItDoesNotKnow) {
    auto& cell = *InstantiateAs<RewardShowItem>("RewardCell");
    const Object& nodes = cell.GetObject();
    cell.Init({Role, 1002, 1});
    // The cell is used again below, so Init must clear the veil that this state has put over it.
    cell.SetState(ShowRewardItemState::Done);
    EXPECT_TRUE(nodes.GetChild("veil/mark").IsActive());
    EXPECT_FALSE(nodes.GetChild("veil/mask_reward").IsActive());
    cell.Init({Gold, 0, 20000});
    EXPECT_EQ(nodes.Get<Text>("amount").GetText(), "20000");
    EXPECT_FALSE(nodes.GetChild("veil").IsActive());

    ExpectedErrors::Expect("type 2, key 77 in ");
    ExpectedErrors::Expect("type 99, key 0 in ");
    // One reward has a known type with an unknown key, the other an unknown type. Both are logged,
    // and the cell must still show an icon.
    for (const ShowRewardData& unknown : Rewards{{Card, 77, 1}, {static_cast<ShowRewardType>(99), 0, 1}}) {
        cell.Init(unknown);
        EXPECT_TRUE(nodes.Get<Image>("icon").IsActive());
    }
}

TEST_F(RewardWidgets, FlightsAreFewHoweverMuchWasWon) {
    FlyContainer& flights = AboveTopCanvasManager::Instance().Flights();
    DiceCounter board;
    EventCenter::AddListener(UIEvent::MonopolyShop_GainDiceShowClose, &board, &DiceCounter::Hear);
    flights.FlyRewards({{Gold, -1, 3},
                        {Gold, 0, 2},
                        {Gem, 0, 5000},
                        {Card, 5001, 1},
                        {MonopolyDice, 0, 40},
                        {Power, 0, 9},
                        {TalentSP, 0, 9},
                        {AccountExp, 0, 9}});
    // `board` is a local variable, so it has to be taken off the list before the test ends.
    EventCenter::RemoveListener(UIEvent::MonopolyShop_GainDiceShowClose, &board, &DiceCounter::Hear);
    std::vector<int> pieces;
    for (const ParticleSystem* flight : flights.GetObject().FindAllInChildren<ParticleSystem>())
        pieces.push_back(flight->bursts.at(0).cycles);
    // One flight per kind: the two lots of gold make 5 pieces, 5000 gems are cut to the maximum,
    // and the last three kinds have 9 each. The card and the dice get no particles; the dice are
    // announced by the event instead, also with the maximum as their number.
    EXPECT_THAT(pieces, ElementsAre(5, flights.MAXPARTICLENUM, 9, 9, 9));
    EXPECT_EQ(board.dice, flights.MAXPARTICLENUM);
    EXPECT_EQ(flights.NowFlySoundNum, 4);
    game.RunSeconds(2.0f);
    EXPECT_EQ(flights.NowFlySoundNum, 0);
}

// Two lots of gold merge into a single reward of 520, so after its reveal the next tap closes the
// page without a grid. The player's gold stays as it was because the page only displays, while the
// three chests do count for the achievement.
TEST_F(RewardWidgets, OneRewardIsRevealedWithoutAGridAndNothingIsGranted) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const auto gold = data.gold;
    AchievementSystem::isUnlock = true;
    int closed = 0;
    auto& page = Reveal(
        {.rewards = {{Gold, -1, 500}, {Gold, 0, 20}}, .chestOpenNum = 3, .closeCallBack = [&] { ++closed; }});
    page.OpenChest();
    game.RunSeconds(4.0f);
    EXPECT_TRUE(page.IsActive()) << "a tap during the reveal counts for nothing";
    EXPECT_THAT(CountsOn(*page.GetObject().FindBelow("rewardNodeFly")->Find<RewardInfoContainer>()),
                ElementsAre("x520"));
    page.OpenChest();
    EXPECT_FALSE(page.IsActive());
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(data.gold, gold);
    EXPECT_EQ(data.achievementData.chestOpenCount, 3);
}

// The second opening arrives before the first has loaded, and their rewards have to be joined. The
// count of 11 is the 10 given here plus 1 for the reveal that names no number.
TEST_F(RewardWidgets, ChestsThatTwoFingersOpenTogetherAreBothShown) {
    AchievementSystem::isUnlock = true;
    EquipmentChestOpenPanel::Open({.rewards = {{Card, 5001, 1}}});
    auto& page = Reveal({.rewards = {{Card, 5002, 2}, {Gold, -1, 30}}, .chestOpenNum = 10});
    page.SkipBtnClick();
    EXPECT_THAT(CountsOn(*page.GetObject().FindBelow("node_result_content")->Find<RewardInfoContainer>()),
                testing::UnorderedElementsAre("x1", "x2", "x30"));
    EXPECT_EQ(PlayerData::Instance().data.achievementData.chestOpenCount, 11);
}

TEST_F(RewardWidgets, OpeningMoreEndsTheGridThatWasFillingAndBuysOnce) {
    int bought = 0;
    ChestReveal reveal{.rewards = {{CardChip, 5016, 1}, {Card, 5001, 2}, {Card, 5002, 4}, {Gem, 0, 3}}};
    // The offer refers to `reveal` itself, so the variable has to outlive the page's use of it. It
    // is passed on as a copy, which leaves it intact for the purchase.
    reveal.openMore = OpenMoreOffer{[&] {
        ++bought;
        EquipmentChestOpenPanel::Open(reveal);
    }};
    auto& page = Reveal(reveal);
    page.SkipBtnClick();
    EXPECT_THAT(CountsOn(*page.GetObject().FindBelow("node_result_content")->Find<RewardInfoContainer>()),
                ElementsAre("x3", "x1", "x4", "x2"));
    Button& more = *page.GetObject().FindBelow("openMoreBtn")->Find<Button>();
    EXPECT_TRUE(IsGuarded(more.GetObject())) << "who taps through the rewards hasn't seen its price";
    // Click acts despite the guard, which concerns real touches. The second click follows before
    // the new reveal has run a frame and must not buy again.
    more.Click();
    more.Click();
    EXPECT_EQ(bought, 1);
    // After the purchase the reveal starts over: four taps lead past the rewards and the fifth
    // closes the grid. Had the old grid gone on filling, the page would end at a different tap.
    for (int tap = 0; tap < 5; ++tap) {
        game.RunSeconds(5.0f);
        ASSERT_TRUE(page.IsActive()) << "four rewards, then the grid";
        page.OpenChest();
    }
    EXPECT_FALSE(page.IsActive());
}
