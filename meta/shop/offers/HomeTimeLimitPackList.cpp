#include "meta/shop/offers/HomeTimeLimitPackList.h"

#include <algorithm>
#include <array>
#include <chrono>

#include "core/time/DailyTimer.h"
#include "data/UIName.h"
#include "data/save/PlayerData.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Widget.h"
#include "menu/ways/UIGetWays.h"
#include "meta/shop/goods/OfferClock.h"
#include "meta/shop/offers/OfferPopup.h"
#include "meta/shop/offers/PackOffer.h"
#include "services/store/PaidOrder.h"
#include "ui/pages/BaseWindow.h"

namespace {

constexpr int AnyAssistPack = 0;

/// The time that an offer has left; for the card-assist packs that of the one that ends first. Without such
/// an offer the time is endless.
std::chrono::milliseconds TimeLeftAtHome(int packId) {
    auto left = std::chrono::milliseconds::max();
    const DailyTimer* timer = DailyTimer::FindInstance();
    if (!timer) return left;
    if (packId != AnyAssistPack)
        return PlayerData::Instance().HasTLPack(packId) ? timer->GetTLPackResidueTime(packId) : left;
    for (const auto& [trap, pack] : PlayerData::Instance().GetCardAssistDict())
        left = std::min(left, timer->GetCAPackResidueTime(trap));
    return left;
}

}  // namespace

void HomeTimeLimitPackList::OnCreate() {
    BaseWindow::OnCreate();
    for (Button* button :
         {&*layoutBtn, &SecurityMeasures->Get<Button>(), &*rolePackBtn, &*mainPushBtn, &*cardAssistBtn})
        button->onClick.Listen(*this, &HomeTimeLimitPackList::OnLayoutBtnClicked);
    rolePackBtn->onClick.Listen(*this,
                                [] { OfferPopup::Open(UIName::RolePackPopup, BP_IAP_PayClickState::Icon); });
    mainPushBtn->onClick.Listen(
        *this, [] { OfferPopup::Open(UIName::SpecialLightningPackPopup, BP_IAP_PayClickState::Icon); });
    cardAssistBtn->onClick.Listen(*this, [] { UIGetWays::GoShopPack(); });
    rolePackBtn->GetObject().Get<OfferClock>("time").Run([] { return TimeLeftAtHome(PackOffer::RolePack); });
    mainPushBtn->GetObject().Get<OfferClock>("time").Run(
        [] { return TimeLeftAtHome(PackOffer::MainPushPack); });
    cardAssistBtn->GetObject().Get<OfferClock>("time").Run([] { return TimeLeftAtHome(AnyAssistPack); });
    outerTimeText->Run([] {
        return std::min({TimeLeftAtHome(PackOffer::RolePack), TimeLeftAtHome(PackOffer::MainPushPack),
                         TimeLeftAtHome(AnyAssistPack)});
    });
    UpdateBtnDisplay();
}

void HomeTimeLimitPackList::OnFrame() {
    const PlayerData& player = PlayerData::Instance();
    const std::array now{player.HasTLPack(PackOffer::RolePack), player.HasTLPack(PackOffer::MainPushPack),
                         !player.GetCardAssistDict().IsEmpty()};
    if (std::exchange(held, now) != now) UpdateBtnDisplay();
}

void HomeTimeLimitPackList::UpdateBtnDisplay() {
    constexpr float ButtonWidth = 160.0f, Margins = 24.0f;
    const auto [hasRole, hasMain, hasAssist] = held;
    const auto count = std::ranges::count(held, true);
    rolePackBtn->GetObject().SetActive(hasRole);
    mainPushBtn->GetObject().SetActive(hasMain);
    cardAssistBtn->GetObject().SetActive(hasAssist);
    layoutIcon->SetSprite(hasMain   ? "interface/icons/offer_main"
                          : hasRole ? "interface/icons/offer_hero"
                                    : "interface/icons/offer_card");
    brightIcon->sprite = layoutIcon->sprite;
    LayoutList->Get<RectTransform>().SetWidth(static_cast<float>(count) * ButtonWidth + Margins);
    offers->SetActive(count > 0);
    if (count == 0 && isLayoutSpreaded) OnLayoutBtnClicked();
}

void HomeTimeLimitPackList::OnLayoutBtnClicked() {
    constexpr float Seconds = 0.25f;
    constexpr Vec2 Folded{0.01f, 1.0f};
    isLayoutSpreaded = !isLayoutSpreaded;
    KillTweensOf(*LayoutList);
    SecurityMeasures->Get<WidgetGroup>().takesTouch = isLayoutSpreaded;
    if (!isLayoutSpreaded) {
        ScaleTo(*LayoutList, Folded, Seconds).OnDone([cover = SecurityMeasures] { cover->SetActive(false); });
        return;
    }
    SecurityMeasures->SetActive(true);
    brightBtn->SetPosition(layoutBtn->GetObject().Get<RectTransform>().WorldCenter());
    LayoutList->SetLocalScale(Folded);
    ScaleTo(*LayoutList, 1.0f, Seconds);
}
