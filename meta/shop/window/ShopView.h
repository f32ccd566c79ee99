#pragma once

#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "data/tables/ShopSheets.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "meta/shop/goods/OfferClock.h"
#include "meta/shop/goods/PriceButton.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// The sections of the shop, by the numbers that `ShopView::SetScrollValue` takes.
enum class ShopSection { Gold, Gems, Crates, Chests, DailyOffers };

/// The shop's tab of the home window: daily offers, crates, chests, gems and gold, and beside them the packs.
class ShopView final : public BaseWindow, public Uncovered {
public:
    /// Renews the offers of the day when it is time. Looks every two seconds, or at once with `force`.
    static void DetectShopUpdate(bool force);
    void OpenShopTab();
    void OpenPackTab();
    /// Scrolls to a `ShopSection`. Any other number means the top.
    void SetScrollValue(int code);
    /// 1 at the top, 0 at the bottom.
    float GetScrollValue() const { return shopScrollRect->NormalizedPosition().y; }

    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override;
    void OnFrame() override { DetectShopUpdate(false); }

private:
    void InitShop();
    void InitDailyOffersCard();
    void UpdateSupplyCrateCard();
    void InitGemsCard();
    void InitGoldCard();
    void OnRefreshClick();
    void FlipOffers();
    Routine ScrollToSection(int code);

    static void SelectOffer(int rowId, const ShowRewardData& offer);
    static void OfferCrateAd(int crateRow);
    static bool OpenCrate(int crateRow, bool withKey);
    static void SelectFreeGems();
    static void SelectGold(const ShopSheet& row);
    /// Shows the rewards, and the shop as it is now. Returns whether the purchase was done.
    static bool Present(const Receipt& receipt);
    static void RefreshShown();

    float detectTimer = 0.0f;
    Ref<ScrollView> shopScrollRect;
    Ref<RectTransform> goldCard, gemsCard, supplyCrateCard, ChestCard, dailyOffersCard;
    Ref<Object> goldList, gemsList, supplyCrateItems, dailyOffersList, dailyOffersWait, packDisplay;
    Ref<OfferClock> dailyTime;
    Ref<PriceButton> dailyOffersRefreshBtn;
    Ref<Button> dailyOffersTipBtn, tipBtn;
    Ref<Toggle> tabShopBtn, tabPackBtn;

    FIELDS(ShopView, shopScrollRect, goldCard, gemsCard, supplyCrateCard, ChestCard, dailyOffersCard,
           goldList, gemsList, supplyCrateItems, dailyOffersList, dailyOffersWait, packDisplay, dailyTime,
           dailyOffersRefreshBtn, dailyOffersTipBtn, tipBtn, tabShopBtn, tabPackBtn);
};
REGISTER_COMPONENT(ShopView);
