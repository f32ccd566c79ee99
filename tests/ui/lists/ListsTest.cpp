/*
 * Checks three list widgets by the positions and visibility they produce. The equipment list fills
 * only a part of its cells and makes room for an extra panel, the empty place shows its words
 * depending on the row count, and the paging view settles on a page after a drag. Sizes are set by
 * the tests, so the expected coordinates can be worked out by hand. Frames are run before
 * measuring where a layout or a movement has to settle first.
 */
#include <gtest/gtest.h>

#include "data/save/PlayerData.h"
#include "engine/scene/Template.h"
#include "engine/ui/Layout.h"
#include "tests/TestGame.h"
#include "ui/lists/EmptyPlace.h"
#include "ui/lists/ScrollRectBase.h"
#include "ui/lists/UICircularScrollView.h"
#include "ui/pages/Rows.h"

TEST(EquipmentList, CountsItsCallbackFromOneAndKeepsRoomForItsPanels) {
    TestGame game;
    game.BeginPlaying();
    Object& object = Instantiate("ScrollList");
    RectTransform& content = object.Get<RectTransform>("content");
    content.GetObject().AddChild("cell").Add<RectTransform>().SetSize({100.0f, 120.0f});
    auto& list = object.Add<UICircularScrollView>();
    list.bluepritePanel = content.GetObject().AddChild("blueprints").Add<RectTransform>();
    list.m_PointingFirstArrow = object.AddChild("up");
    list.m_PointingEndArrow = object.AddChild("down");
    auto& cells = object.Get<ListView>();
    cells.cellsPerLine = 3;
    cells.spacing = {10.0f, 10.0f};
    cells.padding = {5.0f, 20.0f};
    int filled = 0;
    list.Init([&](Object& cell, int number) {
        // The number passed in starts at one while the cell names start at zero.
        EXPECT_EQ(cell.name, std::to_string(number - 1));
        ++filled;
    });
    list.ShowList(500);
    // Ten lines of three cells; the rest of the 500 aren't filled yet.
    EXPECT_EQ(filled, 30);
    const RectTransform& fifth = content.GetObject().Get<RectTransform>("4");
    // Cell 4 is in the second column and second line. Its left edge is 5 + 100 + 10 = 115 and its
    // top is -(20 + 120 + 10) = -150. The added half size turns the centre into that corner.
    EXPECT_EQ(fifth.AnchoredPosition() + Vec2(-50.0f, 60.0f), Vec2(115.0f, -150.0f));
    EXPECT_FALSE(list.m_PointingFirstArrow->IsActive());
    EXPECT_TRUE(list.m_PointingEndArrow->IsActive());
    EXPECT_FALSE(list.bluepritePanel->IsActive());

    const float height = content.Height();
    for (int area = 0; area < 10; ++area)
        PlayerData::Instance().data.blueprint[area] = 1;
    list.UpdateList();
    EXPECT_TRUE(list.bluepritePanel->IsActive());
    // The panel takes its room inside the scrolled content, so the content grows by 560 while the
    // number of cells stays the same.
    EXPECT_EQ(content.Height(), height + 560.0f);
}

TEST(EmptyPlace, SpeaksWhileTheListIsEmptyAndOnRequestBelowAFewRows) {
    TestGame game;
    Object& list = Instantiate("ScrollList");
    auto& place = Instantiate("EmptyPlace", &list).Get<EmptyPlace>();
    place.rows = list.FindChild("content");
    place.rows->Add<VerticalLayout>();
    place.rows->AddChild("row").Add<RectTransform>().SetSize({900.0f, 300.0f});
    const auto speaks = [&](std::size_t rows, bool staysBelowRows) {
        ShowRows(*place.rows, rows);
        place.staysBelowRows = staysBelowRows;
        // Gives the new rows time to be laid out before the words are judged.
        game.RunFrames(2);
        return place.GetObject().GetChild("words").IsActive();
    };
    EXPECT_TRUE(speaks(0, false));
    EXPECT_FALSE(speaks(1, false));
    EXPECT_TRUE(speaks(1, true));
    // Measured while the single row from the last call is still there. Y grows upward, so the top
    // of the words has to be below the bottom of that row.
    const Rect words = place.GetObject().Rect()->WorldBox();
    EXPECT_LT(words.y + words.height, place.rows->Child(0).Rect()->WorldBox().y);
    // Even on request the words give way once three rows of 300 are shown.
    EXPECT_FALSE(speaks(3, true));
}

TEST(PagingView, RestsOnThePageThatADragLeadsTo) {
    // A page is 1000 wide. Way is the distance dragged to the left and speed the last movement of
    // the finger; last is the highest page allowed.
    struct Case {
        int pages, last;
        float way, speed;
        int page;
    };
    // Slow drags go to the nearest page: 400 returns to 0, 600 reaches 1 and 1600 reaches 2. A
    // fast flick turns the page after only 100. A drag of 4000 stops at the last allowed page, and
    // a single page stays put.
    for (const Case& drag : {Case{5, 4, 400, 5, 0}, Case{5, 4, 600, 5, 1}, Case{5, 4, 100, 25, 1},
                             Case{5, 4, 1600, 5, 2}, Case{5, 2, 4000, 5, 2}, Case{1, 0, 900, 5, 0}}) {
        TestScene scene;
        Object& object = scene.Create("view");
        object.Add<RectTransform>().SetSize({1000.0f, 500.0f});
        auto& view = object.Add<ScrollRectBase>();
        view.content = object.AddChild("content").Add<RectTransform>();
        view.SetPageGrid(0.0f, drag.pages, true, true);
        view.SetMinAndMaxPageIndex(0, drag.last);
        scene.RunFrames(60);
        // Taken after the view has come to rest, as the final position is measured from here.
        const float start = view.content->AnchoredPosition().x;
        PointerEvent finger;
        view.OnBeginDrag(finger);
        // The drag began at the event's default position, so this offset is the whole way. Moving
        // left is negative and leads to higher pages.
        finger.position.x = -drag.way;
        finger.delta.x = -drag.speed;
        view.OnDrag(finger);
        view.OnEndDrag(finger);
        scene.RunFrames(60);
        EXPECT_EQ(view.GetCurPage(), drag.page) << drag.way;
        EXPECT_NEAR(view.content->AnchoredPosition().x, start - 1000.0f * static_cast<float>(drag.page), 0.5f)
            << drag.way;
    }
}
