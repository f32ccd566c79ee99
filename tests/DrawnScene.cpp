#include "tests/DrawnScene.h"

#include <gtest/gtest.h>

#include "engine/draw/Camera.h"

DrawnScene::DrawnScene(Vec2 size) {
    static const std::unique_ptr<Window>& window =
        *new std::unique_ptr<Window>(Window::Open("tests", 64, 64));
    EXPECT_TRUE(window);
    SetScreenSize(size);
    Camera& camera = Create("camera").Add<Camera>();
    camera.size = size.y * 0.5f;
    camera.background = {0.0f, 0.0f, 0.0f, 1.0f};
}

void DrawnScene::SoilTexturePage() {
    constexpr int Width = 2048, Height = 2560;
    Texture white(Width, Height, Pixels(std::size_t{Width} * Height * 4, 255));
    Texture::ReleaseAll();
    white.GetSpot(1.0f);
    Texture::FinishLoading();
    Texture::ReleaseAll();
}

DrawnScene::~DrawnScene() {
    SetScreenSize({1080.0f, 2340.0f});
}
