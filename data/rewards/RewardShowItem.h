#pragma once

#include "data/rewards/ShowRewardData.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The one way to show a reward: the widget `RewardCell`, its frame in the colour of the grade. With a
/// `Button` it explains itself.
class RewardShowItem final : public BaseWindow {
public:
    /// `hideText`: says what it is, not how much.
    void Init(const ShowRewardData& reward, bool hideText = false);
    void ShowNew(bool isNew) { badge->SetActive(isNew); }

    void OnCreate() override;

private:
    void RefreshUI();
    void Explain();

    ShowRewardData rewardData{ShowRewardType::None, 0, 0};
    bool isTextHidden = false;

    Ref<Image> icon;
    Ref<Text> amount;
    Ref<Object> badge;

    FIELDS(RewardShowItem, icon, amount, badge);
};
REGISTER_COMPONENT(RewardShowItem);
