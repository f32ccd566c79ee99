/*
 * Shows one day of the calendar and claims it on a tap. Show must come first, since it stores the
 * day that GetTodayReward claims, and it sets the frame, glow and reward cells by the state from
 * SignInCalendar. A successful claim shows its rewards with the offer to double them, then has the
 * calendar redrawn and closes the popup. Whether a claim succeeds is decided by SignInCalendar,
 * not by the look of the cell.
 */
#include "meta/events/signin/SignInItem.h"

#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "meta/events/missions/DoubleOffer.h"
#include "meta/events/signin/SignInCalendar.h"
#include "meta/heroes/cards/CardUpgradePanel.h"
#include "services/store/IAPLogDataMgr.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/RewardPicture.h"

void SignInItem::OnCreate() {
    BaseWindow::OnCreate();
    GetObject().Get<Button>().onClick.Listen(*this, &SignInItem::GetTodayReward);
}

void SignInItem::Show(const SignIn& row) {
    constexpr int festive = 2;
    day = row.id;
    const ShowRewardItemState state = SignInCalendar::StateOf(day);
    const bool isDone = state == ShowRewardItemState::Done, isReady = state == ShowRewardItemState::Claim;
    // Done is tested first, so a claimed day of rank 2 looks claimed. Otherwise that rank is gold
    // even while the day is locked.
    GetObject().Get<Image>("img_bg").SetSprite(isDone                           ? "interface/kit/row_done"
                                               : isReady || row.rank == festive ? "interface/kit/row_gold"
                                                                                : "interface/kit/row");
    TextParameters number;
    number["Day"] = std::to_string(day);
    txt_dayLocal->SetText(Languages::Translate("SignIn_Day", number));
    bg_select->SetActive(isReady);
    bg_glow->SetActive(isReady);
    const std::vector<ShowRewardData> rewards = SignInCalendar::GetRewards(row);
    // Only a layout with this child gets the picture. It takes the first reward, so the row needs
    // at least one.
    if (const Object* chest = GetObject().FindBelow("chest"))  // the last day's large picture
        chest->Get<Image>().SetSprite(GetRewardPicture(rewards.front()).sprite);
    reward_root->AddDisplayItem(rewards);
    for (std::size_t index = 0; index < reward_root->Count(); ++index) {
        RewardShowItem& cell = reward_root->CellAt(index);
        // Only a claimed day passes its state on to the cells. A claimable one is marked by the
        // next call, and a locked one stays plain.
        cell.SetState(isDone ? state : ShowRewardItemState::None);
        if (isReady) cell.SetCurClaimState();
        // A tap on a card that is still to come shows the card. Any other tap goes to the day and claims it.
        cell.GetObject().Get<WidgetGroup>().takesTouch =
            state == ShowRewardItemState::Lock && cell.Reward().rewardType == ShowRewardType::Card;
        if (Button* button = cell.GetObject().Find<Button>()) {
            // The reward is read at the tap and not now, so the preview follows whatever the cell
            // holds by then.
            button->onClick.ListenAnew(cell, [&cell] {
                CardUpgradePanel::Preview(DataManager::Instance().GetTrapTypeById(cell.Reward().rdKey));
            });
        }
    }
}

void SignInItem::GetTodayReward() {
    GUIManager& pages = GUIManager::Instance();
    // Asked before the claim, because a refused receipt doesn't tell a day already claimed from
    // one still to come.
    if (SignInCalendar::StateOf(day) == ShowRewardItemState::Done)
        return pages.ShowTipViewByI2("Menu_SignIn_Tips_SignIned");
    const Receipt receipt = SignInCalendar::Claim(day);
    if (!receipt) return pages.ShowTipViewByI2("Menu_SignIn_Tips_NoTime");
    // The callback holds its own copy of the day and nothing of this item, so a later Show can't
    // change which day is doubled.
    ShowWithDoubleOffer(receipt, DTLogEvent::RewardADScene::signInItem, std::to_string(day), [claimed = day] {
        const int days = PlayerData::Instance().data.signInData.totalSignInCount;
        const Receipt again = SignInCalendar::ClaimAgain(claimed);
        if (again)
            IAPLogDataMgr::Accout_CloseLevel_LogEvent("BP_RewardShow", "SignInDay" + std::to_string(days));
        return again;
    });
    // The popup answers by calling Show on its cells. This comes before the turn below, so that
    // the cell already has its claimed look when it widens.
    EventCenter::Broadcast(UIEvent::Menu_SignInPopup_RefreshUI);
    EventCenter::Broadcast(UIEvent::Menu_SignInIcon_RefreshUI);
    GetObject().SetLocalScale({0.0f, 1.0f});  // it turns round and shows its grey side
    ScaleTo(GetObject(), 1.0f, 0.3f).InRealTime();
    pages.CloseUI(UIName::SignInPopup);
}
