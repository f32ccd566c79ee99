#pragma once

#include <functional>

#include "ui/cards/TrapCell.h"
#include "ui/rewards/RewardInfoContainer.h"

/// Asks before gems or gold are spent. The code that opens it must check whether the player can pay, and
/// spends the money in `confirm`.
class ConfirmPurchasePopup final : public BaseWindow {
public:
    /// `costType` is 1 for gems and 2 for gold.
    void Init(const ShowRewardData& reward, int itemCount, int costValue, int costType,
              std::function<void()> confirm);
    void ConfirmBtnCallBack();
    void FlyPriceIntoButton() const;
    void ClosePage();

    void OnCreate() override;
    void ShowExample(std::string_view which) override;

private:
    void ShowCard(const TrapSheet& trap, int itemCount);

    std::function<void()> conDelegaet;

    Ref<RectTransform> bg;
    Ref<Button> btn_close, btn_com;
    Ref<Image> costIcon, gradeTag;
    Ref<Text> question, txt_cost, txt_gold, txt_card_name, txt_card_grade;
    Ref<Object> node_gold, node_card;
    Ref<TrapCell> trapCell;
    Ref<RewardInfoContainer> rewardInfoContainer;

    FIELDS(ConfirmPurchasePopup, bg, btn_close, btn_com, costIcon, gradeTag, question, txt_cost, txt_gold,
           txt_card_name, txt_card_grade, node_gold, node_card, trapCell, rewardInfoContainer);
};
REGISTER_COMPONENT(ConfirmPurchasePopup);
