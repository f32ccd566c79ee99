#include "meta/shop/offers/OfferPopup.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/system/Languages.h"
#include "engine/ui/Image.h"
#include "meta/heroes/cards/CardUpgradePanel.h"
#include "services/facade/SocialManager.h"
#include "services/store/PurchaseRoad.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/RewardShowItem.h"

namespace {

struct SpecialOfferUISkin {
    std::string_view name;
    std::string_view light1, light2;  // the two layers of rays
    std::string_view rdBgFrame;
};
constexpr SpecialOfferUISkin OfferSkins[] = {
    {"lightning", "interface/kit/rays_purple", "interface/kit/rays_blue", "pictures/offers/royal"},
    {"assist_gray", "interface/kit/rays_blue", "interface/kit/rays_purple", "pictures/offers/shadow"},
    {"assist_green", "interface/kit/rays_green", "interface/kit/rays_gold", "pictures/offers/meadow"},
    {"assist_blue", "interface/kit/rays_blue", "interface/kit/rays_blue", "pictures/offers/frost"},
    {"assist_purple", "interface/kit/rays_gold", "interface/kit/rays_red", "pictures/offers/ember"},
    {"assist_gold", "interface/kit/rays_gold", "interface/kit/rays_gold", "pictures/offers/treasure"},
};

void LookCloserAt(RewardShowItem& cell) {
    const ShowRewardData& reward = cell.Reward();
    if (reward.rewardType != ShowRewardType::Card && reward.rewardType != ShowRewardType::CardChip)
        return cell.Explain();
    CardUpgradePanel::Preview(DataManager::Instance().GetTrapTypeById(reward.rdKey));
}

}  // namespace

void OfferPopup::Open(UIName page, BP_IAP_PayClickState state) {
    GUIManager::Instance().ShowUI<OfferPopup>(page,
                                              [state](OfferPopup& popup) { popup.SetIAPPackState(state); });
}

void OfferPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    buyBtn->onClick.Listen(*this, &OfferPopup::BuyBtnClick);
}

void OfferPopup::ShowExample(std::string_view) {
    PlayerData::Instance().data.timeLimitPack[ChooseOffer().row->id] =
        static_cast<std::int64_t>(TimerSvc::serverTime);
}

void OfferPopup::OnShow() {
    offer = ChooseOffer();
    if (!offer.row) return Hide();
    ShowPack();
    ShowAllRewwardNode();
    ShowStar();
    LogView();
}

void OfferPopup::ShowPack() {
    const PackSheet& row = *offer.row;
    title->SetText(Tools::GetLanguageText(row, "Name"));
    valueTxt->SetText(std::to_string(row.valueDisplay) + "%");
    priceTxt->SetText(offer.IsSoldOut() ? Languages::Translate("Menu_Outofstock")
                                        : PurchaseRoad::PriceText(row.paymentID));
    buyBtn->LookDisabled(offer.IsSoldOut());
    timeNode->SetActive(row.TimeLimit > 0);
    timeTxt->Run([this] { return offer.TimeLeft(); }, [this] { Hide(); });
}

void OfferPopup::ShowAllRewwardNode() {
    rdNode->AddDisplayItem(offer.rewards);
    for (std::size_t i = 0; i < rdNode->Count(); ++i) {
        RewardShowItem& cell = rdNode->CellAt(i);
        cell.GetObject().Get<Button>().onClick.ListenAnew(cell, [&cell] { LookCloserAt(cell); });
    }
}

void OfferPopup::SetSkin() {
    const auto* skin = std::ranges::find(OfferSkins, offer.row->UItype, &SpecialOfferUISkin::name);
    if (skin == std::end(OfferSkins)) return LogError("ui皮肤匹配失败" + offer.row->UItype);
    GetObject().Get<Image>("page/lightBack").SetSprite(skin->light1);
    GetObject().Get<Image>("page/lightFront").SetSprite(skin->light2);
    GetObject().Get<Image>("page/rdBg").SetSprite(skin->rdBgFrame);
}

void OfferPopup::LogView() const {
    const std::string text = "Pack_Pack" + std::to_string(offer.row->id) + "_Trap" + offer.Item();
    SocialManager::Instance().LogEvent("Game_UI", text);
    SocialManager::Instance().LogEvent_DIC("ui_pack_detail", {{"pack_packid_trapid", text}});
}

void OfferPopup::BuyBtnClick() {
    // This window may already show the next offer when the store answers.
    offer.Buy(bp_IAP_PayClickState, *this, [this, bought = offer] {
        if (GetObject().IsActiveSelf() && offer.IsSame(bought)) Hide();
    });
}

void OfferPopup::OnClose() {
    BaseWindow::OnClose();
    bp_IAP_PayClickState = BP_IAP_PayClickState::None;
}
