#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/modes/result/FlyStar.h"
#include "battle/modes/rules/AbandonedBattle.h"
#include "core/boot/SceneRegistry.h"
#include "core/remote/RemoteSettings.h"
#include "core/state/GameManager.h"
#include "data/formulas/ModeBuff.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ModeSheets.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/system/Input.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "menu/MenuView.h"
#include "menu/TopPanelMore.h"
#include "menu/campaign/ChapterBgView.h"
#include "menu/campaign/ChapterConfirmView.h"
#include "menu/campaign/LevelSelector.h"
#include "meta/campaign/Campaign.h"
#include "meta/shop/window/ShopView.h"
#include "services/facade/SocialManager.h"
#include "tests/TestGame.h"
#include "tests/TestServices.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

using testing::ElementsAre;

namespace {

class MenuOfAPlayer : public testing::Test {
protected:
    MenuOfAPlayer() { game.BeginPlaying(); }

    MenuView& Open() {
        GUIManager::Instance().Init();
        GUIManager::Instance().ShowUI(UIName::MenuView);
        game.RunFrames(30);
        return *GUIManager::Instance().GetUI(UIName::MenuView)->Find<MenuView>();
    }
    static bool IsOpen(UIName page) { return UIManager::Instance().IsOpen(page); }

    TestGame game;
    PlayerDataStruct& data = PlayerData::Instance().data;
};

}  // namespace

TEST_F(MenuOfAPlayer, ALockedTabKeepsTheSelection) {
    MenuView& menu = Open();
    auto& bar = *menu.GetObject().FindInChildren<MenuBottomUI>();
    bar.ButtonOf(MenuTab::Talents).Click();
    EXPECT_TRUE(menu.IsOnlyShowMenu());
    bar.ButtonOf(MenuTab::Cards).Click();
    EXPECT_EQ(bar.CurSelectIndex(), 1);
    bar.ButtonOf(MenuTab::World).Click();
    EXPECT_TRUE(menu.GetObject().FindBelow("centerPanel")->IsActive());
}

TEST_F(MenuOfAPlayer, OnlySomeTabsTakeALessonAStepFurther) {
    data.chapterProgress = 102;
    data.missionProgress = 11104;
    MenuView& menu = Open();
    auto& rows = const_cast<std::vector<Guide>&>(DataManager::Instance().GetRowDataList<Guide>());
    rows.assign(2, {});
    rows[0].func = "ShowBlock";
    rows[1].func = "GuideAllOver";
    const auto endsLesson = [&](const std::function<void()>& open) {
        GuideView::Begin(GuideType::Mission1);
        game.RunFrames(5);
        open();
        game.RunFrames(5);
        return !GameManager::Instance().isGuide;
    };
    EXPECT_FALSE(endsLesson([&] { menu.OnEquipClick(false); }));
    EXPECT_FALSE(endsLesson([&] { menu.OpenShopViewSetFocus(ShopSection::Gold); }));
    EXPECT_FALSE(endsLesson([&] { menu.OnChallengeClick(); }));
    EXPECT_TRUE(endsLesson([&] { menu.OnCardClick(false); }));
    EXPECT_FALSE(endsLesson([&] { menu.OnCardClick(false); })) << "it is open already";
    EXPECT_TRUE(endsLesson([&] { menu.OnShopClick(false); }));
    EXPECT_TRUE(endsLesson([&] { menu.OnTalentClick(false); }));
    EXPECT_TRUE(endsLesson([&] { menu.OnWorldClick(); }));
}

TEST_F(MenuOfAPlayer, AFingerDragsNoTargetOfALessonBelowTheTabs) {
    CurrentScene().Create("camera").Add<Camera>();
    MenuView& menu = Open();
    menu.OpenShopViewSetFocus(ShopSection::Chests);
    game.RunSeconds(1.0f);
    auto& rows = const_cast<std::vector<Guide>&>(DataManager::Instance().GetRowDataList<Guide>());
    rows.assign(2, {});
    rows[0].func = "TargetUIFunction";
    rows[0].stringArgs = {"MenuView", "GetGuideChest", "0"};
    rows[1].func = "ShowBlock";
    GuideView::Begin(GuideType::Mission1);
    game.RunSeconds(1.0f);
    const auto placeOf = [](const Object& element) {
        return FindMainCamera()->ToScreen(element.Rect()->WorldCenter());
    };
    const Object& chest = menu.GetGuideChest(0)->GetObject();
    const Vec2 place = placeOf(chest);
    const Vec2 tab =
        placeOf(menu.GetObject().FindInChildren<MenuBottomUI>()->ButtonOf(MenuTab::World).GetObject());
    const auto touch = [this](InputKind kind, Vec2 where) {
        Input::Push({.kind = kind, .position = where});
        game.RunFrames(1);
    };
    touch(InputKind::PointerDown, place);
    for (const float share : {0.2f, 0.6f, 1.0f})
        touch(InputKind::PointerMove, Lerp(place, tab, share));
    touch(InputKind::PointerUp, tab);
    touch(InputKind::PointerDown, tab);
    touch(InputKind::PointerUp, tab);
    EXPECT_EQ(GameManager::Instance().guideStep, 1);
    EXPECT_LT(Distance(placeOf(chest), place), 1.0f);
}

TEST_F(MenuOfAPlayer, TheBuffsOfARunEndAtHome) {
    ModeBuff::AddBuff(DataManager::Instance().GetRowDataList<ModeBuffSheet>().front());
    Open();
    EXPECT_TRUE(ModeBuff::goldModeBuffs.empty());
}

TEST_F(MenuOfAPlayer, ATabWearsTheBadgeOfItsFeature) {
    RedDotTreeNode cards;
    cards.node = "Card_Trap_Root";
    cards.logicHander = [](RedDotTreeNode& node) { node.redDotActive = true; };
    RedDotSystem::Instance().InitlizateRedDotTree({cards});
    const auto& bar = *Open().GetObject().FindInChildren<MenuBottomUI>();
    EXPECT_TRUE(bar.ButtonOf(MenuTab::Cards).GetObject().FindChild("badge")->IsActive());
    EXPECT_FALSE(bar.ButtonOf(MenuTab::Shop).GetObject().FindChild("badge")->IsActive());
}

TEST_F(MenuOfAPlayer, TheMailBoxOpensWithoutTheServiceToo) {
    Open();
    GUIManager::Instance().ShowUI<TopPanelMore>([](auto& page) { page.MailClick(); });
    game.RunFrames(6);
    EXPECT_FALSE(IsOpen(UIName::WaitView));
    EXPECT_TRUE(IsOpen(UIName::MailBoxPopup));
}

TEST_F(MenuOfAPlayer, TheBattlePassNeedsTheSettingsOfItsSeason) {
    Open();
    bool wasReady = false;
    const auto tap = [&] {
        (void)MenuView::OnBattlePassClickAsync([&] { wasReady = true; });
        game.RunFrames(3);
        EXPECT_FALSE(IsOpen(UIName::WaitView));
        return IsOpen(UIName::BattlePassView);
    };
    EXPECT_FALSE(tap());
    AcceptRemoteConfig({});
    EXPECT_FALSE(tap()) << "they name none";
    EXPECT_FALSE(wasReady);
}

TEST_F(MenuOfAPlayer, TheCommunityCountsWhenItWasReached) {
    TestServices services;
    const std::string& opened = services.phone.opened;
    Open();
    const auto tap = [&](std::string link) {
        RemoteSettingsData remote;
        remote.remote_Globality.discordPath = std::move(link);
        AcceptRemoteConfig(std::move(remote));
        GUIManager::Instance().ShowUI<TopPanelMore>([](auto& page) { page.DiscordClick(); });
        game.RunFrames(3);
    };
    tap("file:///etc/hosts");
    EXPECT_EQ(opened, "");
    EXPECT_FALSE(data.gotoDiscord);
    tap("https://example.org/pegs");
    EXPECT_EQ(opened, "https://example.org/pegs");
    EXPECT_TRUE(data.gotoDiscord);
}

TEST_F(MenuOfAPlayer, ReopensOnceWhatTheBattleAskedFor) {
    GameManager::Instance().menuOpenUI = UIName::CardView;
    const MenuView& menu = Open();
    EXPECT_FALSE(menu.IsOnlyShowMenu());
    EXPECT_EQ(GameManager::Instance().menuOpenUI, UIName::Count);
}

TEST_F(MenuOfAPlayer, WonStarsWaitUntilTheirLevelIsThere) {
    FlyStar::latest = {11'999, 2, true};
    Open();
    EXPECT_TRUE(FlyStar::latest.needFly);
    FlyStar::latest = {};
}

TEST_F(MenuOfAPlayer, ABattleIsPaidOnceAndOnlyByWhoCan) {
    GUIManager::Instance().Init();
    data.power = 4;
    const auto tapTwice = [&] {
        ChapterConfirmView::Open(Campaign::GetNextLevel());
        game.RunFrames(3);
        auto& page = *GUIManager::Instance().GetUI(UIName::ChapterConfirmView)->Find<ChapterConfirmView>();
        page.OnStartClick();
        page.OnStartClick();
        game.RunFrames(3);
    };
    tapTwice();
    EXPECT_TRUE(IsOpen(UIName::PowerView));
    EXPECT_EQ(data.power, 4);

    data.power = 10;
    GameManager::Instance().mission = 0;
    tapTwice();
    EXPECT_EQ(data.power, 5);
    EXPECT_EQ(GameManager::Instance().mission, 11001);
}

TEST(AnAbandonedBattle, IsReportedOnceWithItsTime) {
    TestGame game;
    game.BeginPlaying();
    TestServices services;
    AbandonedBattle::Begin(Campaign::GetNextLevel());
    Preferences::SetInt("GameTimeStep", 7);
    AbandonedBattle::Report();
    AbandonedBattle::Report();
    EXPECT_THAT(services.events.Texts("Game_Level"),
                ElementsAre("Level11001_Difficultytype1_ChapterID101_Times_Error",
                            "Level11001_Difficultytype1_ChapterID101_Duration_Error_GameTimeStep35"));
}

TEST_F(MenuOfAPlayer, AMapThatWasHiddenWhileItsLevelsCameShowsThemAll) {
    GUIManager::Instance().Init();
    GUIManager::Instance().ShowUI(UIName::MenuView);
    game.RunFrames(2);
    auto& map = *GUIManager::Instance().GetUI(UIName::MenuView)->FindInChildren<ChapterBgView>();
    map.GetObject().SetActive(false);
    game.RunFrames(30);
    map.GetObject().SetActive(true);
    game.RunFrames(30);
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (const ChapterPoint* point = map.FindPoint(level.id)) {
            EXPECT_TRUE(point->GetObject().IsActive()) << level.id;
        }
    }
}

TEST_F(MenuOfAPlayer, TheLevelSelectorStopsAtTheNextLevel) {
    data.missionProgress = 2;
    Object& selector = *Open().GetObject().FindBelow("levelSelector");
    EXPECT_FALSE(selector.IsActive());
    selector.SetActive(true);
    game.RunFrames(1);
    selector.FindBelow("arrowRight")->Get<Button>().Click();
    EXPECT_EQ(selector.Get<LevelSelector>().LevelSelectNum(), 3);
    selector.FindBelow("arrowLeft")->Get<Button>().Click();
    EXPECT_EQ(selector.Get<LevelSelector>().LevelSelectNum(), 2);
}
