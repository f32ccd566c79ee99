#include <gtest/gtest.h>

#include "tests/TestScene.h"
#include "ui/widgets/ButtonHoldPress.h"
#include "ui/widgets/LongPressButton.h"

TEST(LongPressButton, GoesOnWhileItIsHeld) {
    TestScene scene;
    auto& button = scene.Create("plus").Add<LongPressButton>();
    int presses = 0;
    button.OnPress += [&] { ++presses; };
    button.OnPointerDown({});
    scene.RunSeconds(0.35f);
    EXPECT_EQ(presses, 3);

    button.GetObject().SetActive(false);  // its page closes while the finger is still down
    button.GetObject().SetActive(true);
    scene.RunSeconds(0.35f);
    EXPECT_EQ(presses, 3);
}

TEST(ButtonHoldPress, KeepsWhatIsLeftOfAnEarlierHold) {
    TestScene scene;
    auto& button = scene.Create("delete").Add<ButtonHoldPress>();
    int reached = 0;
    button.onReach += [&] { ++reached; };
    button.OnPointerDown({});
    scene.RunSeconds(3.0f);
    button.OnPointerUp({});
    scene.RunSeconds(1.0f);
    button.OnPointerDown({});
    scene.RunSeconds(2.9f);
    EXPECT_EQ(reached, 0);
    scene.RunSeconds(0.2f);
    EXPECT_EQ(reached, 1);
}
