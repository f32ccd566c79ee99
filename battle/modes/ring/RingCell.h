#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// A round place in the ring around a tile: what can be bought there, and for how much.
class RingCell final : public BaseWindow, public PressHandler {
public:
    /// Called when the place is pressed, and when it is let go again.
    std::function<void(bool isHeld)> onHold;

    /// `canPay` is asked in each frame: the blood stones change while the ring is open.
    void Show(std::string_view picture, std::string_view title, std::int64_t price,
              std::function<bool()> canPay);
    /// Shows a trap's level; traits have none.
    void ShowLevel(int trapLevel);
    /// Must be called after `Show`, when the price is not in blood stones.
    void ShowPriceIcon(std::string_view sprite) { stone->SetSprite(sprite); }
    void ShowLocked(bool isLocked) { lock->SetActive(isLocked); }
    /// Shows or hides the gold ring and the check mark.
    void ShowChosen(bool isChosen);

    void OnFrame() override { ShowCanPay(); }
    void OnPointerDown(const PointerEvent&) override { Hold(true); }
    void OnPointerUp(const PointerEvent&) override { Hold(false); }

private:
    void ShowCanPay();
    void Hold(bool isHeld) {
        if (onHold) onHold(isHeld);
    }

    std::function<bool()> canPay;

    Ref<Image> icon;
    Ref<Image> stone;
    Ref<Text> price;
    Ref<Text> title;
    Ref<Object> levelTag;
    Ref<Text> level;
    Ref<Object> chosen;
    Ref<Object> check;
    Ref<Object> night;  // darkens what is too dear
    Ref<Object> lock;

    FIELDS(RingCell, icon, stone, price, title, levelTag, level, chosen, check, night, lock);
};
REGISTER_COMPONENT(RingCell);
