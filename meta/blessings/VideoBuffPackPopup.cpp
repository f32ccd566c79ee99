#include "meta/blessings/VideoBuffPackPopup.h"

#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/PackSheets.h"
#include "meta/blessings/Blessings.h"
#include "meta/shop/goods/Goods.h"
#include "ui/pages/GUIManager.h"

void VideoBuffPackPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    descBtn->onClick.Listen(*this, [this] { trapDescPopup->SetActive(!trapDescPopup->IsActiveSelf()); });
    payBtn->onClick.Listen(*this, [this] {
        Goods::Buy<VideoBuffPackOrder>(
            VideoBuffPackOrder::Of(*Blessings::FindPack()), *this, [this] { Hide(); },
            [] { GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_BUYFAIL); });
    });
}

void VideoBuffPackPopup::OnShow() {
    trapDescPopup->SetActive(false);
    const PackSheet* pack = Blessings::FindPack();
    payBtn->SetInteractable(pack && !PlayerData::Instance().data.isBuyVideoBuffPack);
    if (!pack) return;
    gemTxt->SetText("x" + std::to_string(pack->Diamond));
    payTxt->SetText(PurchaseRoad::PriceText(pack->paymentID));
}
