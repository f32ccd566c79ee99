#include "menu/endless/ChallengeMenuShopItem.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "engine/system/Languages.h"
#include "menu/endless/ChallengeExchange.h"
#include "menu/endless/ChallengeMenuShop.h"
#include "menu/endless/ShopKeeper.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/RewardPicture.h"

void ChallengeMenuShopItem::Init(const ChallengeShop& row) {
    constexpr int Permanent = 999, MostShown = 999'999;
    itemSheet = &row;
    const int left = std::min(ChallengeExchange::ExchangesLeft(row), MostShown),
              price = ChallengeExchange::PriceOf(row);
    txt_info->SetText(Languages::Translate(row.refreshType == Permanent ? "Common_PermanentBuyCount"
                                                                        : "Comonm_ChancesLeft") +
                      (left < 1 ? "<color=#FF0000>0</color>" : std::to_string(left) + " "));
    txt_cost->SetText(
        Tools::GetShowColor(PlayerData::Instance().data.challengeCoin, price, std::to_string(price)));
    GetObject().Get<Image>().SetSprite(left < 1 ? "interface/kit/row_done" : "interface/kit/row");
    btn_lookInfo->GetObject().Get<WidgetGroup>().gray = left < 1 ? 1.0f : 0.0f;
    btn_lookInfo->LookDisabled(!ChallengeExchange::CanPay(row));
    btn_lookInfo->onClick.ListenAnew(*this, [this] { SelectRewardProgress(); });
    const std::vector<ShowRewardData> rewards = ChallengeExchange::RewardsOf(row);
    if (!rewards.empty()) rewardShowItem->Init(rewards.front());
}

void ChallengeMenuShopItem::SelectRewardProgress() const {
    GUIManager& pages = GUIManager::Instance();
    if (ChallengeExchange::ExchangesLeft(*itemSheet) < 1)
        return pages.ShowTipViewByI2(I2KeysDefine::TIPS_NOTIMES);
    if (!ChallengeExchange::CanPay(*itemSheet)) return pages.ShowTipViewByI2("Common_NoEnoughChallengeCoin");
    std::string question = Languages::Translate("Common_IsExchange");
    for (const ShowRewardData& reward : ChallengeExchange::RewardsOf(*itemSheet))
        question += "\n" + GetRewardName(reward) + " ×" + std::to_string(reward.rdValue);
    pages.ShowConfirmView(question, [row = itemSheet] {
        const Receipt receipt = ChallengeExchange::Exchange(*row);
        receipt.Show();
        auto* shop = GUIManager::Instance().FindUI<ChallengeMenuShop>();
        if (!shop) return;
        shop->UpdateUI();
        auto* keeper = shop->GetObject().FindInChildren<ShopKeeper>();
        if (keeper && receipt && shop->IsActive()) keeper->LiftFez();
    });
}
