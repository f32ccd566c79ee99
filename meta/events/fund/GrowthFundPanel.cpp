/*
 * Runs the window of the growth fund. RefreshItems finds the pages that can be chosen and picks
 * one; ShowPage loads its rows into growths, from which the list, the rail and the offers are
 * filled. A finished purchase or claim leads back to RefreshItems, so the window is built again
 * from the save.
 */
#include "meta/events/fund/GrowthFundPanel.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "data/tables/PackSheets.h"
#include "engine/ui/Image.h"
#include "meta/events/fund/GrowthFundItem.h"
#include "meta/events/fund/RedDot_MenuGrowthFund_Root.h"
#include "services/store/PurchaseRoad.h"
#include "ui/lists/Track.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void GrowthFundPanel::OnCreate() {
    BaseWindow::OnCreate();
    rewardList->fill = [this](Object& row, int index) {
        // Reads growths by the row's index, so the vector has to be loaded before the list is
        // shown; at() throws if the index is outside it.
        row.Get<GrowthFundItem>().Init(curPage, index, *growths.at(static_cast<std::size_t>(index)));
    };
    btn_back->onClick.Listen(*this, [] {
        GUIManager::Instance().CloseUI(UIName::GrowthFundPanel);
        RedDot_MenuGrowthFund_Root::Update();
    });
}

void GrowthFundPanel::RefreshItems() {
    txt_accountLevel->SetText(Tools::FormatLevel(PlayerData::Instance().data.level));
    std::vector<int> reached;
    for (const GrowthPayData& registered : GrowthFundSystem::Pages) {
        // The first page is taken even if none of its rows is reached. This keeps `reached` from
        // being empty, which back() below relies on. Later pages join once the level has reached a
        // row of theirs.
        if (reached.empty() || GrowthFundSystem::GetIndexByPage(registered.page) >= 0)
            reached.push_back(registered.page);
    }
    FillRows(*pageBtns, reached, [this](Object& button, int page) {
        button.Get<Text>("label").SetText(page);
        button.Get<Button>().onClick.ListenAnew(*this, [this, page] {
            // A tap on the page already shown is ignored, so the list keeps its place.
            if (page != curPage) ShowPage(page);
        });
    });
    pageBtns->SetActive(reached.size() > 1);
    // Prefers the first page with something to claim, else the last one reached. If pages 1 to 3
    // are reached and rewards wait on 2 and 3, page 2 opens.
    const auto claimable = std::ranges::find_if(reached, GrowthFundSystem::IsClaimRewardByPage);
    ShowPage(claimable == reached.end() ? reached.back() : *claimable);
}

void GrowthFundPanel::ShowPage(int page) {
    curPage = page;
    // Has to come before the next two steps: the offers add up their gems from these rows, and the
    // list draws them.
    growths = GrowthFundSystem::GetGrowthSheetByPage(page);
    RefreshPayBtn();
    rewardList->Show(static_cast<int>(growths.size()));
    const float rowHeight = rewardList->cell->Rect()->Height();
    const int lastReached = GrowthFundSystem::GetIndexByPage(page);
    rail->SetHeight(static_cast<float>(rewardList->Count() - 1) *
                    rowHeight);  // from the first disc to the last
    // The index -1, for no row reached, must not give a negative height. An index of 3 fills three
    // row heights, which ends at the fourth disc.
    railFill->SetHeight(static_cast<float>(std::max(lastReached, 0)) * rowHeight);
    // The half row added below aims at the middle of the row: row 4 with a height of 100 gives
    // 450.
    const int target = GrowthFundSystem::FindClaimableRow(page).value_or(lastReached);
    GlideTo(*rewardRootScroll, (static_cast<float>(target) + 0.5f) * rowHeight);
}

void GrowthFundPanel::RefreshPayBtn() {
    std::vector<GrowthArgType> forSale;
    for (const GrowthArgType track : GrowthFundSystem::Tracks) {
        if (!GrowthFundSystem::IsOpen(curPage, track)) forSale.push_back(track);
    }
    // The free track is always open and never gets in here, so there are at most two offers. With
    // none, both blocks are hidden.
    oneOffer->SetActive(forSale.size() == 1);
    twoOffers->SetActive(forSale.size() > 1);
    FillRows(forSale.size() == 1 ? *oneOffer : *twoOffers, forSale,
             [this](Object& offer, GrowthArgType track) { ShowOffer(offer, track); });

    // The foot of oneOffer sets the list's lower edge in both layouts. If it reaches from 20 to
    // 180, the list begins at 20 with nothing for sale and at 204 otherwise.
    const RectTransform& foot = *oneOffer->Rect();
    RectTransform& list = rewardRootScroll->View();
    constexpr float gap = 24.0f;
    list.SetOffsets({list.OffsetMin().x, forSale.empty() ? foot.OffsetMin().y : foot.OffsetMax().y + gap},
                    list.OffsetMax());
}

void GrowthFundPanel::ShowOffer(Object& offer, GrowthArgType track) {
    const bool isSuper = track == GrowthArgType::Arg03;
    int gems = 0;
    // The gems of all rows on the page count, whether the level has reached them or not. Gold is
    // left out.
    for (const GrowthFund* row : growths) {
        for (const ShowRewardData& reward : GrowthFundSystem::GetRewardData(*row, track))
            gems += reward.rewardType == ShowRewardType::Gem ? reward.rdValue : 0;
    }
    offer.Get<Image>("chest").SetSprite(isSuper ? "treasure/puppet/chest_grand"
                                                : "treasure/puppet/chest_gold");
    offer.Get<Text>("title").SetTerm(isSuper ? "GrowthFund_SuperTrack" : "GrowthFund_PrimeTrack");
    offer.Get<Text>("gems").SetText(gems);
    const std::optional<PaidOrder> order = GrowthFundOrder::Find(curPage, track);
    offer.Get<Text>("btn_pay/face/content/label")
        .SetText(order ? PurchaseRoad::PriceText(order->productId) : "xxx");
    offer.Get<Button>("btn_pay").onClick.ListenAnew(*this, [this, track] {
        // The order and the track's state are looked up again at the tap, so that a track bought
        // since the drawing is not bought twice. Without an order the tap does nothing.
        const std::optional<PaidOrder> wanted = GrowthFundOrder::Find(curPage, track);
        if (wanted && !GrowthFundSystem::IsOpen(curPage, track))
            PurchaseRoad::Buy<GrowthFundOrder>(*wanted, *this, [this] { RefreshItems(); });
    });
}

void GrowthFundPanel::GetCurPageAllReward() {
    const Receipt receipt = GrowthFundSystem::ClaimPage(curPage);
    if (!receipt) return GUIManager::Instance().ShowTipViewByI2("BattlePass_ReceivedRewards");
    receipt.Show();
    RefreshItems();
}
