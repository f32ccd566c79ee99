#include "meta/shop/goods/PriceButton.h"

#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/Goods.h"
#include "services/store/PurchaseRoad.h"

void PriceButton::ShowLook(bool isGift, std::string text) {
    Object& button = GetObject().GetChild(isGift ? "free" : "paid");
    GetObject().GetChild(isGift ? "paid" : "free").SetActive(false);
    GetObject().GetChild("Mark").SetActive(false);
    button.SetActive(true);
    button.Get<Button>().LookDisabled(false);
    button.GetChild("face/content/icon").SetActive(false);
    auto& label = button.Get<Text>("face/content/label");
    label.GetObject().SetActive(!text.empty());
    label.SetText(std::move(text));
}

void PriceButton::ShowFree() {
    ShowLook(true, Languages::Translate("Common_Free"));
    GetObject().GetChild("free/count").SetActive(false);
    GetObject().GetChild("free/badge").SetActive(true);
}

void PriceButton::ShowAd(int left, int most) {
    ShowLook(true, {});
    GetObject().GetChild("free/face/content/icon").SetActive(true);
    GetObject().GetChild("free/count").SetActive(true);
    GetObject().Get<Text>("free/count/label").SetText(std::to_string(left) + "/" + std::to_string(most));
    GetObject().GetChild("free/badge").SetActive(left > 0);
}

void PriceButton::ShowCost(Goods::Cost cost, int amount) {
    const PlayerData& player = PlayerData::Instance();
    const bool canPay = cost == Goods::Cost::Gems ? player.CampareGem(amount) : player.CampareGold(amount);
    ShowIcon(cost == Goods::Cost::Gems ? "interface/icons/gem" : "interface/icons/coin",
             (canPay ? "" : "<color=red>") + std::to_string(amount));
    GetObject().Get<Button>("paid").LookDisabled(!canPay);
}

void PriceButton::ShowProduct(std::string_view productId) {
    ShowLook(false, PurchaseRoad::PriceText(productId));
}

void PriceButton::ShowIcon(std::string_view icon, std::string text) {
    ShowLook(false, std::move(text));
    Object& picture = GetObject().GetChild("paid/face/content/icon");
    picture.SetActive(true);
    picture.Get<Image>().SetSprite(icon);
}

void PriceButton::ShowTaken(bool isTaken) {
    GetObject().Parent()->Get<Image>().SetSprite(isTaken ? "interface/kit/row_done" : "interface/kit/row");
    if (!isTaken) return;
    Tools::HideAllChildren(GetObject());
    GetObject().GetChild("Mark").SetActive(true);
}

void PriceButton::OnTap(std::function<void()> action) {
    const auto act = [action] {
        std::function<void()>{action}();
    };  // a copy, because it may refill this button
    for (const std::string_view look : {"free", "paid"})
        GetObject().Get<Button>(look).onClick.ListenAnew(*this, act);
    if (Button* card = GetObject().Parent()->Find<Button>()) card->onClick.ListenAnew(*this, act);
}
