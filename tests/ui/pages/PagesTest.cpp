/*
 * Puts the page system through its cases: opening, closing, queueing and layering of pages, tips,
 * confirmations and the loading page. Requests go through GUIManager or straight to the UIManager
 * registry, whose state the tests then read. A page may need some frames to load, so most tests
 * run a few between the request and the check, and those about hasty callers deliberately run
 * none. Errors that a test provokes are announced to ExpectedErrors beforehand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "core/EventCenter.h"
#include "core/boot/SceneRegistry.h"
#include "data/save/PlayerData.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Button.h"
#include "engine/ui/Motions.h"
#include "engine/ui/Newcomers.h"
#include "engine/ui/Text.h"
#include "meta/shop/offers/OfferPopup.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "ui/UIEvent.h"
#include "ui/common/ConfirmView.h"
#include "ui/common/LoadingView.h"
#include "ui/common/TipView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"
#include "ui/pages/Uncovered.h"

using testing::ElementsAre;

namespace {

class Pages : public testing::Test {
protected:
    Pages() { gui.Init(); }

    // Declared before the two references, so the game already exists when they ask for their
    // singletons.
    TestGame game;
    GUIManager& gui = GUIManager::Instance();
    UIManager& registry = UIManager::Instance();
};

/// The calls that a page has received
std::vector<std::string> story;
// Writes each call into the global `story`, which outlives a test and therefore has to be cleared
// before use. OnClose records first and then hands over to BaseWindow.
struct StoryPage final : BaseWindow {
    void OnCreate() override {}
    void InitProperty() override { story.emplace_back("init"); }
    void OnShow() override { story.emplace_back("show"); }
    void OnClose() override {
        story.emplace_back("close");
        BaseWindow::OnClose();
    }
};

// Fails at the moment when the page above it goes away, which is when OnUncovered is called.
struct FaultyPage final : BaseWindow, Uncovered {
    void OnCreate() override {}
    void OnUncovered() override { throw std::runtime_error("the table lacks a row"); }
};

}  // namespace

TEST_F(Pages, WhoeverClosesOneGoesOnAlthoughTheOneBelowCannotShowAnew) {
    // The faulty page is placed straight on the bottom layer, so closing the page above uncovers
    // it. Its exception may only be logged; if it escaped, CloseUI would fail for a caller who has
    // nothing to do with the shop.
    registry.GetTargetWindowRoot(UIWindowType::Bottom).AddChild("shop").Add<FaultyPage>();
    gui.ShowUI(UIName::WaitView);
    game.RunFrames(3);
    ExpectedErrors::Expect("the table lacks a row");
    EXPECT_NO_THROW(gui.CloseUI(UIName::WaitView));
}

// Closing takes the window off the registry's open ones immediately, while an Afterimage plays its
// departure. Reopening must remove that image at once, and without reopening it has to vanish by
// itself within 30 frames.
TEST_F(Pages, AClosedWindowIsGoneAtOnceButIsSeenToLeave) {
    const auto afterimages = [this] { return registry.GetObject().FindAllInChildren<Afterimage>().size(); };
    gui.ShowDynamicInfoPopup("?", "!");
    game.RunFrames(30);
    gui.CloseUI(UIName::DynamicInfoPopup);
    EXPECT_FALSE(registry.IsOpen(UIName::DynamicInfoPopup));
    EXPECT_EQ(afterimages(), 1u);

    gui.ShowDynamicInfoPopup("?", "!");
    game.RunFrames(1);
    EXPECT_EQ(afterimages(), 0u) << "it is there again itself";
    game.RunFrames(30);
    // Parts that pop in must end at full scale even if the window was reopened in the middle of
    // its departure.
    for (const PopIn* part : gui.GetUI(UIName::DynamicInfoPopup)->FindAllInChildren<PopIn>())
        EXPECT_EQ(part->GetObject().LocalScale(), (Vec2{1.0f, 1.0f}));

    gui.CloseUI(UIName::DynamicInfoPopup);
    game.RunFrames(30);
    EXPECT_EQ(afterimages(), 0u);
}

// Layer roots come into being when they are asked for, so they have to be sorted in among the
// existing ones; otherwise the order of the requests would decide what covers what.
TEST_F(Pages, LayersLieInTheOrderOfTheirNumbers) {
    for (const UIWindowType layer : {UIWindowType::Popup, UIWindowType::Bottom, UIWindowType::Top}) {
        registry.GetTargetWindowRoot(layer);
    }
    std::vector<std::string> names;
    const Object& root = registry.GetObject();
    for (std::size_t i = 0; i < root.ChildCount(); ++i)
        names.push_back(root.Child(i).name);
    EXPECT_THAT(names, ElementsAre("2", "300", "800"));
}

TEST_F(Pages, EveryNameOpensOnItsLayer) {
    game.BeginPlaying();
    // A copy, because the rows that cannot stay open here are erased from it.
    std::vector<PageRow> rows(PageTable.begin(), PageTable.end());
    // Two of these pages only open in a battle, and the menu closes the third.
    std::erase_if(rows, [](const PageRow& row) {
        return row.name == UIName::GameView || row.name == UIName::TrapEditView ||
               row.name == UIName::WaitView;
    });
    PlayerData::Instance().data.levelPoint = 1;  // without a choice to make, the level-up closes at once
    for (const PageRow& row : rows)
        gui.ShowUI(row.name);
    game.RunFrames(3);
    for (const PageRow& row : rows) {
        if (row.name == UIName::DailyMissionTips) continue;     // closes itself when it has nothing to tell
        if (row.name == UIName::FunctionUnlockPopup) continue;  // does the same
        if (gui.GetUI(row.name)->Find<OfferPopup>()) continue;  // so does an offer the player lacks
        ASSERT_TRUE(registry.IsOpen(row.name)) << NameOf(row.name);
        // A layer's root is named after the layer's number, so the parent's name tells where the
        // page has landed.
        EXPECT_EQ(gui.GetUI(row.name)->Parent()->name, std::to_string(static_cast<int>(row.layer)));
    }
}

TEST_F(Pages, TheOpenersCallbackComesBeforeOnShow) {
    story.clear();
    // The loader waits one frame before it answers, which gives the test a span in which the page
    // is asked for but not there yet.
    registry.RegistPage("story", [this](PageKey) -> Task<Ref<Object>> {
        Object& page = registry.GetObject().AddChild("1");
        page.Add<RectTransform>();
        page.Add<StoryPage>();
        co_await NextFrame();
        co_return &page;
    });
    const auto open = [&](const char* name) {
        // The name is captured by value because the callback may run after `open` has returned.
        registry.OpenPage("story", [name](Object&) { story.emplace_back(name); });
    };
    open("first");
    open("dropped while it loads");
    game.RunFrames(2);
    open("second");
    registry.ClosePage("story");
    registry.ClosePage("story");
    // The first request runs init, its callback and show; the callback of the second, made during
    // the load, is dropped. Once the page is loaded, a request runs its callback and show at once,
    // without init. Closing twice records a single close.
    EXPECT_THAT(story, ElementsAre("init", "first", "show", "second", "show", "close"));

    story.clear();
    // With `true` the page itself goes, not just its display: close is recorded again although it
    // was closed already, and the next opening starts with init. The close requested during that
    // load takes effect only after show, so the page still sees its calls in full.
    registry.ClosePage("story", true);
    open("hasty");
    registry.ClosePage("story");
    game.RunFrames(2);
    EXPECT_THAT(story, ElementsAre("close", "init", "hasty", "show", "close")) << "closed while it loads";
}

TEST_F(Pages, OnlyAPageThatWasAskedForTakesTapsAtOnce) {
    gui.ShowUI(UIName::WaitView);
    {
        // The mark lives only for this block, while the page loads later. The request therefore
        // has to remember that it answered a touch.
        const AnswerToTouch click;
        gui.ShowUI(UIName::DynamicInfoPopup);
    }
    game.RunFrames(3);
    EXPECT_TRUE(IsGuarded(*gui.GetUI(UIName::WaitView)));
    EXPECT_FALSE(IsGuarded(*gui.GetUI(UIName::DynamicInfoPopup)));
    gui.ShowUI(UIName::DynamicInfoPopup);
    EXPECT_FALSE(IsGuarded(*gui.GetUI(UIName::DynamicInfoPopup))) << "it was there before";
    // The guard on the page that nobody tapped for is temporary and must be gone after half a
    // second.
    game.RunSeconds(0.5f);
    EXPECT_FALSE(IsGuarded(*gui.GetUI(UIName::WaitView)));
}

// No frame runs between the calls, so all of them meet a page that is still loading. WaitView ends
// with a close and stays shut, ShadeView ends with an open and appears.
TEST_F(Pages, OfOpenAndCloseDuringALoadTheLastWins) {
    gui.ShowUI(UIName::WaitView);
    gui.CloseUI(UIName::WaitView);
    gui.ShowUI(UIName::ShadeView);
    gui.CloseUI(UIName::ShadeView);
    gui.ShowUI(UIName::ShadeView);
    game.RunFrames(3);
    EXPECT_FALSE(registry.IsOpen(UIName::WaitView));
    EXPECT_TRUE(registry.IsOpen(UIName::ShadeView));
}

TEST_F(Pages, CanBeOpenedAgainAfterAFailedLoad) {
    int tries = 0;
    registry.RegistPage("broken", [&](PageKey) -> Task<Ref<Object>> {
        co_await NextFrame();
        // Throwing after the wait makes the load fail in a later frame rather than inside
        // OpenPage. If the registry still took the page for loading afterwards, the second request
        // would never start the loader again.
        if (++tries == 1) throw std::runtime_error("no such page today");
        co_return &registry.GetObject().AddChild("1");
    });
    ExpectedErrors::Expect("no such page today");
    registry.OpenPage("broken");
    game.RunFrames(2);
    registry.OpenPage("broken");
    game.RunFrames(2);
    EXPECT_TRUE(registry.IsOpen("broken"));
}

TEST_F(Pages, AFaultOfTheOpenerReachesNeitherItsCallerNorThePage) {
    ExpectedErrors::Expect("no content");
    // In the first round the callback runs when the load ends, in the second the page is already
    // loaded and it runs within ShowUI itself. Both ways must keep the exception from the caller
    // and leave the page open.
    for (const char* state : {"loading", "loaded"}) {
        EXPECT_NO_THROW(
            gui.ShowUI(UIName::ShadeView, [](Object&) { throw std::runtime_error("no content"); }));
        game.RunFrames(3);
        EXPECT_TRUE(registry.IsOpen(UIName::ShadeView)) << state;
        gui.CloseUI(UIName::ShadeView);
    }
}

// The second page must not begin to load while the first is open; only closing the first lets it
// in.
TEST_F(Pages, QueuedPagesWaitForTheOneBefore) {
    for (const UIName name : {UIName::ShadeView, UIName::WaitView})
        gui.AddShowQueueUI(name);
    game.RunFrames(3);
    EXPECT_FALSE(registry.IsLoad(UIName::WaitView));
    gui.CloseUI(UIName::ShadeView);
    game.RunFrames(3);
    EXPECT_TRUE(registry.IsOpen(UIName::WaitView));
}

TEST_F(Pages, ATipIsGoneAfterASecondAlsoWhilePaused) {
    // With the time scale at 0 the game stands still, so tips have to run on unscaled time.
    Time().SetScale(0.0f);
    gui.ShowTipView("first");
    game.RunSeconds(0.5f);
    gui.ShowTipView("second");
    const auto visible = [&] {
        std::vector<std::string> texts;
        for (const TipView* tip : registry.GetObject().FindAllInChildren<TipView>()) {
            if (!tip->IsIdle()) texts.push_back(tip->GetObject().FindInChildren<Text>()->GetText());
        }
        return texts;
    };
    EXPECT_THAT(visible(), ElementsAre("first", "second"));
    // Now "first" is 1.1 s old and gone, while "second" is 0.6 s old and still there.
    game.RunSeconds(0.6f);
    EXPECT_THAT(visible(), ElementsAre("second"));
    game.RunSeconds(0.5f);
    EXPECT_THAT(visible(), ElementsAre());
    gui.ShowTipView("third");
    // Both earlier tips are idle by now, so the third one has to reuse one of them instead of
    // adding another.
    EXPECT_EQ(registry.GetObject().FindAllInChildren<TipView>().size(), 2u);
}

// Every text has to stay for more than 2 s and less than 4 s. The English one has 70 characters
// and the Chinese one 15, so a fixed time per character cannot satisfy both.
TEST_F(Pages, ALongTipStaysAsLongAsItTakesToRead) {
    for (const char* text :
         {"The payment awaits approval. Your purchase arrives once it is through.",
          "支払いは承認待ちです。完了すると商品が届きます。", "付款等待确认，完成后即可到账。"}) {
        gui.ShowTipView(text);
        game.RunSeconds(2.0f);
        EXPECT_FALSE(gui.FindLatestTip()->IsIdle()) << text;
        game.RunSeconds(2.0f);
        EXPECT_TRUE(gui.FindLatestTip()->IsIdle()) << text;
    }
}

TEST_F(Pages, TwoTipsAtOnceAreBothSeenAlsoWhenTheyAreTheFirst) {
    gui.ShowTipView("first");
    gui.ShowTipView("one\ntwo\nthree\nfour");
    game.RunSeconds(0.5f);
    std::vector<Rect> boxes;
    for (const TipView* tip : registry.GetObject().FindAllInChildren<TipView>()) {
        const Text& text = *tip->GetObject().FindInChildren<Text>();
        boxes.push_back(text.GetObject().Parent()->Rect()->WorldBox());
        // The box has to grow with its text, or the four lines would spill over its edge.
        EXPECT_GE(text.GetRect().Height(), text.PreferredSize().y) << text.GetText();
    }
    ASSERT_EQ(boxes.size(), 2u);
    // Here y is the lower edge, so the older box has to end below the point where the newer one
    // begins.
    EXPECT_LT(boxes[0].Top(), boxes[1].y) << "the newer one lies above";
}

// Each new tip must start at the same height, whatever is still on show. Three are alive together
// here, since they come 0.3 s apart and last a second.
TEST_F(Pages, TipsInARowBeginAtTheSamePlaceAndMakeRoom) {
    gui.ShowTipView("first");
    game.RunSeconds(2.0f);
    std::vector<float> heights;
    for (int i = 0; i < 3; ++i) {
        gui.ShowTipView("number " + std::to_string(i));
        heights.push_back(gui.FindLatestTip()->GetObject().Position().y);
        game.RunSeconds(0.3f);
    }
    EXPECT_THAT(heights, testing::Each(testing::FloatEq(heights.front())));

    game.RunSeconds(1.0f);
    for (const char* text : {"three", "at", "once", "once"})  // the same again begins anew
        gui.ShowTipView(text);
    game.RunSeconds(0.3f);
    std::set<float> places;
    // A set of heights shrinks when two tips overlap. Three different texts have to give three
    // places, the repeated "once" none of its own.
    for (const TipView* tip : registry.GetObject().FindAllInChildren<TipView>())
        places.insert(tip->GetObject().FindInChildren<Text>()->GetObject().Position().y);
    EXPECT_EQ(places.size(), 3u);
}

TEST_F(Pages, OnlyConfirmingRunsTheAction) {
    int confirmed = 0;
    // Opens the question, checks which of the two button faces the mode shows, and presses the
    // named button. The page must be inactive straight after the click, with no frame in between.
    const auto ask = [&](ConfirmModel mode, const char* button) {
        gui.ShowConfirmView(
            "Sure?", [&] { ++confirmed; }, mode, 120);
        game.RunFrames(3);
        Object& page = *gui.GetUI(UIName::ConfirmView);
        EXPECT_EQ(page.FindBelow("buy")->IsActive(), mode == ConfirmModel::Gem);
        EXPECT_EQ(page.FindBelow("txt_confirm")->IsActive(), mode == ConfirmModel::None);
        page.FindBelow(button)->Find<Button>()->Click();
        EXPECT_FALSE(page.IsActive());
    };
    ask(ConfirmModel::None, "cancelBtn");
    EXPECT_EQ(confirmed, 0);
    ask(ConfirmModel::Gem, "confirmBtn");
    EXPECT_EQ(confirmed, 1);
}

TEST_F(Pages, TheLoadingPageLeavesNoFrameOfANewSceneUncovered) {
    game.BeginPlaying();
    OpenScene("Menu");
    // Checked before every frame: until the menu is open, the loading page has to cover the scene.
    // The limit of 10 frames ends the loop if the menu never comes.
    for (int frame = 0; !UIManager::Instance().IsOpen(UIName::MenuView); ++frame) {
        ASSERT_LT(frame, 10);
        EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::LoadingView)) << frame;
        game.RunFrames(1);
    }
    game.RunFrames(2);
    EXPECT_FALSE(UIManager::Instance().IsOpen(UIName::LoadingView));
}

TEST_F(Pages, TheLoadingBarKeepsItsEndForTheEnd) {
    gui.ShowUI(UIName::LoadingView);
    game.RunFrames(3);
    auto& page = *gui.GetUI(UIName::LoadingView)->Find<LoadingView>();
    const RectTransform& bar = *page.GetObject().FindBelow("bar")->Rect();
    // Progress fills only 810 of the 900 units, so 0.5 gives 405, and a minimum of 50 keeps the
    // bar visible at 0. The last 90 units are left for isOverShow.
    for (const auto& [progress, width] :
         {std::pair{0.0f, 50.0f}, std::pair{0.5f, 405.0f}, std::pair{1.0f, 810.0f}}) {
        page.SetProgress(progress);
        EXPECT_NEAR(bar.Width(), width, 0.01f);
    }
    page.isOverShow = true;
    game.RunSeconds(0.5f);
    EXPECT_NEAR(bar.Width(), 900.0f, 0.01f);

    gui.CloseUI(UIName::LoadingView);  // battles close it, and their result opens it again
    // The same page object is shown again, so it has to forget both its old progress and
    // isOverShow; otherwise the bar would start out full.
    page.Show();
    game.RunSeconds(0.5f);
    EXPECT_NEAR(bar.Width(), 50.0f, 0.01f) << "it must not run ahead and jump back";
}

TEST_F(Pages, GoOnWithoutTheNodesThatTheirTemplateMisspells) {
    ExpectedErrors::Expect("ConfirmView finds no node \"confirmBtn\"");
    ExpectedErrors::Expect("ConfirmView finds no node");
    Object& page = CurrentScene().Create("page");
    // The page has no child nodes, so the button clicked below exists only if ConfirmView makes up
    // for the ones it misses. The test has no other check: it passes if nothing breaks and only
    // the announced errors are logged.
    page.Add<RectTransform>();
    page.Add<ConfirmView>().Show("Sell it?", [] {});
    page.FindBelow("confirmBtn")->Find<Button>()->Click();
}
