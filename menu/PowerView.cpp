#include "menu/PowerView.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "menu/Stamina.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/PurchaseResultPopup.h"

namespace {

std::string Times(int amount) {
    return "x" + std::to_string(amount);
}
std::string LeftToday(int most, int bought) {
    return Languages::Translate("Common_TodayTimes") + std::to_string(std::max(most - bought, 0));
}

}  // namespace

void PowerView::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    leftBtn->onClick.Listen(*this, [this] { OnGemBtnClick(); });
    freeBtn->onClick.Listen(*this, [this] { OnVideoBtnClick(); });
    leftNumText->SetText(Times(Globality::AddGemPower));
    rightNumText->SetText(Times(Globality::AddVideoPower));
}

void PowerView::OnShow() {
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::power);
    ShowOffers();
    ShowStamina();
}

void PowerView::ShowOffers() {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    constexpr int Price = Globality::BuyPowerGem;
    leftBtn->LookDisabled(data.gem < Price);
    leftCostNumText->SetText(Tools::GetShowColor(data.gem, Price, std::to_string(Price)));
    leftTipText->SetText(LeftToday(Globality::AddGemPowerTimes, data.powerGemCount));
    rightTipText->SetText(LeftToday(Globality::AddVideoPowerTimes, data.powerVideoCount));
}

void PowerView::ShowStamina() {
    const std::int64_t left = Stamina::Recover(Tools::GetTimestamp());
    const PlayerData& player = PlayerData::Instance();
    const int most = player.GetPlayerMaxPower();
    powerBar->SetValue(static_cast<float>(player.data.power) / static_cast<float>(most));
    powerNum->SetText(std::to_string(player.data.power) + "/" + std::to_string(most));
    timeLeft->SetActive(left > 0);
    if (left > 0) powerTime->SetText(Tools::FormatTime(left));
}

void PowerView::OnGemBtnClick() {
    switch (Stamina::BuyWithGems()) {
        case Stamina::Purchase::NoneLeftToday:
            return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOTIMES);
        case Stamina::Purchase::TooFewGems:
            return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOGEM);
        case Stamina::Purchase::Done:
            break;
    }
    SocialManager::Instance().LogEvent("Game_Power", "PowerDiamond");
    CloseWith(Globality::AddGemPower);
}

void PowerView::OnVideoBtnClick() {
    if (!Stamina::CanWatchVideo()) return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOTIMES);
    const Ref<PowerView> self = this;
    SocialManager::Instance().RewardAdCheckTicket(
        [self](bool isWatched) {
            if (!isWatched) return;
            Stamina::GrantForVideo();
            SocialManager::Instance().LogEvent("Game_Power", "PowerFree");
            if (self) self->CloseWith(Globality::AddVideoPower);
            IAPLogDataMgr::Accout_CloseLevel_LogEvent("BP_RewardShow", "PowerUp");
        },
        DTLogEvent::RewardADScene::power.name, "", "PowerUp_" + IAPLogDataMgr::GetAccount_Level_CloseLevel());
}

void PowerView::CloseWith(int amount) {
    Hide();
    PurchaseResultPopup::Open({{ShowRewardType::Power, 3, amount}});
}
