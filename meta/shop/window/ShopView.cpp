/*
 * Fills the shop's page, keeps it up to date and turns taps into calls to ShopRules. InitShop
 * fills four cards from the save; showing the page, a renewal, a change of language and finished
 * purchases lead back to it. Paid offers and gold go through AskToBuy, free ones through an ad or
 * a direct grant, and the receipt goes to Present, which refreshes the cards and shows the result.
 * Crates differ: OpenCrate opens its own reveal panel. Several callbacks are static and look the
 * shop up again, since the page may be gone when an ad or a dialog ends.
 */
#include "meta/shop/window/ShopView.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "data/GameTypes.h"
#include "data/UIName.h"
#include "data/rewards/Deal.h"
#include "data/rewards/OneWrite.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/save/ShopRecords.h"
#include "data/tables/ShopSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/time/Tasks.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "menu/MenuView.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "meta/shop/ConfirmPurchasePopup.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/goods/OfferClock.h"
#include "meta/shop/goods/PriceButton.h"
#include "meta/shop/window/RedDot_Store_Root.h"
#include "meta/shop/window/ShopRules.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/RewardInfoContainer.h"
#include "ui/rewards/RewardPicture.h"

namespace {

constexpr float SecondsBetweenChecks = 2.0f;
constexpr float OffersHeight = 900.0f, WaitingHeight = 350.0f;

std::vector<int> RowsFrom(int first, int count) {
    std::vector<int> rows;
    for (int i = 0; i < count; ++i)
        rows.push_back(first + i);
    return rows;
}

void AskToBuy(const ShopSheet& row, const ShowRewardData& reward, const std::function<void()>& buy) {
    // Funds are checked before the dialog opens. `row` is kept by reference and so must outlive
    // the dialog; the reward and the callback are copied.
    if (!Goods::CheckFunds(ShopRules::CostOf(row), ShopRules::PriceOf(row))) return;
    GUIManager::Instance().ShowUI<ConfirmPurchasePopup>([&row, reward, buy](ConfirmPurchasePopup& page) {
        page.Init(reward, reward.rdValue, ShopRules::PriceOf(row), row.PurchaseConsumption1, buy);
    });
}

bool IsFreeGold(const ShopSheet& row) {
    // Only the first gold row can be free, and only while the daily counter lasts;
    // goldRealFreeCount merely decides whether an ad is needed.
    return row.id == ShopRules::FreeGoldRow &&
           PlayerData::Instance().data.shopData.goldCardFreeCoutForDaily > 0;
}

}  // namespace

void ShopView::OnCreate() {
    BaseWindow::OnCreate();
    tabShopBtn->onChange.Listen(*this, [this](bool isOn) {
        if (isOn) OpenShopTab();
    });
    tabPackBtn->onChange.Listen(*this, [this](bool isOn) {
        if (isOn) OpenPackTab();
    });
    tipBtn->onClick.Listen(*this, [] { GUIManager::Instance().ShowUI(UIName::ChestMessageView); });
    dailyOffersTipBtn->onClick.Listen(*this,
                                      [] { GUIManager::Instance().ShowTipViewByI2("Tips_DailyOffersTips"); });
    dailyOffersRefreshBtn->OnTap([this] { OnRefreshClick(); });
    EventCenter::AddListener(UIEvent::UPDATE_SHOP_CHEST_INFO, this, &ShopView::UpdateSupplyCrateCard);
    Languages::OnChange().Listen(*this, [this] { InitShop(); });
}

void ShopView::OnShow() {
    // Renews first, so that the cards are filled with the new day's offers.
    ShopRules::Renew();
    OnUncovered();
}

void ShopView::DetectShopUpdate(bool force) {
    // While the shop is there, calls add up their frame time and ask the rules about every 2
    // seconds: at 60 frames a second, with one call a frame, that is every 120th call. Without a
    // shop, or with `force`, each call checks at once.
    if (ShopView* shop = MenuView::FindPanel<ShopView>(); shop && !force) {
        shop->detectTimer += Time().delta;
        if (shop->detectTimer < SecondsBetweenChecks) return;
        shop->detectTimer = 0.0f;
    }
    if (ShopRules::Renew()) RefreshShown();
}

void ShopView::InitShop() {
    InitDailyOffersCard();
    UpdateSupplyCrateCard();
    InitGemsCard();
    InitGoldCard();
}

void ShopView::OnUncovered() {
    InitShop();
    EventCenter::Broadcast(UIEvent::UPDATE_SHOP_CHEST_INFO);
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshShopPass);
}

void ShopView::RefreshShown() {
    // Does nothing when the shop isn't there, so late callbacks may call it.
    if (ShopView* shop = MenuView::FindPanel<ShopView>()) shop->InitShop();
}

bool ShopView::Present(const Receipt& receipt) {
    // The cards are refreshed for a refused receipt too, since a refusal may mean that they show
    // old data.
    RefreshShown();
    receipt.Show();
    return receipt.isDone;
}

// ---- Tabs

void ShopView::OpenShopTab() {
    packDisplay->SetActive(false);
    shopScrollRect->GetObject().SetActive(true);
    tabShopBtn->SetOn(true);
}

void ShopView::OpenPackTab() {
    // Stops a second pass if SetOn below reports back through onChange, so that one visit is
    // logged once.
    if (packDisplay->IsActiveSelf()) return;
    shopScrollRect->GetObject().SetActive(false);
    packDisplay->SetActive(true);
    tabPackBtn->SetOn(true);
    // Opening the tab counts as reading the packs and takes their badge away.
    RedDot_Store_Root::SetGiftBagRedDotState(true);
    SocialManager::Instance().LogEvent("Game_UI", "Shop_PackSheet");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::shop_packsheet);
}

void ShopView::SetScrollValue(int code) {
    OpenShopTab();
    ScrollToSection(code);
}

Routine ShopView::ScrollToSection(int code) {
    // When the shop has just been made, its sections take their heights in one frame, and the list follows in
    // the next.
    for (int frame = 0; frame < 3; ++frame)
        co_await NextFrame();
    // `code` is an index into this list: 0 is gold, 4 the daily offers. The order here is
    // independent of the order on the page, which SiblingIndex supplies.
    const std::array sections{goldCard, gemsCard, supplyCrateCard, ChestCard, dailyOffersCard};
    // The distance the list can scroll. With content 3000 high and a view of 1000 it is 2000;
    // sections of 900 above the target then give a share of 0.45 and a position of 0.55, where 1
    // is the top.
    const float way = shopScrollRect->content->Height() - shopScrollRect->View().Height();
    float share = 0.0f;
    // An unknown code leads to the top, and so does a list that fits its view, where `way` could
    // be zero and must not be divided by.
    if (code >= 0 && code < std::ssize(sections) && way > 0.0f) {
        const Object& target = sections[static_cast<std::size_t>(code)]->GetObject();
        for (int i = 0; i < target.SiblingIndex(); ++i) {
            const Object& above = target.Parent()->Child(static_cast<std::size_t>(i));
            if (above.IsActiveSelf()) share += above.Get<RectTransform>().Height() / way;
        }
    }
    // Ends any movement still under way, which could carry the list off the new position.
    shopScrollRect->Stop();
    shopScrollRect->SetNormalizedPosition({0.0f, 1.0f - std::min(share, 1.0f)});
}

// ---- Daily offers

void ShopView::InitDailyOffersCard() {
    const ShopData& shop = PlayerData::Instance().data.shopData;
    // Without server time it is unknown whether the offers are still today's, so a lower waiting
    // panel takes their place.
    const bool isReady = TimerSvc::CheckServerTime();
    dailyOffersList->SetActive(isReady);
    dailyOffersWait->SetActive(!isReady);
    dailyOffersCard->SetHeight(isReady ? OffersHeight : WaitingHeight);
    dailyOffersRefreshBtn->GetObject().SetActive(isReady);
    dailyOffersRefreshBtn->ShowAd(shop.dailyRefreshCount, ShopConstant::DAILYOFFERS_REFRESH_COUT);
    dailyTime->Run([] {
        return TimerSvc::CheckServerTime() ? ShopRules::TimeToRenewal() : std::chrono::milliseconds(0);
    });
    FillRows(*dailyOffersList, shop.dailyOffersItems,
             [&shop](Object& cell, const ShowRewardData& offer, int index) {
                 // Same pairing as in ShopRules::TakeOffer: item 0 is the free one on row 11561,
                 // item 3 is on row 11564.
                 const auto& row = Goods::GetRow<ShopSheet>(ShopRules::FreeOfferRow + index);
                 cell.Get<Text>("Name").SetText(GetRewardName(offer));
                 cell.Get<RewardInfoContainer>("rewardNode").AddDisplayItem(std::vector{offer});
                 auto& price = cell.Get<PriceButton>("price");
                 if (index == 0)
                     price.ShowAd(shop.dailyOffersFreeCount, ShopConstant::DAILYOFFERS_FREEBUY_COUNT);
                 else
                     price.ShowCost(ShopRules::CostOf(row), ShopRules::PriceOf(row));
                 price.ShowTaken(ShopRules::IsOfferTaken(row.id));
                 cell.Get<Button>().SetInteractable(!ShopRules::IsOfferTaken(row.id));
                 // The offer is copied as the player sees it, so that TakeOffer can notice when it
                 // has been replaced.
                 price.OnTap([rowId = row.id, offer] { SelectOffer(rowId, offer); });
             });
}

void ShopView::SelectOffer(int rowId, const ShowRewardData& offer) {
    const auto take = [rowId, offer] {
        // It fails when midnight has passed while the player was being asked.
        if (!Present(ShopRules::TakeOffer(rowId, offer)))
            GUIManager::Instance().ShowTipViewByI2("Tips_DailyOffersTips");
    };
    if (rowId != ShopRules::FreeOfferRow) return AskToBuy(Goods::GetRow<ShopSheet>(rowId), offer, take);
    const char* label = offer.rewardType == ShowRewardType::Gem    ? "FreeDailyDiamond"
                        : offer.rewardType == ShowRewardType::Gold ? "FreeDailyGold"
                                                                   : "FreeDailyTrap";
    // When midnight passes during the ad, the player gets the new day's gift.
    Goods::OfferAd(DTLogEvent::RewardADScene::shop_DailyFree, label, [rowId] {
        // The current item is passed as the shown one, so the comparison in TakeOffer holds and
        // the counter decides.
        return Present(
            ShopRules::TakeOffer(rowId, PlayerData::Instance().data.shopData.dailyOffersItems.at(0)));
    });
}

void ShopView::OnRefreshClick() {
    if (PlayerData::Instance().data.shopData.dailyRefreshCount < 1)
        return GUIManager::Instance().ShowTipViewByI2("Tips_DailyNoRefreshCount");
    Goods::OfferAd(DTLogEvent::RewardADScene::shop_DailyRefreshBtn, "DailyShopRefresh", [] {
        const bool isDone = ShopRules::RefreshOffers();
        // The cells must hold the new offers before FlipOffers animates them.
        RefreshShown();
        if (ShopView* shop = MenuView::FindPanel<ShopView>(); shop && isDone) shop->FlipOffers();
        return isDone;
    });
}

void ShopView::FlipOffers() {
    for (std::size_t i = 0; i < dailyOffersList->ChildCount(); ++i) {
        Object& cell = dailyOffersList->Child(i);
        // Cells start almost edge-on and open one after another: cell 4 waits 0.24 s and is done
        // after 0.44 s.
        cell.SetLocalScale({0.05f, 1.0f});
        ScaleTo(cell, 1.0f, 0.2f).Delay(0.06f * static_cast<float>(i)).Ease(Easing::OutBack).InRealTime();
    }
}

// ---- Supply crates

void ShopView::UpdateSupplyCrateCard() {
    FillRows(*supplyCrateItems, RowsFrom(ShopRules::WoodenCrateRow, 2),
             [](Object& cell, int rowId, int index) {
                 const auto& row = Goods::GetRow<ShopSheet>(rowId);
                 const int freeCount = ShopRules::FreeCountOf(rowId);
                 cell.Get<Text>("Name").SetText(Tools::GetLanguageText(row, "Name"));
                 cell.Get<Text>("Desc").SetText(Tools::GetLanguageText(row, "Desc"));
                 auto& chest = cell.Get<Puppet>("chest");
                 Tools::UpdateChestSpine(row, chest);
                 chest.Play(freeCount > 0 ? "await1" : "await_pass");
                 // The countdown shows just when the free opening is used up and there is a server
                 // time to count against.
                 cell.GetChild("time").SetActive(freeCount < 1 && TimerSvc::CheckServerTime());
                 cell.Get<OfferClock>("time").Run([rowId] { return ShopRules::TimeToFreeCrate(rowId); });
                 auto& video = cell.Get<PriceButton>("buttons/VideoBtn");
                 video.GetObject().SetActive(freeCount > 0);
                 video.ShowAd(freeCount, index == 0 ? ShopConstant::WOODCHEST_FREE_COUNT
                                                    : ShopConstant::GOLDENCHEST_FREE_COUNT);
                 video.OnTap([rowId] { OfferCrateAd(rowId); });
                 auto& open = cell.Get<PriceButton>("buttons/OpenBtn");
                 const int keys = PlayerData::Instance().GetChestKeyCount(ShopRules::KeyOf(rowId));
                 open.ShowIcon("treasure/reward/chest_key_" + std::to_string(index + 1),
                               (keys > 0 ? std::to_string(keys) : "<color=red>0</color>") + "/1");
                 // Without a key the button takes on a disabled look but keeps its handler;
                 // OpenCrate answers a missing key with a tip.
                 open.GetObject().Get<Button>("paid").LookDisabled(keys < 1);
                 open.OnTap([rowId] { OpenCrate(rowId, true); });
             });
}

void ShopView::OfferCrateAd(int crateRow) {
    Goods::OfferAd(DTLogEvent::RewardADScene::shop_BasicBox, "BasicBox",
                   [crateRow] { return OpenCrate(crateRow, false); });
}

bool ShopView::OpenCrate(int crateRow, bool withKey) {
    constexpr int FirstKeyRow = 51;
    const OneWrite withItsCount;
    const Receipt receipt = ShopRules::OpenCrate(crateRow, withKey);
    if (!receipt) {
        if (withKey) GUIManager::Instance().ShowTipViewByI2("Common_NoEnoughChestKey");
        return false;
    }
    ChestReveal reveal{.rewards = receipt.rewards,
                       .chestSkinName = Goods::GetRow<ShopSheet>(crateRow).itemPath};
    const ChestKeyType key = ShopRules::KeyOf(crateRow);
    // Offers another opening of a kind that is possible now. A key is offered only after a key
    // opening; otherwise a free use that is left leads to a new ad, and with neither the panel
    // gets no such offer.
    if (withKey && PlayerData::Instance().CampareChestKey(key, 1)) {
        reveal.openMore = OpenMoreOffer{
            .openMoreBtnClicked = [crateRow] { OpenCrate(crateRow, true); },
            .costData = ShowRewardData(ShowRewardType::ChestKey, FirstKeyRow + static_cast<int>(key), 1)};
    } else if (ShopRules::FreeCountOf(crateRow) > 0) {
        reveal.openMore =
            OpenMoreOffer{.openMoreBtnClicked = [crateRow] { OfferCrateAd(crateRow); }, .isAD = true};
    }
    EquipmentChestOpenPanel::Open(std::move(reveal));
    // Crates don't go through Present, so this event is what makes UpdateSupplyCrateCard fill the
    // card again.
    EventCenter::Broadcast(UIEvent::UPDATE_SHOP_CHEST_INFO);
    return true;
}

// ---- Gems and gold

void ShopView::InitGemsCard() {
    std::vector<int> rows = RowsFrom(ShopRules::FirstGemPackRow, ShopRules::GemPackCount);
    rows.insert(rows.begin(), ShopRules::FreeGemRow);
    FillRows(*gemsList, rows, [this](Object& cell, int rowId) {
        const auto& row = Goods::GetRow<ShopSheet>(rowId);
        const ShopData& shop = PlayerData::Instance().data.shopData;
        cell.Get<Text>("Name").SetText(row.num);
        // Shows the extra gems of a first reward, worked out as in GiveGems: num 100 with
        // BonusTimes 1 gives +100.
        cell.Get<Text>("First").SetText(PlayerData::Instance().JudgeFirstReward(rowId)
                                            ? "+" + std::to_string(row.num * row.BonusTimes)
                                            : "");
        auto& price = cell.Get<PriceButton>("price");
        // Packs sold for money have no daily counter, so they are not shown as taken, and they
        // return before the free row's counters are used.
        if (rowId != ShopRules::FreeGemRow) {
            price.ShowProduct(row.paymentID);
            price.ShowTaken(false);
            return price.OnTap(
                [this, &row] { Goods::Buy<GemPackOrder>(GemPackOrder::Of(row), *this, RefreshShown); });
        }
        // A use without an ad comes first; the ad's counter shows after that.
        shop.gemRealFreeCount > 0 ? price.ShowFree()
                                  : price.ShowAd(shop.gemFreeCount, ShopConstant::GEM_FREE_COUNT);
        price.ShowTaken(shop.gemFreeCount < 1);
        cell.Get<Button>().SetInteractable(shop.gemFreeCount > 0);
        price.OnTap(SelectFreeGems);
    });
}

void ShopView::SelectFreeGems() {
    // Tries the use without an ad; TakeFreeGems refuses when that counter is 0, and then the ad is
    // offered.
    if (Present(ShopRules::TakeFreeGems(&ShopData::gemRealFreeCount))) return;
    Goods::OfferAd(DTLogEvent::RewardADScene::shop_DailyFreeGem, std::nullopt,
                   [] { return Present(ShopRules::TakeFreeGems(&ShopData::gemFreeCount)); });
}

void ShopView::InitGoldCard() {
    FillRows(*goldList, RowsFrom(ShopRules::FreeGoldRow, ShopRules::GoldRowCount),
             [](Object& cell, int rowId) {
                 const auto& row = Goods::GetRow<ShopSheet>(rowId);
                 const ShopData& shop = PlayerData::Instance().data.shopData;
                 cell.Get<Text>("Name").SetText(row.num);
                 auto& price = cell.Get<PriceButton>("price");
                 if (!IsFreeGold(row))
                     price.ShowCost(Goods::Cost::Gems, ShopRules::PriceOf(row));
                 else if (shop.goldRealFreeCount > 0)
                     price.ShowFree();
                 else
                     price.ShowAd(shop.goldCardFreeCoutForDaily, ShopConstant::GOLD_FREE_COUNT);
                 price.OnTap([&row] { SelectGold(row); });
             });
}

void ShopView::SelectGold(const ShopSheet& row) {
    // Asked again at the tap, since the counter may have changed after the card was filled.
    if (!IsFreeGold(row))
        return AskToBuy(row, {ShowRewardType::Gold, -1, row.num},
                        [&row] { Present(ShopRules::TakeGold(row)); });
    // Same order as for gems: the use without an ad, then one paid by an ad. The two counters are
    // separate, so the first leaves the ad uses as they were.
    if (Present(ShopRules::TakeGold(row, &ShopData::goldRealFreeCount))) return;
    Goods::OfferAd(DTLogEvent::RewardADScene::shop_FreeGold, "FreeGold",
                   [&row] { return Present(ShopRules::TakeGold(row, &ShopData::goldCardFreeCoutForDaily)); });
}
