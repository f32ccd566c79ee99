#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TexturePages.h"
#include "tests/DrawnScene.h"
#include "tests/ExpectedErrors.h"

namespace {

constexpr Color Red{1.0f, 0.0f, 0.0f, 1.0f}, Green{0.0f, 1.0f, 0.0f, 1.0f}, Blue{0.0f, 0.0f, 1.0f, 1.0f};
constexpr Color Black{0.0f, 0.0f, 0.0f, 1.0f}, White{};

/// Calls the function with which a test draws.
class Hand final : public Renderer {
public:
    std::function<void(DrawList&)> draw;
    void Draw(DrawList& list) override { draw(list); }
};

/// Draws the objects below its own, as the interface does.
class Frame final : public Renderer {
public:
    Paint around;
    void Draw(DrawList& list) override {
        for (Renderer* renderer : GetObject().FindAllInChildren<Renderer>()) {
            if (renderer != this) renderer->DrawAmongWidgets(list, around);
        }
    }
    bool PaintsBelow() const override { return true; }
};

Pixels Filled(int width, int height, auto colorAt) {
    Pixels pixels;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const Color color = colorAt(x, y);
            for (const float part : {color.r * color.a, color.g * color.a, color.b * color.a, color.a}) {
                pixels.push_back(static_cast<std::uint8_t>(part * 255.0f));
            }
        }
    }
    return pixels;
}

Sprite WholeOf(Texture& texture) {
    Sprite sprite;
    sprite.texture = &texture;
    sprite.size = texture.Size();
    sprite.uvMax = {1.0f, 1.0f};
    sprite.pivot = sprite.size * 0.5f;
    sprite.drawn = {0.0f, 0.0f, sprite.size.x, sprite.size.y};
    return sprite;
}

void ExpectColor(Color found, Color expected, std::string_view where) {
    for (const auto part : {&Color::r, &Color::g, &Color::b}) {
        EXPECT_NEAR(found.*part, expected.*part, 0.012f) << where;
    }
}

/// A scene of 64 x 64 pixels with one object that draws. The origin of the world is in the middle.
class DrawingTest : public testing::Test {
protected:
    Hand& AddHand(std::function<void(DrawList&)> draw) {
        Hand& hand = scene.Create("hand").Add<Hand>();
        hand.draw = std::move(draw);
        return hand;
    }
    Hand& AddSquare(Color color) {
        return AddHand([color](DrawList& list) {
            list.AddStretched(nullptr, {}, {-8, -8, 16, 16}, {color});
        });
    }
    Color Middle() { return TakePicture().At(32, 32); }

    DrawnScene scene{{64.0f, 64.0f}};
};

}  // namespace

TEST_F(DrawingTest, PaintsByLayerThenOrderThenPlaceInTheTree) {
    Hand& red = AddSquare(Red);
    Hand& green = AddSquare(Green);
    Hand& blue = AddSquare(Blue);
    ExpectColor(Middle(), Blue, "the last of the tree");
    blue.GetObject().SetSiblingIndex(0);
    ExpectColor(Middle(), Green, "moved within the tree");
    red.sortingOrder = 1;
    ExpectColor(Middle(), Red, "a higher order");
    green.sortingLayer = SortingLayer::Floor;
    ExpectColor(Middle(), Green, "a higher layer");
    green.GetObject().SetActive(false);
    ExpectColor(Middle(), Red, "the highest is gone");
}

TEST_F(DrawingTest, WhatLiesBelowACanvasIsPaintedByItAlone) {
    Object& frame = scene.Create("frame");
    Paint& around = frame.Add<Frame>().around;
    Hand& inside = AddSquare({0.5f, 0.0f, 0.0f, 0.5f});
    inside.sortingLayer = SortingLayer::Above;
    inside.GetObject().SetParent(&frame);
    AddSquare(Green);
    ExpectColor(Middle(), Green, "its own layer doesn't count there");
    frame.SetAsLastSibling();
    ExpectColor(Middle(), {0.25f, 0.5f, 0.0f, 1.0f}, "once over the green");
    around.color.a = 0.5f;
    ExpectColor(Middle(), {0.125f, 0.75f, 0.0f, 1.0f}, "fading with all around it");
}

TEST_F(DrawingTest, TintsAreExact) {
    Texture texture(16, 16, Filled(16, 16, [](int, int) { return Color{1.0f, 0.5f, 0.0f, 1.0f}; }));
    const Sprite orange = WholeOf(texture);
    const struct {
        Paint paint;
        Color expected;
        std::string_view what;
    } cases[] = {
        {{}, {1.0f, 0.5f, 0.0f, 1.0f}, "plain"},
        {{{0.5f, 1.0f, 1.0f, 1.0f}}, {0.5f, 0.5f, 0.0f, 1.0f}, "tinted"},
        {{White.WithAlpha(0.5f)}, {0.5f, 0.25f, 0.5f, 1.0f}, "half clear over blue"},
        {{White, 1.0f}, {0.595f, 0.595f, 0.595f, 1.0f}, "gray"},
        {{Red, 0.0f, 1.0f}, White, "a flash is white even on a tint"},
        {{White, 0.0f, 0.0f, true}, {1.0f, 0.5f, 1.0f, 1.0f}, "added to blue"},
    };
    for (const auto& [paint, expected, what] : cases) {
        Object& object = AddHand([&](DrawList& list) {
                             list.AddStretched(nullptr, {}, {-32, -32, 64, 64}, {Blue});
                             list.Add(&orange, {}, paint);
                         }).GetObject();
        ExpectColor(Middle(), expected, what);
        object.DestroyNow();
    }
}

TEST_F(DrawingTest, ClipsCutWhateverIsDrawnAndNarrowEachOther) {
    AddHand([](DrawList& list) {
        list.PushClip({-20, -20, 30, 40});
        list.PushClip({-10, -30, 60, 60});
        list.AddStretched(nullptr, Affine::From({}, 45.0f, {1.0f, 1.0f}), {-30, -30, 60, 60}, {Red});
        list.PopClip();
        list.AddStretched(nullptr, {}, {-32, -4, 64, 8}, {Green});
        list.PopClip();
        list.AddStretched(nullptr, {}, {12, -4, 4, 8}, {Blue});
    });
    const Picture picture = TakePicture();
    const std::tuple<int, int, Color> places[] = {
        {32 - 10, 32 + 10, Red}, {32 - 11, 32 + 10, Black}, {32 + 9, 32 + 10, Red}, {32 + 10, 32 + 10, Black},
        {32 - 20, 32, Green},    {32 - 21, 32, Black},      {32 + 9, 32, Green},    {32 + 10, 32, Black},
        {32 + 13, 32, Blue},     {32, 32 + 19, Red},        {32, 32 + 20, Black}};
    for (const auto& [x, y, color] : places) {
        ExpectColor(picture.At(x, y), color, std::to_string(x) + ", " + std::to_string(y));
    }
}

TEST_F(DrawingTest, OnlyTheMiddleOfAFrameIsStretchedAndNoSeamShows) {
    const auto isBorder = [](int x, int y) { return x < 4 || x >= 12 || y < 4 || y >= 12; };
    Texture texture(16, 16, Filled(16, 16, [&](int x, int y) { return isBorder(x, y) ? Red : Green; }));
    Sprite sprite = WholeOf(texture);
    sprite.left = sprite.right = sprite.top = sprite.bottom = 4.0f;
    AddHand([&](DrawList& list) {
        list.AddStretched(&sprite, {}, {-28, -20, 56, 40});
        list.AddStretched(&sprite, {}, {-30.3f, 24.7f, 59.1f, 3.4f});
    });
    const Picture picture = TakePicture();
    for (int x = 4; x < 60; ++x) {
        for (int y = 12; y < 52; ++y) {
            const Color found = picture.At(x, y);
            EXPECT_NEAR(found.r + found.g, 1.0f, 0.02f) << "a seam at " << x << ", " << y;
        }
        EXPECT_NEAR(picture.At(x, 58).r + picture.At(x, 58).g, 1.0f, 0.02f) << "a low box at " << x;
    }
    for (const int place : {4, 6, 57, 59})
        ExpectColor(picture.At(place, 32), Red, "a border keeps its width");
    for (const int place : {14, 32, 49})
        ExpectColor(picture.At(place, 32), Green, "the middle is stretched");
}

TEST_F(DrawingTest, APictureWithoutBordersShowsAllOfItselfAtAnySize) {
    Texture texture(16, 16, Filled(16, 16, [](int x, int) { return x < 8 ? Red : Green; }));
    const Sprite halves = WholeOf(texture);
    AddHand([&](DrawList& list) {
        list.AddStretched(&halves, {}, {-4, -4, 8, 8});
        list.AddStretched(&halves, {}, {-32, 8, 64, 16});
    });
    const Picture picture = TakePicture();
    for (const int y : {32, 48}) {
        ExpectColor(picture.At(29, y), Red, "its left half");
        ExpectColor(picture.At(34, y), Green, "its right half");
    }
}

TEST_F(DrawingTest, TexturesKeepTheirPlaceWhenMoreCome) {
    constexpr Color Colors[] = {Red, Green, Blue, White, {1.0f, 1.0f, 0.0f, 1.0f}};
    std::vector<std::unique_ptr<Texture>> textures;
    std::vector<Sprite> sprites;
    AddHand([&](DrawList& list) {
        for (std::size_t i = 0; i < sprites.size(); ++i) {
            const Vec2 middle{-20.0f + 10.0f * static_cast<float>(i), 0.0f};
            list.Add(&sprites[i], {{0.004f, 0.0f}, {0.0f, 0.004f}, middle});
            list.PushClip({middle.x - 4.0f, 10.0f, 8.0f, 8.0f});
            list.Add(&sprites[i], {{0.4f, 0.0f}, {0.0f, 0.4f}, middle});
            list.PopClip();
        }
    });
    for (const Color color : Colors) {  // each is so large that it needs its own texture page
        textures.push_back(std::make_unique<Texture>(
            2000, 1500, [color] { return Filled(2000, 1500, [color](int, int) { return color; }); }));
        sprites.push_back(WholeOf(*textures.back()));
        const Picture picture = TakePicture();
        for (std::size_t i = 0; i < sprites.size(); ++i) {
            const int x = 12 + 10 * static_cast<int>(i);
            ExpectColor(picture.At(x, 32), Colors[i], "texture " + std::to_string(i) + ", tiny");
            ExpectColor(picture.At(x, 46), Colors[i], "texture " + std::to_string(i) + ", small");
        }
    }
}

TEST(Camera, LeadsFromTheWorldToTheScreenAndBack) {
    DrawnScene scene({1080.0f, 2160.0f});
    EXPECT_EQ(FindMainCamera()->PixelsPerUnit(), 1.0f);
    Camera& camera = scene.Create("battle").Add<Camera>();
    camera.size = 10.0f;
    camera.GetObject().SetPosition({3.0f, 4.0f});
    ASSERT_EQ(FindMainCamera(), &camera);
    EXPECT_EQ(camera.VisibleRect(), (Rect{-2.0f, -6.0f, 10.0f, 20.0f}));
    EXPECT_EQ(camera.ToScreen({-2.0f, 14.0f}), (Vec2{0.0f, 2160.0f}));
    EXPECT_EQ(camera.ToWorld({540.0f, 0.0f}), (Vec2{3.0f, -6.0f}));
    camera.GetObject().DestroyNow();
    EXPECT_EQ(FindMainCamera()->PixelsPerUnit(), 1.0f);
}

TEST(Picture, TellsWhenItCannotBeWritten) {
    ExpectedErrors::Expect("can't write /nowhere/shot.png");
    EXPECT_FALSE(SavePicture({1, 1, Pixels(4)}, "/nowhere/shot.png"));
}

TEST_F(DrawingTest, APictureIsLoadedOnceAPartOfItShows) {
    int loads = 0;
    Texture texture(16, 16, [&] {
        ++loads;
        return Filled(16, 16, [](int x, int) { return x < 8 ? Red : Green; });
    });
    const Sprite sprite = WholeOf(texture);
    Vec2 place{20.0f, 0.0f};
    AddHand([&](DrawList& list) {
        list.PushClip({-8.0f, -8.0f, 16.0f, 16.0f});
        list.Add(&sprite, Affine::From(place, 0.0f, {1.0f, 1.0f}));
        list.PopClip();
    });
    ExpectColor(Middle(), Black, "beside the clip");
    EXPECT_EQ(loads, 0);
    place.x = 6.0f;
    ExpectColor(TakePicture().At(36, 32), Red, "half in the clip");
    ExpectColor(TakePicture().At(41, 32), Black, "beyond it");
    EXPECT_EQ(loads, 1);
}

TEST_F(DrawingTest, FullPagesKeepWhatIsSeenInsteadOfGrowing) {
    int loads = 0;
    Texture small(64, 64, [&] {
        ++loads;
        return Filled(64, 64, [](int, int) { return Red; });
    });
    const Sprite red = WholeOf(small);
    Sprite behind;
    AddHand([&](DrawList& list) {
        list.Add(&behind, {});
        list.Add(&red, {{0.5f, 0.0f}, {0.0f, 0.5f}, {}});
    });
    const int capacity = AllTexturePages().Capacity();
    std::vector<std::unique_ptr<Texture>> pages;
    for (int i = 0; i < 3 * capacity; ++i) {
        const bool isWhite = i % 2 == 0;
        pages.push_back(std::make_unique<Texture>(
            2048, 2500, [isWhite] { return Pixels(std::size_t{2048} * 2500 * 4, isWhite ? 255 : 0); }));
        behind = WholeOf(*pages.back());
        const Picture picture = TakePicture();
        ExpectColor(picture.At(32, 32), Red, "before page " + std::to_string(i));
        ExpectColor(picture.At(2, 2), isWhite ? White : Black, "page " + std::to_string(i));
    }
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(AllTexturePages().Capacity(), capacity);
}

TEST_F(DrawingTest, PicturesThatFitTogetherNeedNoFurtherPage) {
    const int capacity = AllTexturePages().Capacity();
    std::vector<std::unique_ptr<Texture>> textures;
    std::vector<Sprite> sprites;
    for (const int height : {1000, 1500}) {  // one of each fills a page, but the low ones are drawn first
        for (int i = 0; i < capacity; ++i) {
            textures.push_back(std::make_unique<Texture>(
                2048, height, [height] { return Pixels(std::size_t{2048} * height * 4, 255); }));
            sprites.push_back(WholeOf(*textures.back()));
        }
    }
    AddHand([&](DrawList& list) {
        for (const Sprite& sprite : sprites)
            list.Add(&sprite, {});
    });
    TakePicture();
    EXPECT_EQ(AllTexturePages().Capacity(), capacity);
}
