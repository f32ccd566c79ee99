#include "meta/board/MonopolyShopItemMono.h"

#include <string>

#include "core/EventCenter.h"
#include "data/tables/EventSheets.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "meta/board/rules/BoardShop.h"
#include "services/store/IAPLogDataMgr.h"
#include "services/store/PurchaseRoad.h"
#include "ui/UIEvent.h"
#include "ui/rewards/RewardInfoContainer.h"

void MonopolyShopItemMono::OnCreate() {
    BaseWindow::OnCreate();
    buyBtn->onClick.Listen(*this, &MonopolyShopItemMono::Buy);
    EventCenter::AddListener(UIEvent::MonopolyShop_RefreshUI, this, &MonopolyShopItemMono::RefreshState);
}

void MonopolyShopItemMono::Init(const MonopolyShop& pack) {
    monopolyShopSheet = &pack;
    GetObject().name = "ShopItem:" + std::to_string(pack.id);
    rewardItems->AddDisplayItem(BoardShop::RewardsOf(pack));
    RefreshState();
}

void MonopolyShopItemMono::RefreshState() {
    if (!monopolyShopSheet) return;
    const int left = BoardShop::PacksLeft(*monopolyShopSheet);
    priceText->SetText(PurchaseRoad::PriceText(monopolyShopSheet->paymentId));
    remainTimesText->SetText(Languages::Translate("Common_TodayTimes") + std::to_string(left));
    buyBtn->SetInteractable(left > 0);
    GetObject().Get<Image>().SetSprite(left > 0 ? "interface/kit/row" : "interface/kit/row_done");
}

void MonopolyShopItemMono::Buy() {
    IAPLogDataMgr::Instance().BP_IAP_PayLogEvent5S(
        "BP_IAPClick", "MonopolyItemID:" + std::to_string(monopolyShopSheet->id), BP_IAP_PayClickState::None);
    PurchaseRoad::Buy<BoardPackOrder>(BoardShop::OrderOf(*monopolyShopSheet), *this);
}
