#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// Shows what the player has just received from a chest, the shop, a mission, a mail or anything else. It
/// grants nothing itself:
///     PurchaseResultPopup::Open({{ShowRewardType::Gem, 0, 30}});
class PurchaseResultPopup final : public BaseWindow {
public:
    /// Opens the window, or adds the rewards to those that it shows. Nothing is lost while it loads.
    static void Open(const std::vector<ShowRewardData>& rewards,
                     std::function<void(PurchaseResultPopup&)> onOpen = {});
    /// Waits until the player has closed the rewards. For motions that they would otherwise hide.
    static Task<> UntilSeen();

    /// Called once, after the window closes next.
    std::function<void()> closeAction;

    /// Offers an ad for more. `rewardAction` is told whether the ad was watched, and grants what was
    /// promised.
    void SetBtnVideoGetOnClick(std::function<void(bool)> rewardAction, DTLogEvent::Source sceneName,
                               std::string_view detailInfo, std::string_view actionName = {});
    void CloseVideoBtn();
    /// Does nothing in the first second of an offer, so that nobody closes it by accident.
    void ClosePage();

    void OnCreate() override;
    void ShowExample(std::string_view which) override;
    void OnShow() override;
    void OnClose() override;

private:
    void ShowOffer(bool isOffered);
    Routine AllowClosing();
    void WatchVideo();

    std::vector<ShowRewardData> rewards;
    std::function<void(bool)> videoAction;  // that of the latest offer
    DTLogEvent::Source videoScene{""};
    std::string videoDetail;
    std::string videoActionName;
    bool canBack = true;
    Routine timer;

    Ref<Button> event_darken;
    Ref<RewardInfoContainer> rewardInfoContainer;
    Ref<Button> btn_videoGet;
    Ref<Button> btn_close;
    Ref<Object> txt_Tips;

    FIELDS(PurchaseResultPopup, event_darken, rewardInfoContainer, btn_videoGet, btn_close, txt_Tips);
};
REGISTER_COMPONENT(PurchaseResultPopup);
