/*
 * Slows the battle while open and hands the chosen unit vector, or the cancelling, to a callback
 * set by the opener; closing restores the speed and drops both callbacks, so they must be set for
 * each showing.
 */
#include "battle/modes/skills/DirectionSelectPopup.h"

#include "core/state/GameManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/motion/Flourish.h"

void DirectionSelectPopup::OnCreate() {
    BaseWindow::OnCreate();
    leftBtn->onClick.Listen(*this, &DirectionSelectPopup::Selected, Vec2{-1.0f, 0.0f});
    rightBtn->onClick.Listen(*this, &DirectionSelectPopup::Selected, Vec2{1.0f, 0.0f});
    upBtn->onClick.Listen(*this, &DirectionSelectPopup::Selected, Vec2{0.0f, 1.0f});
    downBtn->onClick.Listen(*this, &DirectionSelectPopup::Selected, Vec2{0.0f, -1.0f});
    DarkenBtn->onClick.Listen(*this, &DirectionSelectPopup::Cancel);
}

void DirectionSelectPopup::ShowThing(const Sprite* picture) {
    thing->sprite = picture;
}

void DirectionSelectPopup::OnShow() {
    GameManager::Instance().DownTimeScale(true);
}

void DirectionSelectPopup::OnClose() {
    BaseWindow::OnClose();
    GameManager::Instance().DownTimeScale(false);
    OnSelected = {};
    OnCancel = {};
}

void DirectionSelectPopup::Selected(Vec2 dir) {
    for (std::size_t i = 0; i < lanes->ChildCount(); ++i) {
        // Only what lies on the chosen side vanishes: for {1, 0} a child at {120, 0} gives 120,
        // while those at {-120, 0} and {0, 120} give -120 and 0.
        if (Dot(lanes->Child(i).LocalPosition(), dir) > 0.0f) Vanish(lanes->Child(i), {1.6f, 1.6f}, 0.3f);
    }
    // Called before hiding, since `OnClose` empties it.
    if (OnSelected) OnSelected(dir);
    Hide();
}

void DirectionSelectPopup::Cancel() {
    if (OnCancel) OnCancel();
    Hide();
}
