#include <cstdlib>
#include <functional>
#include <string>

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "gtest/gtest.h"
#include "tests/DrawnScene.h"

namespace {

constexpr Color Ground{0.0f, 0.0f, 1.0f, 1.0f}, Above{1.0f, 0.0f, 0.0f, 1.0f};
constexpr float Side = 256.0f;
constexpr Rect Left{-128.0f, -128.0f, 128.0f, Side}, Right{0.0f, -128.0f, 128.0f, Side};
constexpr Rect Panel{-90.5f, -80.25f, 183.0f, 161.0f};

class Drawer final : public Renderer {
public:
    std::function<void(DrawList&)> draw;
    void Draw(DrawList& list) override { draw(list); }
};

/// Fills the screen with two boxes, which are painted like anything else.
void Fill(DrawList& list, Color color) {
    for (const Rect& half : {Left, Right})
        list.AddStretched(nullptr, {}, half, {.color = color});
}

}  // namespace

TEST(HiddenPaint, OnlyWhatCanBeSeenIsPaintedAndThePictureStaysWhole) {
    DrawnScene scene({Side, Side});
    Drawer& drawer = scene.Create("drawer").Add<Drawer>();
    const auto layersWith = [&](const Affine& place, const Paint& paint) {
        drawer.draw = [=](DrawList& list) {
            Fill(list, Ground);
            list.AddStretched(nullptr, {}, {-8.0f, -8.0f, 16.0f, 16.0f}, {.color = Ground});
            list.AddStretched(nullptr, place, Panel, paint);
        };
        return PaintedLayers();
    };
    constexpr float OfScreen = 183.0f * 161.0f / (Side * Side), Small = 16.0f * 16.0f / (Side * Side);
    const float all = 1.0f + Small + OfScreen;

    EXPECT_NEAR(layersWith({}, {.color = Above.WithAlpha(0.9f)}), all, 0.01f) << "shows what is below";
    EXPECT_NEAR(layersWith({}, {.color = Above, .isAdditive = true}), all, 0.01f) << "only adds light";
    EXPECT_GT(layersWith(Affine::From({}, 3.0f, {1.0f, 1.0f}), {.color = Above}), all - 0.01f) << "slanted";

    EXPECT_LT(layersWith({}, {.color = Above}), 1.1f) << "an opaque panel hides what lies below it";
    const Picture picture = TakePicture();
    for (int y = 0; y < 256; ++y) {
        for (int x = 0; x < 256; ++x) {
            const bool isPanel =
                Panel.Contains({static_cast<float>(x) - 127.5f, static_cast<float>(y) - 127.5f});
            const Color color = picture.At(x, y);
            ASSERT_EQ(color.r, isPanel ? 1.0f : 0.0f) << x << ", " << y;
            ASSERT_EQ(color.b, isPanel ? 0.0f : 1.0f) << x << ", " << y << ": a gap or an overlap";
        }
    }
}

TEST(HiddenPaint, WhatLiesBelowVeilsLooksAsIfTheyWerePainted) {
    DrawnScene scene({Side, Side});
    FindMainCamera()->background = {0.2f, 0.4f, 0.8f, 1.0f};
    Drawer& drawer = scene.Create("drawer").Add<Drawer>();
    const auto layersWith = [&](bool hasLight, const std::function<void(DrawList&, Color)>& veil) {
        drawer.draw = [=](DrawList& list) {
            list.AddStretched(nullptr, {}, {-100.0f, -100.0f, 120.0f, 120.0f}, {.color = Ground});
            list.AddStretched(nullptr, {}, Panel, {.color = Above.WithAlpha(0.5f), .isAdditive = hasLight});
            veil(list, {0.1f, 0.9f, 0.2f, 0.6f});
            list.AddStretched(nullptr, {}, {-50.0f, -120.0f, 60.0f, 200.0f},
                              {.color = Above.WithAlpha(0.7f)});
            veil(list, {0.8f, 0.7f, 0.6f, 0.3f});
        };
        return PaintedLayers();
    };
    const auto fillAtOnce = [](DrawList& list, Color color) {
        list.AddStretched(nullptr, {}, {-130.0f, -128.0f, 260.0f, Side}, {.color = color});
    };
    for (const bool hasLight : {false, true}) {
        const float painted = layersWith(hasLight, Fill);
        const Picture wanted = TakePicture();
        EXPECT_NEAR(layersWith(hasLight, fillAtOnce), painted - (hasLight ? 0.0f : 2.0f), 0.01f);
        const Picture picture = TakePicture();
        for (std::size_t i = 0; i < picture.pixels.size(); ++i)
            ASSERT_LE(std::abs(picture.pixels[i] - wanted.pixels[i]), 2) << "byte " << i;
    }
}
