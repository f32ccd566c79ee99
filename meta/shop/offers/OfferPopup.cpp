#include "meta/shop/offers/OfferPopup.h"

#include <cstdint>
#include <string>
#include <string_view>

#include "core/Tools.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimerSvc.h"
#include "data/GameTypes.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/offers/PackOffer.h"
#include "services/facade/SocialManager.h"
#include "services/store/PaidOrder.h"
#include "services/store/PurchaseRoad.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIName.h"

void OfferPopup::Open(UIName page, BP_IAP_PayClickState state) {
    GUIManager::Instance().ShowUI<OfferPopup>(page,
                                              [state](OfferPopup& popup) { popup.SetIAPPackState(state); });
}

void OfferPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    buyBtn->onClick.Listen(*this, [this] {
        offer.Buy(bp_IAP_PayClickState, *this, [this, row = offer.row, trap = offer.trap] {
            if (GetObject().IsActiveSelf() && offer.row == row && offer.trap == trap) Hide();
        });
    });
}

void OfferPopup::ShowExample(std::string_view) {
    PlayerDataStruct& save = PlayerData::Instance().data;
    const auto now = static_cast<std::int64_t>(TimerSvc::serverTime);
    if (packId != 0) {
        save.timeLimitPack[packId] = now;
        return;
    }
    const auto& row = Goods::GetRow<PackSheet>(DailyTimer::GetAssistPackIdByCardGrade(0));
    save.cardAssistPacks[TrapType::Dart] = {row.id, DataManager::Instance().GetTrapIdByType(TrapType::Dart),
                                            now};
    SetPackSheet(row, TrapType::Dart);
}

void OfferPopup::OnShow() {
    // Only the main pack is drawn anew at each showing.
    if (packId != 0 && (!offer.row || packId == PackOffer::MainPushPack))
        offer = PackOffer::Draw(Goods::GetRow<PackSheet>(packId), TrapType::Count,
                                packId == PackOffer::NewbiePack);
    if (!offer.row) return Hide();
    ShowPack();
    LogView();
}

void OfferPopup::ShowPack() {
    const PackSheet& row = *offer.row;
    title->SetText(Tools::GetLanguageText(row, "Name"));
    valueTxt->SetText(std::to_string(row.valueDisplay) + "%");
    priceTxt->SetText(offer.IsSoldOut() ? Languages::Translate("Menu_Outofstock")
                                        : PurchaseRoad::PriceText(row.paymentID));
    rdNode->AddDisplayItem(offer.rewards);
    // The hero's pack is also opened from his page, when it is not on offer.
    timeNode->SetActive(row.TimeLimit > 0 &&
                        (row.id != PackOffer::RolePack || PlayerData::Instance().HasTLPack(row.id)));
    timeTxt->Run([this] { return offer.TimeLeft(); }, [this] { Hide(); });
    const Object* figure = GetObject().FindBelow("star");
    if (figure && row.id == PackOffer::RolePack)
        Tools::UpdateRoleSpine(Truncate(row.arg1), figure->Get<Puppet>());
    else if (figure)
        Tools::UpdateTrapSpine(*DataManager::Instance().GetTrapSheetByType(offer.trap),
                               figure->Get<Puppet>());
}

void OfferPopup::LogView() const {
    const std::string text = "Pack_Pack" + std::to_string(offer.row->id) + "_Trap" + offer.Item();
    SocialManager::Instance().LogEvent("Game_UI", text);
    SocialManager::Instance().LogEvent_DIC("ui_pack_detail", {{"pack_packid_trapid", text}});
}

void OfferPopup::OnClose() {
    BaseWindow::OnClose();
    bp_IAP_PayClickState = BP_IAP_PayClickState::None;
}
