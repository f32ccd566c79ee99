#pragma once

#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "ui/common/RewardNodeDesc.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/FlyContainer.h"

/// The canvas in front of all pages. It stays when the scene changes, and shows explanations, and rewards
/// that fly to their counters. Touches go through it unless an explanation is open.
class AboveTopCanvasMono final : public BaseWindow {
public:
    /// Explains a thing until the player touches the screen anywhere.
    void ShowClickHideAndDesc(RectTransform& callFrom, std::string_view title, std::string_view content);

    /// Lets rewards fly to their counters after they were shown.
    void FlyRewards(const std::vector<ShowRewardData>& rewards) { flyContainer->FlyRewards(rewards); }
    FlyContainer& Flights() const { return *flyContainer; }

    void OnCreate() override;

private:
    Ref<Object> commonDesc;
    Ref<Button> commonDescbtn;  // as large as the page
    Ref<RewardNodeDesc> rewardNodeDesc;
    Ref<FlyContainer> flyContainer;

    FIELDS(AboveTopCanvasMono, commonDesc, commonDescbtn, rewardNodeDesc, flyContainer);
};
REGISTER_COMPONENT(AboveTopCanvasMono);
