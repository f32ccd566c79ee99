#include <functional>

#include "engine/draw/Painter.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "gtest/gtest.h"
#include "tests/DrawnScene.h"

namespace {

constexpr Color Ground{0.0f, 0.0f, 1.0f, 1.0f}, Above{1.0f, 0.0f, 0.0f, 1.0f};
constexpr Rect Screen{-128.0f, -128.0f, 256.0f, 256.0f}, Panel{-90.5f, -80.25f, 183.0f, 161.0f};

class Drawer final : public Renderer {
public:
    std::function<void(DrawList&)> draw;
    void Draw(DrawList& list) override { draw(list); }
};

}  // namespace

TEST(HiddenPaint, OnlyWhatCanBeSeenIsPaintedAndThePictureStaysWhole) {
    DrawnScene scene({256.0f, 256.0f});
    Drawer& drawer = scene.Create("drawer").Add<Drawer>();
    const auto layersWith = [&](const Affine& place, const Paint& paint) {
        drawer.draw = [=](DrawList& list) {
            list.AddStretched(nullptr, {}, Screen, {.color = Ground});
            list.AddStretched(nullptr, {}, {-8.0f, -8.0f, 16.0f, 16.0f}, {.color = Ground});
            list.AddStretched(nullptr, place, Panel, paint);
        };
        return PaintedLayers();
    };
    constexpr float OfScreen = 183.0f * 161.0f / (256.0f * 256.0f), Small = 16.0f * 16.0f / (256.0f * 256.0f);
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
