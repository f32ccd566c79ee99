#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/modes/result/FlyStar.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/formulas/VideoBuff.h"
#include "data/rewards/ShowRewardData.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/ModeSheets.h"
#include "data/tables/TalentSheets.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "menu/MenuView.h"
#include "menu/TopPanel.h"
#include "menu/chapters/ChapterView.h"
#include "menu/dungeons/DungeonModeView.h"
#include "menu/fightvalue/FightValueTips.h"
#include "menu/home/HomeMenuList.h"
#include "menu/unlocks/FunctionUnlock.h"
#include "menu/unlocks/LevelUp.h"
#include "menu/ways/UIGetWays.h"
#include "meta/blessings/Blessings.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/missions/MissionWays.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "online/ranking/RankingSystem.h"
#include "tests/TestGame.h"
#include "tests/TestServices.h"
#include "ui/badges/RedDotDefine.h"
#include "ui/badges/RedDotItem.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

using testing::ElementsAre;

namespace {

constexpr int AllUnlocked = 11310;

/// The whole game, started into its menu.
class Home : public testing::Test {
protected:
    void StartAt(int missionProgress) {
        game.BeginPlaying();
        Save().missionProgress = missionProgress;
        if (missionProgress > 0) Save().chapterProgress = 101 + (missionProgress - 11001) / 100;
        Save().isPushNewbiePackV_1_0 = {207, 226, 227};
        PlayerData::Instance().SaveNow();
        Restart();
    }
    void Restart() {
        game.Restart([this] { services.Start(); });
    }
    /// Opens the menu again, as after a battle.
    void ComeHome() {
        OpenScene("Menu");
        game.RunSeconds(0.5f);
    }

    static PlayerDataStruct& Save() { return PlayerData::Instance().data; }
    static bool IsOpen(UIName page) { return UIManager::Instance().IsOpen(page); }
    static Object& Node(UIName page, std::string_view name) {
        const Object* root = GUIManager::Instance().GetUI(page);
        Object* node = root ? root->FindBelow(name) : nullptr;
        if (!node) throw std::runtime_error("no node " + std::string(name));
        return *node;
    }
    static const std::string& TextOf(UIName page, std::string_view name) {
        return Node(page, name).Get<Text>().GetText();
    }
    void Tap(Object& node) {
        ASSERT_TRUE(node.IsActive()) << node.name;
        node.FindInChildren<Button>()->Click();
        game.RunFrames(5);
    }
    void Tap(UIName page, std::string_view name) { Tap(Node(page, name)); }
    void CloseOffers() {
        DailyTimer::FindInstance()->ClearPushItems();
        GUIManager::Instance().CloseUI(UIName::NewbiePackPopup);
        game.RunSeconds(0.5f);
    }
    /// Touches the place where the node lies, whatever lies above it.
    void Touch(const Object& node) {
        const Vec2 place = FindMainCamera()->ToScreen(node.Rect()->WorldCenter());
        for (const InputKind kind : {InputKind::PointerDown, InputKind::PointerUp}) {
            Input::Push({.kind = kind, .position = place});
            game.RunFrames(1);
        }
    }
    void Open(UIName page) {
        GUIManager::Instance().ShowUI(page);
        game.RunFrames(5);
    }
    static bool HasBadge(std::string_view key) {
        return RedDotSystem::Instance().FindNode(key)->redDotActive;
    }

    TestGame game;
    TestServices services;
};

}  // namespace

TEST(FightValueTips, TheCounterRoundsUpAndEndsExactly) {
    struct Case {
        std::int64_t from, to;
        float seconds;
        std::int64_t reads;
    };
    for (const Case& test :
         {Case{1000, 1100, 0.09f, 1000}, Case{1000, 1100, 0.3f, 1025}, Case{1000, 1100, 0.7f, 1055},
          Case{1000, 1100, 1.0f, 1100}, Case{1000, 900, 0.3f, 975}, Case{1000, 900, 1.5f, 900},
          Case{1000, 1001, 0.11f, 1001}, Case{20'000'001, 20'000'101, 0.3f, 20'000'026}})
        EXPECT_EQ(FightValueTips::CounterAt(test.from, test.to, test.seconds), test.reads) << test.seconds;
}

TEST_F(Home, TheTopCountersWaitForWhatFliesAndEndOnWhatIsOwned) {
    StartAt(AllUnlocked);
    TopPanel& bar = *TopPanel::Find();
    const Text& gold = bar.GetObject().FindBelow("goldNum")->Get<Text>();
    Save().gold = 900;
    bar.CountUp({ShowRewardType::Gold, 0, 333}, 0.5f);
    bar.CountUp({ShowRewardType::Gold, 0, 67}, 0.7f);
    game.RunSeconds(0.4f);
    EXPECT_EQ(gold.GetText(), "500");

    Save().gold = 100;  // the player spends gold that is still flying to the counter
    bar.SetTopUI();
    EXPECT_EQ(gold.GetText(), "0");
    game.RunSeconds(1.0f);
    EXPECT_EQ(gold.GetText(), "100");
}

TEST_F(Home, WhatIsGivenLightsTheBadgesOfWhatItPays) {
    StartAt(AllUnlocked);
    Save().talent = 0;
    Save().gem = 0;
    Save().afkData.videoQBC = 99;
    RedDotSystem::Instance().UpdateAll();
    for (const auto& [given, badge] :
         {std::pair{ShowRewardType::TalentSP, "Talent_Root"}, {ShowRewardType::Gem, "AFK_QGet_Root"}}) {
        EXPECT_FALSE(HasBadge(badge)) << badge;
        ShowRewardData(given, 0, 100).SendReward(DTLogEvent::common_source::none);
        EXPECT_TRUE(HasBadge(badge)) << badge;
    }
    EXPECT_FALSE(HasBadge("Card_Role_Root"));
    PlayerData::Instance().UnlockRole(RoleType::Caribou);
    EXPECT_TRUE(HasBadge("Card_Role_Root"));
}

TEST_F(Home, OneChoiceSpendsAllPendingLevels) {
    StartAt(-1);
    Save().level = 12;
    Save().levelPoint = 3;
    const auto row = [](int level) { return *DataManager::Instance().GetData<PlayerLevel>(level); };
    EXPECT_EQ(LevelUp::GetOffer().rewards.front().rdValue, row(10).talentPointBonus);
    const std::string powerBefore = TextOf(UIName::MenuView, "FightValueText");
    ComeHome();
    Tap(UIName::LevelUpView, "quantityCard");
    EXPECT_EQ(Save().quantityBonus, 1 + row(11).quantityBonus + row(12).quantityBonus);
    EXPECT_EQ(Save().qualityBonus, 0);
    EXPECT_FALSE(IsOpen(UIName::LevelUpView));
    EXPECT_FALSE(LevelUp::Choose(LevelUp::Choice::Both));  // an ad can end so late
    EXPECT_THAT(Save().levelBonusCount, ElementsAre(0, 1, 0));

    EXPECT_NE(TextOf(UIName::MenuView, "FightValueText"), powerBefore);
    const PauseHold pause = GameManager::Instance().HoldPause();
    EXPECT_TRUE(IsOpen(UIName::FightValueTips));
    game.RunSeconds(2.0f);
    EXPECT_FALSE(IsOpen(UIName::FightValueTips));
}

TEST_F(Home, MorePowerIsToldOnceTheRewardIsClosed) {
    StartAt(-1);
    GUIManager::Instance().ShowUI(UIName::PurchaseResultPopup);
    for (int gain = 0; gain < 2; ++gain) {
        Save().qualityBonus += 5;
        RankingSystem::CalcFighting(true);
        game.RunSeconds(1.0f);
        EXPECT_FALSE(IsOpen(UIName::FightValueTips));
    }
    GUIManager::Instance().CloseUI(UIName::PurchaseResultPopup);
    game.RunFrames(3);
    EXPECT_TRUE(IsOpen(UIName::FightValueTips));
}

TEST_F(Home, EachUnlockIsAnnouncedOnceTheLastFirst) {
    StartAt(11004);
    EXPECT_FALSE(IsOpen(UIName::FunctionUnlockPopup));
    const auto announced = [this](int missionProgress) {
        Save().missionProgress = missionProgress;
        ComeHome();
        std::vector<std::string> names;
        while (IsOpen(UIName::FunctionUnlockPopup) && names.size() < 20) {
            game.RunSeconds(1.2f);
            names.push_back(TextOf(UIName::FunctionUnlockPopup, "fucName"));
            Tap(UIName::FunctionUnlockPopup, "continueBtn");
            game.RunSeconds(0.7f);
        }
        return names;
    };
    EXPECT_THAT(announced(11007), ElementsAre("Idle Rewards", "Battle Pass"));  // no piggy bank
    EXPECT_THAT(announced(11007), ElementsAre());
    Save().missionProgress = 11103;  // as when the player loads another save
    FunctionUnlock::Instance().Reset();
    EXPECT_THAT(announced(11104), ElementsAre());  // talents are announced by a page of their own
}

TEST_F(Home, ButtonsLeadToTheirFeaturesAndReportIt) {
    StartAt(AllUnlocked);
    const struct {
        const char* button;
        UIName page;
        const char* report;
        Feature seen;
    } buttons[] = {
        {"dailyMission", UIName::DailyMissionPopup, "DailyTask", Feature::DailyMissions},
        {"gifts", UIName::PeriodicGiftPack, "TimeShop", Feature::FlashSale},
        {"flashSale", UIName::FlashSalePopup, "TimeShop", Feature::FlashSale},
        {"piggyBank", UIName::PiggyBankPopup, "PiggyBank", Feature::None},
        {"afkBonus", UIName::AFKBonusPopup, "AFK", Feature::IdleRewards},
        {"growthFund", UIName::GrowthFundPanel, "GrowUP", Feature::GrowthFund},
        {"ranking", UIName::FightRankingPanel, "FightRank", Feature::None},
        {"collectStars", UIName::CollectStarsView, "CollectStar", Feature::None},
        {"sevenDays", UIName::NoobSevenDaysView, nullptr, Feature::None},
        {"monthlyCard", UIName::MonthlyCardView, nullptr, Feature::None},
        {"newbiePacks", UIName::NewbieMorePopup, nullptr, Feature::None},
        {"blessings", UIName::VideoBuffView, nullptr, Feature::Blessings},
    };
    for (const auto& [button, page, report, seen] : buttons) {
        services.events.named.clear();
        Save().readFunc.clear();
        Tap(UIName::MenuView, button);
        game.RunSeconds(0.3f);
        EXPECT_TRUE(IsOpen(page)) << button;
        EXPECT_EQ(std::ranges::count(services.events.Texts("Game_UI"), report ? report : ""), report ? 1 : 0)
            << button;
        EXPECT_TRUE(seen == Feature::None || PlayerData::Instance().IsReadFunc(seen)) << button;
        GUIManager::Instance().CloseUI(page);
    }
    EXPECT_FALSE(HasBadge("Menu_FightRanking_Root"));
    MenuView::menuIndex = 1;  // the page of the endless challenge
    Tap(UIName::MenuView, "ranking");
    MenuView::menuIndex = 0;
    EXPECT_TRUE(Node(UIName::FightRankingPanel, "tab_challenge").Get<Toggle>().IsOn());
    GUIManager::Instance().CloseUI(UIName::FightRankingPanel);

    Tap(UIName::MenuView, "events");
    Tap(UIName::MenuView, "monopolyEventmissionAndShopBtn");
    game.RunSeconds(0.3f);
    EXPECT_TRUE(IsOpen(UIName::MonopolyMisssionAndShop));
    EXPECT_TRUE(Node(UIName::MonopolyMisssionAndShop, "shopList").IsActive());
    EXPECT_FALSE(Node(UIName::MenuView, "monopolyEventBtn").IsActive());
}

TEST_F(Home, WaysWithoutAButtonAndAnchorsWithoutALessonWork) {
    StartAt(AllUnlocked);
    services.events.named.clear();
    HomeMenuList::NewbiePackClick();
    HomeMenuList::SignInClick();
    HomeMenuList::ChainClick();
    game.RunFrames(5);
    EXPECT_TRUE(IsOpen(UIName::NewbiePackPopup));
    EXPECT_TRUE(IsOpen(UIName::SignInPopup));
    EXPECT_TRUE(PlayerData::Instance().IsReadFunc(Feature::SignIn));
    EXPECT_THAT(services.events.Texts("Game_UI"),
                testing::UnorderedElementsAre(testing::StartsWith("Pack_Pack"), "SignIn", "InviteFriend"));

    MenuView& home = *MenuView::Find();
    for (const auto& [anchor, panel] : {std::pair{&home.ShopBtn(), "ShopView"},
                                        {&home.RoleBtn(), "RoleEquipPanel"},
                                        {&home.TalentViewBtn(), "TalentView"}}) {
        Tap(anchor->GetObject());
        EXPECT_TRUE(Node(UIName::MenuView, panel).IsActive()) << panel;
    }
    home.OnWorldClick();
    Tap(home.StartBtn().GetObject());
    EXPECT_TRUE(IsOpen(UIName::ChapterConfirmView));
}

TEST_F(Home, AnOfferNobodyAskedForSellsNothingToAHandOnItsWay) {
    StartAt(AllUnlocked);
    CloseOffers();
    for (const float pause : {0.6f, 0.8f}) {
        DailyTimer::FindInstance()->AddOtherPushPage(UIName::PiggyBankPopup, 3);
        Touch(Node(UIName::MenuView, "btn3"));
        game.RunSeconds(pause);
        ASSERT_TRUE(IsOpen(UIName::PiggyBankPopup));
        Touch(Node(UIName::PiggyBankPopup, "buyBtn"));
        game.RunFrames(5);
        EXPECT_FALSE(IsOpen(UIName::WaitView)) << pause;
        Touch(Node(UIName::PiggyBankPopup, "closeBtn"));
        EXPECT_FALSE(IsOpen(UIName::PiggyBankPopup)) << "closing needs no longer";
        game.RunSeconds(1.0f);
    }
}

TEST_F(Home, TheFirstTapThatWouldTakeGemsInsteadOfFruitsAsks) {
    StartAt(AllUnlocked);
    CloseOffers();
    Save().talent = 2;
    Save().gem = 1000;
    Tap(MenuView::Find()->TalentViewBtn().GetObject());
    const Object& learn = Node(UIName::MenuView, "StudyBtn");
    for (const float pause : {0.7f, 0.7f, 0.7f, 0.9f, 0.9f, 0.9f, 1.5f, 3.0f}) {
        Touch(learn);
        game.RunSeconds(pause);
    }
    EXPECT_EQ(Save().talent, 0);
    EXPECT_EQ(Save().gem, 1000);
    Tap(UIName::ConfirmView, "confirmBtn");
    const std::int64_t left = Save().gem;
    EXPECT_LT(left, 1000);
    Touch(learn);
    EXPECT_LT(Save().gem, left) << "it has been seen now";
}

TEST_F(Home, TheCardDungeonOpensLaterThanTheGoldDungeon) {
    StartAt(11010);
    Open(UIName::DungeonModeView);
    const Object& difficulty = Node(UIName::DungeonModeView, "difficultyView");
    Tap(UIName::DungeonModeView, "cardModeButton");
    EXPECT_FALSE(difficulty.IsActive());
    Save().missionProgress = AllUnlocked;
    Tap(UIName::DungeonModeView, "cardModeButton");
    EXPECT_TRUE(difficulty.IsActive());
}

TEST_F(Home, TheEarlierChestWindowCanStandForADungeonsChest) {
    StartAt(AllUnlocked);
    UIGetWays::GoFunctionPanel("216");
    Open(UIName::ChestOpenPanel);
    GUIManager::Instance().FindUI<DungeonModeView>()->ChestPanelCallback(
        *GUIManager::Instance().GetUI(UIName::ChestOpenPanel));
    EXPECT_EQ(Node(UIName::ChestOpenPanel, "chest").Get<Puppet>().Skin(),
              Node(UIName::DungeonModeView, "chestSpineSkeleton").Get<Puppet>().Skin());
    Save().goldModeStar[Dungeon(GameMode::Gold).LevelOf(1).id] = 2;
    Tap(UIName::ChestOpenPanel, "btn_Open");
    EXPECT_EQ(TextOf(UIName::DungeonModeView, "starsText"), "2/3");
}

TEST_F(Home, ATierOfNewcomerPacksIsPushedOnceAndItsButtonGoesWithTheLast) {
    StartAt(11003);
    Save().isPushNewbiePackV_1_0.clear();
    EXPECT_FALSE(Node(UIName::MenuView, "newbiePacks").IsActive());
    Save().missionProgress = 11004;
    FunctionUnlock::Instance().Reset();
    ComeHome();
    EXPECT_TRUE(IsOpen(UIName::NewbiePackInP));
    EXPECT_TRUE(Node(UIName::MenuView, "sevenDays").IsActive());
    ComeHome();
    EXPECT_FALSE(IsOpen(UIName::NewbiePackInP));
    Tap(UIName::MenuView, "newbiePacks");
    EXPECT_TRUE(IsOpen(UIName::NewbiePackInP));  // only one tier is open, so there is nothing to choose

    for (const int pack : {0, 1, 2})
        Save().newbieDic[pack].signInCount = NewbiePacks::Days;
    game.RunSeconds(0.15f);
    EXPECT_FALSE(Node(UIName::MenuView, "newbiePacks").IsActive()) << "until the next tier opens";
}

TEST_F(Home, TheShelfMakesRoomForWhatOpensLater) {
    StartAt(11003);
    Save().missionProgress = AllUnlocked;
    Tap(UIName::MenuView, "btn1");
    Tap(UIName::MenuView, "btn3");
    const Object& shelf = Node(UIName::MenuView, "shelf");
    for (std::size_t i = 0; i < shelf.ChildCount(); ++i) {
        const Object& entry = shelf.Child(i);
        EXPECT_TRUE(!entry.IsActive() || entry.Rect()->Width() >= 120.0f) << entry.name;
    }
}

TEST_F(Home, TheNewcomerButtonTellsOfAWaitingDayInAnyTier) {
    StartAt(AllUnlocked);
    const auto countBadges = [] {
        return std::ranges::count_if(Node(UIName::MenuView, "newbiePacks").FindAllInChildren<RedDotItem>(),
                                     [](const RedDotItem* item) { return item->redDotObj->IsActive(); });
    };
    for (const int pack : {0, 5, 10}) {
        Save().newbieDic.Clear();
        NewbiePacks::RefreshBadges();
        EXPECT_EQ(countBadges(), 0);
        Save().newbieDic[pack].signInCount = 1;  // one day was claimed long ago
        ComeHome();
        EXPECT_EQ(countBadges(), 1) << pack;
    }
}

TEST_F(Home, EveryWayArrivesWhereItSays) {
    StartAt(AllUnlocked);
    const struct {
        std::function<void()> go;
        UIName page;
        const char* inView;
    } ways[] = {
        {[] { UIGetWays::GoFunctionPanel("203,g"); }, UIName::MenuView, "goldCard"},
        {[] { UIGetWays::GoFunctionPanel("203,d"); }, UIName::MenuView, "gemsCard"},
        {[] { UIGetWays::GoFunctionPanel("203,b"); }, UIName::MenuView, "supplyCrateCard"},
        {[] { UIGetWays::GoFunctionPanel("203"); }, UIName::MenuView, "ChestCard"},
        {[] { UIGetWays::GoFunctionPanel("203,df"); }, UIName::MenuView, "dailyOffersCard"},
        {[] { UIGetWays::GoFunctionPanel("210"); }, UIName::DailyMissionPopup, nullptr},
        {[] { UIGetWays::GoFunctionPanel("211"); }, UIName::BattlePassView, nullptr},
        {[] { UIGetWays::GoFunctionPanel("213"); }, UIName::PiggyBankPopup, nullptr},
        {[] { UIGetWays::GoFunctionPanel("214"); }, UIName::AFKBonusPopup, nullptr},
        {[] { UIGetWays::GoFunctionPanel("216"); }, UIName::DungeonModeView, nullptr},
        {[] { UIGetWays::GoFunctionPanel("217"); }, UIName::GrowthFundPanel, nullptr},
        {[] { UIGetWays::GoFunctionPanel("218"); }, UIName::DungeonModeView, nullptr},
        {[] { UIGetWays::GoFunctionPanel("setting"); }, UIName::SettingViewNew, nullptr},
        {UIGetWays::GoRolePanel, UIName::MenuView, "RolePanelNew"},
        {UIGetWays::GoTrapPanel, UIName::MenuView, "CardPanel"},
        {UIGetWays::GoEquipMentPanel, UIName::MenuView, "RoleEquipPanel"},
        {UIGetWays::GoTalentPanel, UIName::MenuView, "TalentView"},
        {UIGetWays::GoShopChest, UIName::MenuView, "supplyCrateCard"},
        {UIGetWays::GoShopGems, UIName::MenuView, "gemsCard"},
        {UIGetWays::GoShopEquipMentChest, UIName::MenuView, "ChestCard"},
        {UIGetWays::GoChapterConfirmView, UIName::ChapterConfirmView, nullptr},
        {[] { GoMissionWay(MissionWay::Cards); }, UIName::MenuView, "CardPanel"},
        {[] { GoMissionWay(MissionWay::IdleRewards); }, UIName::AFKBonusPopup, nullptr},
        {[] { GoMissionWay(MissionWay::QuickIdleRewards); }, UIName::QuickAFKBonusPopup, nullptr},
        {[] { GoMissionWay(MissionWay::Dungeons); }, UIName::DungeonModeView, nullptr},
        {[] { GoMissionWay(MissionWay::Blessings); }, UIName::VideoBuffPackPopup, nullptr},
        {[] { GoMissionWay(MissionWay::Challenge); }, UIName::MenuView, "ChallengeMenu"},
    };
    for (const auto& [go, page, inView] : ways) {
        MenuView::Find()->OnWorldClick();
        go();
        game.RunFrames(10);
        EXPECT_TRUE(IsOpen(page)) << NameOf(page);
        if (!inView) {
            GUIManager::Instance().CloseUI(page);
            continue;
        }
        const Object& target = Node(page, inView);
        const Rect box = target.Rect()->WorldBox();
        EXPECT_TRUE(target.IsActive()) << inView;
        EXPECT_TRUE(Node(page, "centerUI").Rect()->ContainsWorld(target.Rect()->WorldCenter()) ||
                    Node(page, "centerUI").Rect()->ContainsWorld({box.x + box.width / 2, box.y + box.height}))
            << inView;
    }
    MenuView::menuIndex = 0;
}

TEST_F(Home, EveryBadgeThatIsDefinedIsInTheTree) {
    StartAt(-1);
    for (const std::string_view key : RedDotDefine::Keys)
        EXPECT_TRUE(RedDotSystem::Instance().FindNode(key)) << key;
}

TEST_F(Home, AVideoBlessesForAWhileAndThePackForGood) {
    StartAt(AllUnlocked);
    const auto steps = Blessings::RowsOfKind(Blessings::TrapAttackKind);
    Save().videoCount = steps[0].conditionQuantity + steps[1].conditionQuantity + 5;
    Save().videoTicketCount = 1;
    Tap(UIName::MenuView, "blessings");
    Object& firstSlot = Node(UIName::VideoBuffView, "list").Child(0);
    Tap(firstSlot.GetChild("Button"));
    game.RunSeconds(1.1f);
    EXPECT_EQ(TextOf(UIName::VideoBuffView, "vipText"), "VIP2");  // watching with a ticket doesn't count
    EXPECT_EQ(TextOf(UIName::VideoBuffView, "vipHelpBarText"),
              "5/" + std::to_string(steps[2].conditionQuantity));
    EXPECT_EQ(Blessings::MinutesLeft(0), Blessings::RowOfSlot(0).duration);
    EXPECT_FALSE(firstSlot.GetChild("Button").IsActive());
    EXPECT_FALSE(HasBadge("Menu_Global_Buff"));

    game.PassTime(2 * TestGame::Hour);
    game.RunSeconds(1.1f);
    EXPECT_TRUE(firstSlot.GetChild("Button").IsActive());
    EXPECT_TRUE(HasBadge("Menu_Global_Buff"));

    const auto gems = Save().gem;
    Tap(UIName::VideoBuffView, "obationBtn");
    Tap(UIName::VideoBuffPackPopup, "payBtn");
    game.RunSeconds(1.0f);
    EXPECT_FALSE(IsOpen(UIName::VideoBuffPackPopup));
    EXPECT_GT(Save().gem, gems);
    game.PassTime(2 * TestGame::Hour);
    game.RunSeconds(1.1f);
    EXPECT_THAT(Save().videoBuffCount, ElementsAre(0, 2, 2));  // the first has reached its next level
    EXPECT_GT(VideoBuff::_videoBuff_RoleSkillCdMultiplier, 0.0f);
}

TEST_F(Home, TheHandbookFillsAsThingsAreMetAndEveryEntryOpens) {
    StartAt(-1);
    const auto countOn = [](std::string_view tab) {
        Node(UIName::HandBookView, tab).Get<Toggle>().SetOn(true);
        const std::string& count = TextOf(UIName::HandBookView, "sliderText");
        return count.substr(0, count.find('/'));
    };
    Open(UIName::HandBookView);
    EXPECT_EQ(TextOf(UIName::HandBookView, "sliderText"), "3/" + std::to_string(TrapTypeCount));
    EXPECT_EQ(countOn("monsterBtn"), "1");
    EXPECT_EQ(countOn("equipBtn"), "0");

    PlayerData::Instance().SetEquip(17003, QualityState::Gray, DTLogEvent::common_source::none);
    Save().meetUnits.push_back(2002);
    Save().handBookStruct = {};  // old saves have no handbook
    ShowRewardData(ShowRewardType::Card, 5010, 1).SendReward(DTLogEvent::common_source::none);
    PlayerData::Instance().SaveNow();
    Restart();
    Open(UIName::HandBookView);
    Object& cells = Node(UIName::HandBookView, "list").Child(0);
    for (const auto& [tab, count] : {std::pair{"monsterBtn", "2"}, {"equipBtn", "1"}, {"trapBtn", "4"}}) {
        EXPECT_EQ(countOn(tab), count) << tab;
        for (std::size_t i = 0; i < cells.ChildCount() && cells.Child(i).IsActive(); ++i)
            cells.Child(i).Get<Button>().Click();  // logs an error when a figure, skin or ability is missing
        game.RunFrames(3);
    }
    EXPECT_EQ(cells.ChildCount(), cells.FindAllInChildren<Puppet>().size());
}

TEST_F(Home, TheChapterWindowListsTheChosenDifficulty) {
    StartAt(-1);
    Open(UIName::ChapterView);
    ChapterView& window = *GUIManager::Instance().FindUI<ChapterView>();
    const auto firstLevel = [] {
        return &Node(UIName::ChapterView, "points").Child(0).Get<ChapterPoint>().Mission();
    };
    window.ChapterLeftClick();
    EXPECT_EQ(window.chapter, Campaign::FirstChapter);
    EXPECT_TRUE(window.GetCurrentPoint());
    Tap(UIName::ChapterView, "hard");
    EXPECT_EQ(firstLevel()->LevelDifficulty, 1);

    Save().missionStar[Campaign::LevelsOf(Campaign::FirstChapter, 2).front()->Need] = 3;
    window.MatchChapter();
    Tap(UIName::ChapterView, "hard");
    EXPECT_EQ(firstLevel()->LevelDifficulty, 2);
    Tap(UIName::ChapterView, "rightBtn");
    game.RunSeconds(1.0f);
    EXPECT_EQ(firstLevel(), Campaign::LevelsOf(Campaign::FirstChapter + 1, 1).front());
    EXPECT_FALSE(window.GetCurrentPoint());
}

TEST_F(Home, AChapterChestThatIsOpenedInOnePlaceStopsShiningInTheOther) {
    StartAt(AllUnlocked);
    for (const auto& [chapter, tapped] : {std::pair{101, "chapter_101"}, {102, "chapterStarReward"}}) {
        for (const Levels* level : Campaign::LevelsOf(chapter, 1))
            Save().missionStar[level->id] = 3;
        Save().chapter = chapter;
        Open(UIName::ChapterView);
        const auto shining = [&page = Node(UIName::ChapterView, "chapter_" + std::to_string(chapter))] {
            return Node(UIName::ChapterView, "chapterStarReward").Get<ChapterStarReward>().CanBeClaimed() +
                   page.FindBelow("badge")->IsActive() + HasBadge("ChapterStarDifficulty01_Root");
        };
        EXPECT_EQ(shining(), 3);
        Tap(UIName::ChapterView, tapped);
        EXPECT_EQ(shining(), 0) << tapped;
        for (const UIName page : {UIName::EquipmentChestOpenPanel, UIName::ChapterView})
            GUIManager::Instance().CloseUI(page);
        game.RunFrames(5);
    }
}

TEST_F(Home, StarsCountInTheChapterWindowAsTheyArrive) {
    StartAt(11001);
    Save().missionStar[11001] = 3;
    const auto counted = [] {
        return Node(UIName::ChapterView, "chapter_101").FindBelow("txt_bar")->Get<Text>().GetText().front();
    };
    ChapterView::SetFlyStar({11001, 2, true});
    Open(UIName::ChapterView);
    EXPECT_EQ(counted(), '1');
    game.RunSeconds(1.1f);
    EXPECT_EQ(counted(), '2');
    GUIManager::Instance().FindUI<ChapterView>()->StopFlyStarAni();
    EXPECT_EQ(counted(), '3');
}

TEST_F(Home, WonStarsFlyOnlyToTheChestOfTheirChapterAndVersion) {
    StartAt(11101);
    for (const Levels* level : Campaign::LevelsOf(101, 1))
        Save().missionStar[level->id] = 3;
    Save().missionStar[11101] = 3;
    const auto counted = [] {
        return Node(UIName::MenuView, "chapterStarReward").FindBelow("txt_bar")->Get<Text>().GetText();
    };
    const auto win = [this](int level) {
        Save().missionStar[level] = 3;
        FlyStar::latest = {level, 3, true};
        ComeHome();
    };
    win(21001);  // the normal version's chest hasn't been opened yet
    EXPECT_EQ(counted(), "3/30") << "stays at the next level, in chapter 2";

    Save().collectChapterStarData[101][1] = 1;
    win(21002);
    EXPECT_EQ(counted(), "3/30") << "in chapter 1";
    game.RunSeconds(0.7f);
    EXPECT_EQ(counted(), "4/30");
    MenuView::Find()->GetObject().FindInChildren<ScrollView>()->SetNormalizedPosition({0.0f, 1.0f});
    game.RunFrames(2);
    EXPECT_EQ(counted(), "3/30") << "chapter 2 again";
}

TEST_F(Home, AMissionOpensTheVersionItMeansOrTheOneThatLeadsThere) {
    StartAt(AllUnlocked);
    const auto opened = [this] {
        Tap(UIName::MenuView, "btn_mission");
        const std::string title = TextOf(UIName::ChapterConfirmView, "title");
        GUIManager::Instance().CloseUI(UIName::ChapterConfirmView);
        return title;
    };
    const auto& tasks = DataManager::Instance().GetRowDataList<MissionTasks>();
    Save().missionTaskId = std::ranges::find(tasks, 31005, &MissionTasks::passLevel)->id;
    Save().missionStar[21005] = 2;
    EXPECT_EQ(opened(), "Hard 1-5");
    Save().missionStar[21005] = 3;
    EXPECT_EQ(opened(), "Nightmare 1-5");

    Save().missionTaskId = std::ranges::find(tasks, 360, &MissionTasks::starNum)->id;
    EXPECT_EQ(opened(), TextOf(UIName::MenuView, "progressText")) << "where a star is left";
}

TEST_F(Home, TheStripOfChaptersLeadsOnlyToThoseThatWereReached) {
    StartAt(11210);
    Open(UIName::ChapterSelectView);
    EXPECT_FALSE(Node(UIName::MenuView, "topUI").IsActive());
    Object& cards = Node(UIName::ChapterSelectView, "strip").Child(0);
    Tap(cards.Child(3));
    EXPECT_TRUE(IsOpen(UIName::ChapterSelectView));
    EXPECT_TRUE(MenuView::Find()->OpenPanel("TalentView")) << "a first visit, behind this page";
    MenuView::Find()->OnWorldClick();
    Tap(cards.Child(1));
    EXPECT_EQ(Save().chapter, 102);
    EXPECT_TRUE(Node(UIName::MenuView, "topUI").IsActive());
}

TEST_F(Home, TheBattleButtonHasRoomForTheLongestNameOnATabletToo) {
    StartAt(AllUnlocked);
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>())
        Save().missionStar[level.id] = 3;
    SetScreenSize({1536.0f, 2048.0f});
    ComeHome();
    const auto boxOf = [](std::string_view name) { return Node(UIName::MenuView, name).Rect()->WorldBox(); };
    const Rect button = boxOf("startBtn"), name = boxOf("progressText"), price = boxOf("powerCost");
    EXPECT_EQ(TextOf(UIName::MenuView, "progressText"), "Nightmare 4-10");
    EXPECT_GT(name.x, button.x);
    EXPECT_LT(price.x + price.width, button.x + button.width);
    SetScreenSize({1080.0f, 2340.0f});
}

TEST_F(Home, TheMenuClosesWithTheButtonThatOpensIt) {
    StartAt(AllUnlocked);
    constexpr Vec2 usual{1080.0f, 2340.0f}, tablet{1536.0f, 2048.0f};
    for (const Vec2 screen : {tablet, usual}) {
        SetScreenSize(screen);
        ComeHome();
        Open(UIName::TopPanelMore);
        const Rect opens = Node(UIName::MenuView, "moreBtn").Rect()->WorldBox(),
                   closes = Node(UIName::TopPanelMore, "closeBtn").Rect()->WorldBox();
        EXPECT_NEAR(closes.x, opens.x, 0.01f * opens.width);
        EXPECT_NEAR(closes.y, opens.y, 0.01f * opens.height);
        EXPECT_NEAR(closes.width, opens.width, 0.01f * opens.width);
    }
}

TEST_F(Home, TheMapCoversItsWindowAndTabletsShowEveryLevel) {
    StartAt(AllUnlocked);
    constexpr Vec2 usual{1080.0f, 2340.0f}, longPhone{1080.0f, 2520.0f}, tablet{1536.0f, 2048.0f};
    for (const Vec2 screen : {usual, longPhone, tablet}) {
        SetScreenSize(screen);
        ComeHome();
        const ChapterBgView& world = *MenuView::Find()->GetObject().FindInChildren<ChapterBgView>();
        const Rect seen = world.SeenBox();
        const int level = Campaign::LevelsOf(Campaign::FirstChapter, 1).front()->id;
        const Object& points = *world.FindPoint(level)->GetObject().Parent();
        const Rect map = points.Parent()->Rect()->WorldBox();
        EXPECT_GT(map.width * 1.001f, seen.width);
        EXPECT_GT(map.height * 1.001f, seen.height);
        if (screen == tablet) {
            EXPECT_LT(map.height, seen.height * 1.01f);
        }
    }
    SetScreenSize(usual);
}
