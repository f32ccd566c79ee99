#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// Shows both monthly cards side by side. Each has one button, which buys the card or claims the day's
/// reward.
class MonthlyCardViewMono final : public BaseWindow, public Uncovered {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { Refresh(); }

private:
    void Refresh();
    void ShowCard(Object& card, MonthlyCardType type);
    void ShowButton(Object& card, MonthlyCardType type);
    void OnClaimClick(MonthlyCardType type);

    Ref<Button> closeBtn;
    Ref<Object> normal, senior;

    FIELDS(MonthlyCardViewMono, closeBtn, normal, senior);
};
REGISTER_COMPONENT(MonthlyCardViewMono);
