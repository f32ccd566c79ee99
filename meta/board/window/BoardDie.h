#pragma once

#include <array>

#include "engine/time/Tween.h"
#include "engine/ui/Image.h"
#include "ui/pages/BaseWindow.h"

struct Sprite;

/// A die that jumps, tumbles and comes to rest on a number.
class BoardDie final : public BaseWindow {
public:
    /// Lets the die tumble until `ShowFace` is called.
    void Roll(float seconds, bool isControlDie = false);
    void ShowFace(int face);
    /// Marks a throw of two equal numbers.
    void Flash();

    void OnDisable() override;

private:
    void ShowTumble(float share);

    std::array<const Sprite*, 8> tumbles{};
    bool isControl = false;
    Tween motion;

    float jumpHeight = 130.0f;
    Ref<Image> diceImage;

    FIELDS(BoardDie, jumpHeight, diceImage);
};
REGISTER_COMPONENT(BoardDie);
