#include "meta/events/idle/AFKBonusPopup.h"

#include <algorithm>

#include "core/Tools.h"
#include "core/time/TimeLeft.h"
#include "data/save/PlayerData.h"
#include "data/tables/RewardSheets.h"
#include "engine/system/Languages.h"
#include "engine/time/FrameTime.h"
#include "meta/events/idle/AFKCalcBonus.h"
#include "meta/events/idle/IdleRewards.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/PurchaseResultPopup.h"

namespace {

std::string PerHourText(int perBonus) {
    TextParameters rate;
    rate["number"] =
        Tools::FormatNum(perBonus * (std::chrono::hours(1) / AFKCalcBonus::MINUTE_BONUS_INTERVAL));
    return Languages::Translate("AFK_PerHour", rate);
}

}  // namespace

void AFKBonusPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    getBtn->onClick.Listen(*this, &AFKBonusPopup::GetReward);
    quickBtn->onClick.Listen(*this, [] { OpenAFKQuickBonus(); });
}

void AFKBonusPopup::OnShow() {
    afkTimeLine->Play();
    eyelid->SetActive(true);
    UpdateAllNode();
    DisplayAllReward();
    const AFKGains& tier = AFKCalcBonus::GetRewardDataModel();
    perHGoldBonus->SetText(PerHourText(tier.gold));
    perHEXP->SetText(PerHourText(tier.XP));
    PlayerData::Instance().AddReadFunc(Feature::IdleRewards);
    RedDotSystem::Instance().UpdateRedDotState("AFK_Get_Root");
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::quickAfkBouns);
}

void AFKBonusPopup::OnFrame() {
    upInterval += Time().realDelta;
    if (upInterval >= 0.2f) UpdateAllNode();
}

void AFKBonusPopup::UpdateAllNode() {
    upInterval = 0.0f;
    const auto away = std::chrono::floor<std::chrono::seconds>(AFKCalcBonus::GetAFKTime());
    if (std::exchange(flagtime, away) != away) ShowTime(away);
    if (AFKCalcBonus::AccumulateAFKReward()) DisplayAllReward();
    const bool hasRewards = !PlayerData::Instance().GetAFKData().abk.IsEmpty();
    getBtn->SetInteractable(hasRewards);
    getTime->GetObject().SetActive(!hasRewards);
}

void AFKBonusPopup::ShowTime(std::chrono::seconds away) {
    const bool isFull = away >= AFKCalcBonus::UPPER_LIMIT_HOURS;
    timePill->SetActive(!isFull);
    maxTime->SetActive(isFull);
    timeTxt->SetText(TimeLeft::Clock(away.count()));
    const std::chrono::milliseconds toGo = AFKCalcBonus::MINUTE_BONUS_INTERVAL - away;
    getTime->SetText(Tools::FormatTime(std::max<std::int64_t>(toGo.count(), 0)));
}

void AFKBonusPopup::DisplayAllReward() {
    rdc->AddDisplayItem(IdleRewards::GetGathered());
}

void AFKBonusPopup::GetReward() {
    const Receipt receipt = IdleRewards::Collect();
    if (!receipt) return GUIManager::Instance().ShowTipView("[Test] no reward");
    receipt.Show();
    peek = OpenOneEye();
    DisplayAllReward();
    UpdateAllNode();
}

Routine AFKBonusPopup::OpenOneEye() {
    eyelid->SetActive(false);
    co_await PurchaseResultPopup::UntilSeen();
    co_await RealSeconds(2.0f);  // until the rewards have flown past the sleeper
    eyelid->SetActive(true);
}

void AFKBonusPopup::OpenAFKQuickBonus() {
    GUIManager::Instance().ShowUI(UIName::QuickAFKBonusPopup);
    SocialManager::Instance().LogEvent("Game_UI", "AFKQuick");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::AFKQuick);
}
