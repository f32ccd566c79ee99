#include "meta/shop/newcomer/NewbiePackInP.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "core/Tools.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "engine/scene/Object.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "services/store/PurchaseRoad.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/RewardInfoContainer.h"

void NewbiePackInP::OpenAt(int pack) {
    GUIManager::Instance().ShowUI<NewbiePackInP>([pack](NewbiePackInP& page) { page.packs = pack; });
}

void NewbiePackInP::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    buyPack->onClick.Listen(*this, [this] { BuyPack(packs); });
    buyAllPack->onClick.Listen(*this, [this] { BuyPack(FirstPack() + NewbiePacks::PacksPerTier); });
    for (int place = 0; place < NewbiePacks::PacksPerTier; ++place) {
        btnNode->Child(static_cast<std::size_t>(place))
            .Get<Toggle>()
            .onChange.Listen(*this, [this, place](bool isOn) {
                if (isOn && packs != FirstPack() + place) SelectPack(FirstPack() + place);
            });
    }
}

void NewbiePackInP::OnShow() {
    SelectPack(packs);
    btnNode->Child(static_cast<std::size_t>(packs - FirstPack())).Get<Toggle>().SetOn(true);
}

void NewbiePackInP::SelectPack(int pack) {
    packs = pack;
    const std::string text = "NewbiePack_Pack" + std::to_string(NewbiePacks::RowOf(pack).id);
    SocialManager::Instance().LogEvent("Game_UI", text);
    SocialManager::Instance().LogEvent_DIC("ui_pack_detail", {{"newbiepack_packid", text}});
    UpdateUI();
    Object& prize = showReward->GetObject();  // it turns to the front
    KillTweensOf(prize);
    prize.SetLocalScale({0.05f, 1.0f});
    ScaleTo(prize, 1.0f, 0.25f).Ease(Easing::OutBack).InRealTime();
}

void NewbiePackInP::UpdateUI() {
    const auto priceOf = [](int pack) { return PurchaseRoad::PriceText(NewbiePacks::RowOf(pack).paymentID); };
    txtTitle->SetText(Tools::GetLanguageText(NewbiePacks::RowOf(packs), "Name"));
    for (int place = 0; place < NewbiePacks::PacksPerTier; ++place) {
        Object& tab = btnNode->Child(static_cast<std::size_t>(place));
        tab.SetActive(NewbiePacks::IsBought(FirstPack() + place) ||
                      NewbiePacks::IsForSale(FirstPack() + place));
        for (const std::string_view label : {"on/onLabel", "off/offLabel"})
            tab.Get<Text>(label).SetText(priceOf(FirstPack() + place));
        tab.GetChild("badge").SetActive(NewbiePacks::IsNewDay(FirstPack() + place));
    }
    buyPackText->SetText(priceOf(packs));
    buyAllPackText->SetText(priceOf(FirstPack() + NewbiePacks::PacksPerTier));
    buyPack->GetObject().SetActive(NewbiePacks::IsForSale(packs));
    buyAllPack->GetObject().SetActive(NewbiePacks::IsTierCheaper(FirstPack() / NewbiePacks::RowsPerTier));
    FillRows(*frameRoot, std::array{1, 2, 3}, [this](Object& item, int day) { ShowDay(item, day); });
    showReward->Init(NewbiePacks::GetPackRewads(packs, NewbiePacks::ClaimCount(packs) + 1).at(0), true);
    NewbiePacks::RefreshBadges();
}

void NewbiePackInP::ShowDay(Object& item, int day) {
    const bool isDone = day <= NewbiePacks::ClaimCount(packs);
    const bool isDue = NewbiePacks::IsNewDay(packs) && day == NewbiePacks::ClaimCount(packs) + 1;
    TextParameters number;
    number["Day"] = std::to_string(day);
    item.Get<Text>("txt").SetText(Languages::Translate("Shop_Day", number));
    item.Get<Image>().SetSprite(isDone  ? "interface/kit/row_done"
                                : isDue ? "interface/kit/row_gold"
                                        : "interface/kit/row");
    item.Get<Image>("state").SetSprite(isDone  ? "interface/kit/check"
                                       : isDue ? "interface/icons/gift"
                                               : "interface/icons/lock");
    item.Get<RewardInfoContainer>("rewardNode").AddDisplayItem(NewbiePacks::GetPackRewads(packs, day));
    item.GetChild("redDay").SetActive(isDue);
    item.GetChild("cover").SetActive(isDue);  // lies over the rewards, so that a tap on one claims too
    item.Get<Button>().onClick.ListenAnew(*this, &NewbiePackInP::GetTodayReward, day);
}

void NewbiePackInP::GetTodayReward(int day) {
    const Receipt receipt = NewbiePacks::Claim(packs, day);
    if (!receipt)
        return GUIManager::Instance().ShowTipViewByI2(
            day <= NewbiePacks::ClaimCount(packs) ? "Menu_SignIn_Tips_SignIned" : "Menu_SignIn_Tips_NoTime");
    receipt.Show();
    NewbiePacks::IsFinished(packs / NewbiePacks::RowsPerTier) ? Hide() : UpdateUI();
}

void NewbiePackInP::BuyPack(int pack) {
    SocialManager::Instance().LogEvent("Game_Pack", "Pack" + std::to_string(NewbiePacks::RowOf(pack).id) +
                                                        "_" + IAPLogDataMgr::GetDifficultyLevelId());
    Goods::Buy<NewbiePackOrder>(NewbiePackOrder::Of(pack), *this, [this] { UpdateUI(); });
}
