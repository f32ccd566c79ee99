#pragma once

#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "meta/events/fund/GrowthFundSystem.h"
#include "ui/pages/BaseWindow.h"

/// The window of the growth fund: the rows of one page, and below them the tracks that are for sale.
class GrowthFundPanel final : public BaseWindow {
public:
    void GetCurPageAllReward();

    void OnCreate() override;
    void OnShow() override { RefreshItems(); }

private:
    void RefreshItems();
    void ShowPage(int page);
    void RefreshPayBtn();
    void ShowOffer(Object& offer, GrowthArgType track);

    int curPage = 1;
    std::vector<const GrowthFund*> growths;  // the rows of the page

    Ref<Button> btn_back;
    Ref<Text> txt_accountLevel;
    Ref<Object> pageBtns;
    Ref<ListView> rewardList;
    Ref<ScrollView> rewardRootScroll;
    Ref<RectTransform> rail, railFill;
    Ref<Object> oneOffer, twoOffers;

    FIELDS(GrowthFundPanel, btn_back, txt_accountLevel, pageBtns, rewardList, rewardRootScroll, rail,
           railFill, oneOffer, twoOffers);
};
REGISTER_COMPONENT(GrowthFundPanel);
