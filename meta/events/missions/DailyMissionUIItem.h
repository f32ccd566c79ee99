/*
 * Ties a list row to one mission at a time. The window calls BindingMissionData to fill the row
 * and to follow the mission, and a row that was disabled must be bound again before it hears of
 * changes.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

class DailyMission;
class DailyMissionPopup;

/// A row of the mission window: the mission, its progress, its rewards, and a button for what can be done
/// next.
class DailyMissionUIItem final : public BaseWindow {
public:
    // Compares identity, not content, and is false for a row that was never bound.
    bool Shows(const DailyMission& mission) const { return dailyMission.Get() == &mission; }
    void BindingMissionData(DailyMission& mission, DailyMissionPopup& window);

    void OnCreate() override;
    void OnDisable() override { StopFollowing(); }

private:
    void StopFollowing();
    void UpdateInfo();
    void OuterPopupUpdateSorting();
    void WayBtnOnClick();
    void RefreshBtnOnClick();
    void ClaimBtnOnClick();
    void OpenPassPayPanel();

    Ref<DailyMission> dailyMission;
    // Told to update its list when the mission is completed.
    Ref<DailyMissionPopup> outerPopup;

    Ref<Text> descTxt;
    Ref<Object> bar, redHintNode, claimedMark, wayVideo;
    Ref<RewardInfoContainer> rdNode;
    Ref<Button> rhBtn, claimBtn, claimVideo, wayBtn, btn_pass;

    FIELDS(DailyMissionUIItem, descTxt, bar, redHintNode, claimedMark, wayVideo, rdNode, rhBtn, claimBtn,
           claimVideo, wayBtn, btn_pass);
};
REGISTER_COMPONENT(DailyMissionUIItem);
