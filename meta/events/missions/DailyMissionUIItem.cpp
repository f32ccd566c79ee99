/*
 * Fills one row of the mission window and carries out its buttons. Binding a mission subscribes
 * the row to it, so a change in the mission redraws the row and its completion makes the window
 * update its list. Claiming and changing a mission are free functions that take the mission
 * itself, so that they can also run as the callback of an ad, after which the row may show
 * something else. Each of them checks the mission's state again before it acts.
 */
#include "meta/events/missions/DailyMissionUIItem.h"

#include "core/Tools.h"
#include "data/rewards/OneWrite.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/ShopSheets.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/missions/DailyMissionPopup.h"
#include "meta/events/missions/DoubleOffer.h"
#include "meta/events/missions/MissionWays.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/pass/pages/BattlePassPayPopup.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "ui/pages/GUIManager.h"
#include "ui/widgets/ProgressBar.h"

namespace {

/// Shows an ad, and calls `then` if the mission is still the same afterwards: midnight may pass during the
/// ad.
void AfterVideo(DailyMission& mission, DTLogEvent::Source scene, std::string_view actionName,
                std::function<void(DailyMission&)> then) {
    // The callback holds a Ref and the address of the sheet row, and needs both: the Ref tells
    // whether the mission still exists, the address whether it still stands for the same row of
    // the sheet. If either check fails, or the ad was not watched, nothing happens.
    SocialManager::Instance().RewardAdCheckTicket(
        [life = Ref(&mission), row = &mission.SheetData(), then](bool isWatched) {
            if (isWatched && life && &life->SheetData() == row) then(*life);
        },
        scene.name, {}, actionName);
}

void ChangeMission(DailyMission& mission) {
    // CanChange is asked here, after the ad, because the state may have moved on since the button
    // was drawn. Events are logged only if Change succeeds.
    if (!mission.CanChange() || !mission.Change()) return;
    SocialManager& analytics = SocialManager::Instance();
    // Read after Change, so this is the id that the mission has once the change is made.
    const std::string id = std::to_string(mission.SheetData().id);
    analytics.LogEvent("Game_Task", "Dailytask_Refresh_Task" + id);
    analytics.LogEvent_DIC("daily_task", {{"dtask_id", id}, {"dtask_type", "refresh"}});
    // Raised before it is logged, so a stored count of 4 is reported as 5.
    const int times = ++PlayerData::Instance().data.dailyMission.totalRefreshCount;
    analytics.LogEvent("Game_Task", "Dailytask_Refresh_Times" + std::to_string(times));
    IAPLogDataMgr::Accout_CloseLevel_LogEvent("BP_RewardShow", "DailyTaskRefresh");
}

// Grants first and shows afterwards. An empty receipt ends it at once, so a claim that was refused
// opens no window. The mission window, if open, is told before any reward page comes up in front
// of it.
void ClaimRewardHandle(DailyMission& mission) {
    const OneWrite withItsCount;
    const DailyMission::Claim claim = mission.SendReward();
    if (!claim.rewards) return;
    if (auto* window = GUIManager::Instance().FindUI<DailyMissionPopup>()) window->ShowClaimed(mission);
    if (claim.chest) {
        const auto* chest = DataManager::Instance().GetData<ShopSheet>(mission.GetChestId());
        // A chest has its own opening page and returns here, so the offer to double the rewards is
        // made only for missions without a chest. If the shop sheet has no such row, a wooden
        // chest is shown.
        return EquipmentChestOpenPanel::Open(claim.chest.rewards, chest ? chest->itemPath : "Woodenchest");
    }
    const std::string id = std::to_string(mission.SheetData().id);
    // The inner function keeps copies of the claim and the id, because it runs only after a video,
    // when this function has long returned.
    ShowWithDoubleOffer(claim.rewards, DTLogEvent::RewardADScene::dailyMissionDouble, id, [claim, id] {
        SocialManager::Instance().LogEvent("Game_Task", "Dailytask_ADdoublereward_TaskID" + id);
        SocialManager::Instance().LogEvent_DIC("game_task", {{"dailytask_ad_doublereward_taskid", id}});
        return DailyMission::SendAgain(claim.rewards);
    });
}

}  // namespace

void DailyMissionUIItem::OnCreate() {
    BaseWindow::OnCreate();
    rhBtn->onClick.Listen(*this, &DailyMissionUIItem::RefreshBtnOnClick);
    claimBtn->onClick.Listen(*this, &DailyMissionUIItem::ClaimBtnOnClick);
    // Both claim buttons share one handler, which decides by the mission's group whether an ad
    // comes first.
    claimVideo->onClick.Listen(*this, &DailyMissionUIItem::ClaimBtnOnClick);
    wayBtn->onClick.Listen(*this, &DailyMissionUIItem::WayBtnOnClick);
    btn_pass->onClick.Listen(*this, &DailyMissionUIItem::OpenPassPayPanel);
}

void DailyMissionUIItem::BindingMissionData(DailyMission& mission, DailyMissionPopup& window) {
    // Rows can be bound again to another mission. Without this the old mission would go on
    // redrawing the row, and binding the same mission twice would subscribe it twice.
    StopFollowing();
    dailyMission = &mission;
    outerPopup = &window;
    mission.OnDataChange += {this, &DailyMissionUIItem::UpdateInfo};
    mission.OnComplete += {this, &DailyMissionUIItem::OuterPopupUpdateSorting};
    UpdateInfo();
}

// Leaves dailyMission set, so Shows still answers for a disabled row. It can therefore run twice
// for one mission: when the row is disabled, and again at the next binding.
void DailyMissionUIItem::StopFollowing() {
    if (!dailyMission) return;
    dailyMission->OnDataChange -= {this, &DailyMissionUIItem::UpdateInfo};
    dailyMission->OnComplete -= {this, &DailyMissionUIItem::OuterPopupUpdateSorting};
}

void DailyMissionUIItem::OuterPopupUpdateSorting() {
    if (outerPopup) outerPopup->UpdateModel();
}

// Runs at binding and at each change of the mission, and sets every button anew, since the row may
// have shown another state or mission before.
void DailyMissionUIItem::UpdateInfo() {
    if (!dailyMission) return;
    const DailyMission& mission = *dailyMission;
    const bool isClaimed = mission.IsSendReward(), isReady = mission.IsReportRedDot();
    GetObject().Get<Image>().SetSprite(isClaimed                               ? "interface/kit/row_done"
                                       : mission.Group() == MissionGroup::Pass ? "interface/kit/row_gold"
                                                                               : "interface/kit/row");
    descTxt->SetText(Tools::GetLanguageText(mission.SheetData(), "desc"));
    // The count is capped for display: 7 done of 5 reads as 5 of 5.
    ShowProgress(*bar, std::min(mission.CurCount(), mission.DestinationCount()), mission.DestinationCount());
    rdNode->AddDisplayItem(mission.RewardList(), "");

    btn_pass->GetObject().SetActive(!mission.IsPaid());
    rhBtn->GetObject().SetActive(mission.CanChange());
    // Shown only while there is something left to do, the mission is open to the player, and the
    // sheet names a place to go.
    wayBtn->GetObject().SetActive(mission.IsPaid() && !mission.IsComplete() &&
                                  mission.SheetData().way != static_cast<int>(MissionWay::None));
    wayVideo->SetActive(mission.Type() == DailyMissionType::WatchADS);
    // At most one of the two claim buttons is visible, as they differ only in the test of the
    // group.
    claimBtn->GetObject().SetActive(isReady && mission.Group() != MissionGroup::Video);
    claimVideo->GetObject().SetActive(isReady && mission.Group() == MissionGroup::Video);
    redHintNode->SetActive(isReady);
    claimedMark->SetActive(isClaimed);
}

void DailyMissionUIItem::WayBtnOnClick() {
    if (dailyMission) GoMissionWay(static_cast<MissionWay>(dailyMission->SheetData().way));
}

void DailyMissionUIItem::RefreshBtnOnClick() {
    if (!dailyMission) return;
    AfterVideo(*dailyMission, DTLogEvent::RewardADScene::dailyMission_RefreshBtn,
               "DailyTaskRefresh_" + IAPLogDataMgr::GetAccount_Level_CloseLevel(), ChangeMission);
}

void DailyMissionUIItem::ClaimBtnOnClick() {
    // Tests readiness before the ad, so that nobody watches a video for a mission that has nothing
    // to claim.
    if (!dailyMission || !dailyMission->IsReportRedDot()) return;
    if (dailyMission->Group() != MissionGroup::Video) return ClaimRewardHandle(*dailyMission);
    AfterVideo(*dailyMission, DTLogEvent::RewardADScene::dailyMission_ClaimBtn, {}, ClaimRewardHandle);
}

void DailyMissionUIItem::OpenPassPayPanel() {
    if (BattlePassSystem::Instance().IsOnSale()) BattlePassPayPopup::Open(BP_IAP_PayClickState::Main);
}
