#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "tests/TestGame.h"
#include "ui/widgets/TextContentFormat.h"
#include "ui/widgets/UIRectRectFormat.h"

TEST(Formats, ABubbleGrowsWithItsText) {
    TestGame game;
    auto& label = game.Create("label").Add<Text>();
    label.GetObject().Rect()->SetSize({200.0f, 10.0f});
    label.style.wraps = true;
    auto& bubble = game.Create("bubble").Add<UIRectRectFormat>();
    bubble.relateRect = label.GetObject().Rect();
    bubble.leftright = 40.0f;
    const auto sizeAround = [&](const char* text) {
        label.SetText(text);
        game.RunFrames(1);
        return bubble.GetObject().Rect()->Size();
    };
    const Vec2 small = sizeAround("one");
    EXPECT_EQ(small.x, 240.0f);
    EXPECT_GT(sizeAround("one two three four five six seven").y, 2.0f * small.y);
}

TEST(Formats, BlanksStopBreakingLines) {
    TestGame game;
    auto& label = game.Create("label").Add<TextContentFormat>().GetObject().Get<Text>();
    label.SetText("x y z");
    game.RunFrames(1);
    EXPECT_EQ(label.GetText(), "x\u00A0y\u00A0z");
}
