#include "engine/ui/Layout.h"

#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "tests/TestScene.h"

namespace {

RectTransform& AddRect(Object& parent, const char* name, Vec2 size = {100.0f, 100.0f}) {
    RectTransform& rect = parent.AddChild(name).Add<RectTransform>();
    rect.SetSize(size);
    return rect;
}

/// Gives the place within the parent: left, top, width and height, from the upper left corner, with y down.
Rect PlaceIn(const RectTransform& rect) {
    const Rect around = rect.GetObject().Parent()->Rect()->Box(), box = rect.Box();
    const Vec2 place = rect.GetObject().LocalPosition();
    return {place.x + box.x - around.x, around.Top() - place.y - box.Top(), box.width, box.height};
}

}  // namespace

TEST(RectTransform, IsRightAtOnceAfterEverySetter) {
    TestScene scene;
    RectTransform& page = scene.Create("page").Add<RectTransform>();
    page.SetSize({1000.0f, 2000.0f});
    RectTransform& panel = AddRect(page.GetObject(), "panel");
    panel.SetAnchors({0.0f, 1.0f}, {1.0f, 1.0f});
    panel.SetOffsets({50.0f, -300.0f}, {-50.0f, -100.0f});
    EXPECT_EQ(PlaceIn(panel), (Rect{50.0f, 100.0f, 900.0f, 200.0f}));
    EXPECT_EQ(panel.OffsetMax(), (Vec2{-50.0f, -100.0f}));

    RectTransform& corner = AddRect(panel.GetObject(), "corner");
    corner.SetInset(RectEdge::Right, 10.0f, 60.0f);
    corner.SetInset(RectEdge::Top, 20.0f, 40.0f);
    EXPECT_EQ(PlaceIn(corner), (Rect{830.0f, 20.0f, 60.0f, 40.0f}));
    page.SetSize({500.0f, 1000.0f});  // also changes the panel's child
    EXPECT_EQ(PlaceIn(panel), (Rect{50.0f, 100.0f, 400.0f, 200.0f}));
    EXPECT_EQ(PlaceIn(corner), (Rect{330.0f, 20.0f, 60.0f, 40.0f}));
    panel.SetPivot({0.0f, 0.0f});
    EXPECT_EQ(PlaceIn(corner), (Rect{330.0f, 20.0f, 60.0f, 40.0f}));
}

TEST(RectTransform, AgreesWithItsObjectsPlace) {
    TestScene scene;
    RectTransform& page = scene.Create("page").Add<RectTransform>();
    page.SetSize({1000.0f, 1000.0f});
    page.GetObject().SetLocalScale({0.01f, 0.01f});
    RectTransform& coin = AddRect(page.GetObject(), "coin");
    coin.SetAnchors({1.0f, 1.0f}, {1.0f, 1.0f});
    coin.GetObject().SetPosition({2.0f, 3.0f});
    EXPECT_NEAR(coin.AnchoredPosition().x, -300.0f, 0.01f);
    EXPECT_NEAR(coin.WorldCenter().y, 3.0f, 1e-4f);

    RectTransform& shelf = AddRect(page.GetObject(), "shelf", {400.0f, 200.0f});
    coin.GetObject().SetParent(&shelf.GetObject(), KeepPlace::World);
    EXPECT_NEAR(coin.WorldCenter().x, 2.0f, 1e-4f);
    coin.GetObject().SetParent(&page.GetObject(), KeepPlace::Local);
    EXPECT_NEAR(coin.AnchoredPosition().x, 0.0f,
                0.01f);  // the distance from the parent's corner stays the same
    EXPECT_NEAR(coin.WorldCenter().x, 5.0f, 1e-4f);
}

TEST(Layout, PlacesRowsColumnsAndGrids) {
    TestScene scene;
    RectTransform& page = scene.Create("page").Add<RectTransform>();
    page.SetSize({400.0f, 600.0f});
    auto& column = page.GetObject().Add<VerticalLayout>();
    column.padding = {10.0f, 20.0f, 10.0f, 20.0f};
    column.spacing = 5.0f;
    column.fillsAcross = true;
    RectTransform& title = AddRect(page.GetObject(), "title", {50.0f, 80.0f});
    RectTransform& grid = AddRect(page.GetObject(), "grid", {50.0f, 10.0f});
    RectTransform& hidden = AddRect(page.GetObject(), "hidden");
    RectTransform& row = AddRect(page.GetObject(), "row", {50.0f, 50.0f});
    hidden.GetObject().SetActive(false);
    auto& cells = grid.GetObject().Add<GridLayout>();
    cells.cellSize = {100.0f, 60.0f};
    cells.spacing = {20.0f, 10.0f};
    cells.align = ChildAlign::Top;
    grid.GetObject().Add<ContentFitter>();
    for (int i = 0; i < 4; ++i)
        AddRect(grid.GetObject(), "cell");
    auto& across = row.GetObject().Add<HorizontalLayout>();
    across.align = ChildAlign::Right;
    RectTransform& button = AddRect(row.GetObject(), "button", {70.0f, 40.0f});
    scene.RunFrames(2);

    EXPECT_EQ(PlaceIn(title), (Rect{10.0f, 20.0f, 380.0f, 80.0f}));
    EXPECT_EQ(PlaceIn(grid), (Rect{10.0f, 105.0f, 380.0f, 130.0f}));  // three columns, two lines
    EXPECT_EQ(PlaceIn(row), (Rect{10.0f, 240.0f, 380.0f, 50.0f}));
    EXPECT_EQ(PlaceIn(*grid.GetObject().Child(3).Rect()), (Rect{140.0f, 70.0f, 100.0f, 60.0f}));
    EXPECT_EQ(PlaceIn(button).x, 310.0f);
}

TEST(ScrollView, KeepsItsContentInSight) {
    TestScene scene;
    RectTransform& page = scene.Create("page").Add<RectTransform>();
    page.SetSize({500.0f, 500.0f});
    RectTransform& content = AddRect(page.GetObject(), "content", {500.0f, 1500.0f});
    auto& view = page.GetObject().Add<ScrollView>();
    view.content = content;
    view.SetNormalizedPosition({0.0f, 1.0f});
    EXPECT_EQ(PlaceIn(content).y, 0.0f);
    view.SetNormalizedPosition({0.0f, 0.25f});
    EXPECT_EQ(PlaceIn(content).y, -750.0f);
    EXPECT_NEAR(view.NormalizedPosition().y, 0.25f, 1e-4f);
    view.SetVelocity({0.0f, 9000.0f});
    scene.RunSeconds(3.0f);
    EXPECT_NEAR(PlaceIn(content).y, -1000.0f, 1.0f);
    EXPECT_EQ(view.Velocity().y, 0.0f);
}

TEST(ListView, MakesOnlyTheCellsInSight) {
    TestScene scene;
    RectTransform& page = scene.Create("page").Add<RectTransform>();
    page.SetSize({320.0f, 400.0f});
    RectTransform& content = AddRect(page.GetObject(), "content", {320.0f, 100.0f});
    AddRect(content.GetObject(), "cell", {100.0f, 90.0f});
    page.GetObject().Add<ScrollView>().content = content;
    auto& list = page.GetObject().Add<ListView>();
    list.cellsPerLine = 3;
    list.spacing = {10.0f, 10.0f};
    int fills = 0;
    list.fill = [&](Object& cell, int index) {
        cell.name = std::to_string(index);
        ++fills;
    };
    list.Show(1000);
    page.GetObject().Find<ScrollView>()->SetNormalizedPosition({0.0f, 1.0f});
    scene.RunFrames(1);
    EXPECT_EQ(content.Height(), 334.0f * 100.0f - 10.0f);
    EXPECT_EQ(PlaceIn(*list.FindCell(4)->Rect()), (Rect{110.0f, 100.0f, 100.0f, 90.0f}));
    EXPECT_FALSE(list.FindCell(12));
    const Object* pressed = list.FindCell(4);
    list.Refresh();
    EXPECT_EQ(list.FindCell(4), pressed) << "a finger may rest on it";
    list.ScrollToCell(600);
    EXPECT_EQ(list.FindCell(600)->name, "600");
    EXPECT_FALSE(list.FindCell(0));
    list.ScrollToCell(999);
    list.Show(2);
    scene.RunFrames(60);
    EXPECT_TRUE(list.FindCell(1));
    EXPECT_LE(content.GetObject().ChildCount(), 20u);
    EXPECT_LE(fills, 60);
}
