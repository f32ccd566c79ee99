#pragma once

#include <functional>

#include "core/state/PauseHold.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Offers to go on after a lost battle, for an advert. The battle is paused meanwhile, and ends when the
/// player lets the time run out.
class RebornPopup final : public BaseWindow {
public:
    std::function<void()> closeAction;  // ends the battle

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void OnFrame() override;

private:
    void ShowHearts(int count);
    void ShowTime();
    void FlyHearts() const;
    void Decline();
    void OnRevive();
    void EndVideo(bool isOver);

    float timer = 0.0f;  // real seconds shown so far
    int shownSeconds = -1;
    bool isInVideo = false;
    PauseHold pause;

    Ref<Image> bar;
    Ref<Text> countDown;
    Ref<Text> heartsText;
    Ref<Object> hearts;
    Ref<Object> giveUp;  // says what the dark background does, once it does
    Ref<Button> button;
    Ref<Button> darken;

    FIELDS(RebornPopup, bar, countDown, heartsText, hearts, giveUp, button, darken);
};
REGISTER_COMPONENT(RebornPopup);
