/*
 * Fills the shop's list of packs from the save and keeps it in step as packs run out or are
 * bought. GenAllNode gathers the offers, sorts them and fills one row per offer through
 * SetContent. A row's clock and its purchase both end in FoldUp, which squashes the row and then
 * runs GenAllNode again. The member `offers` links these steps: it is the order of the rows and
 * also the memory of contents already drawn.
 */
#include "meta/shop/window/ShopPackDisplay.h"

#include <algorithm>
#include <chrono>
#include <string_view>
#include <vector>

#include "core/Tools.h"
#include "data/GameTypes.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/shop/goods/OfferClock.h"
#include "meta/shop/goods/PriceButton.h"
#include "meta/shop/offers/PackOffer.h"
#include "services/store/PaidOrder.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/RewardInfoContainer.h"

namespace {

struct ShopPackUISkin {
    std::string_view name, bgFrame;
};
constexpr ShopPackUISkin PackSkins[] = {{"gray", "pictures/offers/shadow"},
                                        {"green", "pictures/offers/meadow"},
                                        {"blue", "pictures/offers/frost"},
                                        {"purple", "pictures/offers/royal"},
                                        {"gold", "pictures/offers/treasure"}};

// Returns null for a shopUIType outside the table. GatherOffers drops such packs, which is why
// SetContent can use the result unchecked.
const ShopPackUISkin* FindPackSkin(const PackSheet& row) {
    const auto* skin = std::ranges::find(PackSkins, row.shopUIType, &ShopPackUISkin::name);
    return skin == std::end(PackSkins) ? nullptr : skin;
}

}  // namespace

void ShopPackDisplay::OnCreate() {
    BaseWindow::OnCreate();
    Languages::OnChange().Listen(*this, &ShopPackDisplay::GenAllNode);
}

void ShopPackDisplay::GenAllNode() {
    offers = GatherOffers();
    // Packs without a limit (TimeLimit below 0) count as having the longest time left and sink to
    // the bottom. Equal times keep the order of GatherOffers, with the card packs ahead of the
    // limited ones.
    std::ranges::stable_sort(offers, {}, [](const PackOffer& offer) {
        return offer.row->TimeLimit < 0 ? std::chrono::milliseconds::max() : offer.TimeLeft();
    });
    FillRows(*packs, offers, [this](Object& entry, const PackOffer& offer) { SetContent(entry, offer); });
    noPacks->SetActive(offers.empty());
}

std::vector<PackOffer> ShopPackDisplay::GatherOffers() const {
    std::vector<PackOffer> held;
    const auto add = [&](int packId, TrapType trap) {
        const PackSheet* row = DataManager::Instance().GetData<PackSheet>(packId);
        if (!row) return;
        if (!FindPackSkin(*row)) return LogError("没有对应UI皮肤" + row->shopUIType);
        // Looks in the old list, which GenAllNode replaces only after this method has returned. A
        // pack found there keeps its drawn contents; only a new one is drawn.
        const auto known = std::ranges::find_if(offers, [&](const PackOffer& offer) {
            return offer.IsSame({row, trap, {}});
        });
        const PackOffer offer = known != offers.end() ? *known : PackOffer::Draw(*row, trap);
        if (!offer.IsOver()) held.push_back(offer);
    };
    for (const auto& [trap, pack] : PlayerData::Instance().data.cardAssistPacks)
        add(pack.stId, trap);
    for (const auto& [packId, start] : PlayerData::Instance().data.timeLimitPack)
        add(packId, TrapType::Count);
    return held;
}

void ShopPackDisplay::SetContent(Object& entry, const PackOffer& offer) {
    const PackSheet& row = *offer.row;
    // A row may still be squashed to 0.01 of its height by FoldUp, so its tweens and scale are
    // reset before it shows another pack.
    KillTweensOf(entry);
    entry.SetLocalScale({1.0f, 1.0f});
    entry.Get<Image>("bgFrame").SetSprite(FindPackSkin(row)->bgFrame);
    entry.Get<Text>("titleTxt").SetText(Tools::GetLanguageText(row, "Name"));
    entry.Get<Text>("seal/valueTxt").SetText(std::to_string(row.valueDisplay) + "%");
    entry.Get<RewardInfoContainer>("rewardNode").AddDisplayItem(offer.rewards);
    entry.GetChild("timeNode").SetActive(row.TimeLimit > 0);
    // The callbacks hold copies of the offer, since `offers` is replaced by the next GenAllNode.
    entry.Get<OfferClock>("timeNode/time")
        .Run([offer] { return offer.TimeLeft(); }, [this, offer] { FoldUp(offer); });
    auto& price = entry.Get<PriceButton>("price");
    price.ShowProduct(row.paymentID);
    price.OnTap(
        [this, offer] { offer.Buy(BP_IAP_PayClickState::Shop, *this, [this, offer] { FoldUp(offer); }); });
}

void ShopPackDisplay::FoldUp(const PackOffer& gone) {
    // Finds the row by the pack's identity, since positions may have changed after the callback
    // was made. A pack that has already left the list is ignored.
    const auto place =
        std::ranges::find_if(offers, [&gone](const PackOffer& offer) { return offer.IsSame(gone); });
    if (place == offers.end()) return;
    Object& entry = packs->Child(static_cast<std::size_t>(place - offers.begin()));
    ScaleTo(entry, {1.0f, 0.01f}, 0.25f).InRealTime().OnDone([this] { GenAllNode(); });
}
