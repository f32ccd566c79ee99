#include "menu/unlocks/UnlockPopup.h"

#include "engine/ui/RectTransform.h"
#include "menu/unlocks/FunctionUnlock.h"
#include "menu/ways/UIGetWays.h"
#include "ui/pages/NodePath.h"

void UnlockPopup::OnCreate() {
    BaseWindow::OnCreate();
    NodePath::LinkNode(*BGImage);
    BGImage->ContinueButton().onClick.Listen(*this, &UnlockPopup::OnViewClick);
    Icon->onClick.Listen(*this, &UnlockPopup::OnIconClick);
}

void UnlockPopup::OnShow() {
    Icon->SetInteractable(false);
    for (Object* hidden : {&*HandAnimation, &*litTab, &*hint})
        hidden->SetActive(false);
    constexpr float swings[] = {-10, 10, -20, 20, -30, 30, -40, 40, -50, 50, -60, 60, -70, 70, -80, 80, 0};
    BGImage->Unlock(FunctionUnlock::IconOf(Feature::Talents), swings);
}

void UnlockPopup::OnViewClick() {
    targetBtn = UIGetWays::GetHomeListTarget(Feature::Talents);
    BGImage->FlyTo(targetBtn ? targetBtn->FindChild("Icon") : nullptr, 0.05f, [this] { PointAtTab(); });
}

void UnlockPopup::PointAtTab() {
    if (!targetBtn) return Hide();
    litTab->SetPosition(targetBtn->Rect()->WorldCenter());
    HandAnimation->SetPosition(Icon->GetObject().Position());
    for (Object* shown : {&*HandAnimation, &*litTab, &*hint})
        shown->SetActive(true);
    BGImage->ShowLightLoopAnimation();
    Icon->SetInteractable(true);
}

void UnlockPopup::OnIconClick() {
    Hide();
    if (targetBtn) targetBtn->Get<Button>().Click();
}
