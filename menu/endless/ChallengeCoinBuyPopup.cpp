#include "menu/endless/ChallengeCoinBuyPopup.h"

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "menu/endless/ChallengeExchange.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "ui/pages/GUIManager.h"

namespace {

void ShowCoins(const Receipt& receipt) {
    GUIManager::Instance().CloseUI(UIName::ChallengeCoinBuyPopup);
    receipt.Show();
}

}  // namespace

void ChallengeCoinBuyPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    leftBtn->onClick.Listen(*this, &ChallengeCoinBuyPopup::OnGemBtnClick);
    freeBtn->onClick.Listen(*this, &ChallengeCoinBuyPopup::OnVideoBtnClick);
    leftNumText->SetText("x" + std::to_string(Globality::BuyChallengeCoin_GemBuyValue));
    rightNumText->SetText("x" + std::to_string(Globality::BuyChallengeCoin_VideoBuyValue));
}

void ChallengeCoinBuyPopup::OnShow() {
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::challengeCoinBuy);
    OnUncovered();
}

void ChallengeCoinBuyPopup::OnUncovered() {
    const std::string today = Languages::Translate("Common_TodayTimes");
    constexpr int Price = Globality::BuyChallengeCoin_GemCost;
    const std::int64_t gems = PlayerData::Instance().data.gem;
    leftBtn->LookDisabled(gems < Price);
    leftCostNumText->SetText(Tools::GetShowColor(gems, Price, std::to_string(Price)));
    leftTipText->SetText(today + std::to_string(ChallengeExchange::GemBuysLeft()));
    rightTipText->SetText(today + std::to_string(ChallengeExchange::VideoBuysLeft()));
}

void ChallengeCoinBuyPopup::OnGemBtnClick() {
    if (const Receipt receipt = ChallengeExchange::BuyCoinsWithGems()) return ShowCoins(receipt);
    GUIManager::Instance().ShowTipViewByI2(ChallengeExchange::GemBuysLeft() < 1 ? I2KeysDefine::TIPS_NOTIMES
                                                                                : I2KeysDefine::TIPS_NOGEM);
}

void ChallengeCoinBuyPopup::OnVideoBtnClick() {
    if (ChallengeExchange::VideoBuysLeft() < 1)
        return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOTIMES);
    SocialManager::Instance().RewardAdCheckTicket(
        [](bool isWatched) {
            if (!isWatched) return;
            ShowCoins(ChallengeExchange::TakeCoinsOfVideo());
            DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::challengeCoinBuy);
        },
        DTLogEvent::RewardADScene::challengeCoinBuy.name, {},
        "ChallengeCoinUp_" + IAPLogDataMgr::GetAccount_Level_CloseLevel(),
        AchievementSystem::AudioViewLogicStruct{AchievementSystem::AudioViewLogicType::challengeCoin});
}
