#include "battle/modes/endless/pages/WishingPoolPanel.h"

#include <algorithm>
#include <ranges>

#include "battle/modes/endless/ChallengeMode.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "engine/ui/Newcomers.h"
#include "ui/UIEvent.h"
#include "ui/cards/TrapCell.h"
#include "ui/common/ConfirmView.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

namespace {

void ShowCards(Object& node, TrapType trap, int count) {
    TrapCell& cell = node.Get<TrapCell>();
    cell.ShowWithLevel(*DataManager::Instance().GetTrapSheetByType(trap),
                       PlayerData::Instance().GetCardQuality(trap), CalcUtility::GetTrapLevel(trap));
    node.Get<Text>("cards").SetText("×" + std::to_string(count));
}

void ShowPrice(Button& button, Text& label, int price) {
    const int held = GameManager::Instance().bloodStone;
    label.SetText(Tools::GetShowColor(held, price, std::to_string(price)));
    button.LookDisabled(held < price);
}

}  // namespace

void WishingPoolPanel::OnCreate() {
    BaseWindow::OnCreate();
    btn_refresh->onClick.Listen(*this, &WishingPoolPanel::OnRedrawClick);
    btn_close->onClick.Listen(*this, [this] { Hide(); });
    operationSellUI->onSold += {this, &WishingPoolPanel::Refresh};
}

void WishingPoolPanel::ShowExample(std::string_view) {
    if (ChallengeMode* mode = ChallengeMode::Find()) mode->pool.Open();
}

void WishingPoolPanel::OnShow() {
    if (!ChallengeMode::Find()) return;
    Refresh();
    SoundManager::Instance().PlayUISound(SoundDefine::challengeMode_3_1);
    EventCenter::Broadcast(UIEvent::CHANLLENGEBAR_ACTIVE, false);
}

void WishingPoolPanel::OnClose() {
    operationSellUI->GetObject().SetActive(false);
    flashParticle->SetActive(false);
    BaseWindow::OnClose();
    if (ChallengeMode* mode = ChallengeMode::Find()) mode->OnPoolClosed();
    EventCenter::Broadcast(UIEvent::CHANLLENGEBAR_ACTIVE, true);
}

// ---- What it shows

void WishingPoolPanel::Refresh() {
    const WishingPoolOffer& pool = ChallengeMode::Current().pool;
    txt_bloodStone->SetText(GameManager::Instance().bloodStone);
    ShowPrice(*btn_refresh, *txt_rPrice, pool.RedrawPrice());
    gifts->SetActive(pool.HasGifts());
    UpdateWishingCard();
    UpdateCardBagGUI();
}

void WishingPoolPanel::UpdateWishingCard() {
    const WishingPoolOffer& pool = ChallengeMode::Current().pool;
    FillRows(*node_wishingCard, pool.Packs(),
             [&](Object& card, const WishingPoolOffer::Pack& pack, int index) {
                 const TrapSheet& row = *DataManager::Instance().GetTrapSheetByType(pack.cards.trapType);
                 card.Get<Image>().SetSprite(pack.isMark ? "interface/kit/row_done" : "interface/kit/row");
                 ShowCards(card.GetChild("TrapCell"), pack.cards.trapType, pack.cards.count);
                 card.Get<Text>("Name").SetText(Tools::GetLanguageText(row, "trapName"));
                 card.GetChild("Mark").SetActive(pack.isMark);
                 card.GetChild("cost").SetActive(!pack.isMark);
                 ShowPrice(card.Get<Button>("cost"), card.Get<Text>("cost/face/content/label"),
                           pool.PriceOf(pack));
                 for (Object* part : {&card, &card.GetChild("cost"), &card.GetChild("TrapCell")})
                     part->Get<Button>().onClick.ListenAnew(*this, [this, index] { BuyBtnClick(index); });
             });
}

/// Shows the card bag. When it holds more kinds than there are places, the last ones aren't seen.
void WishingPoolPanel::UpdateCardBagGUI() {
    const std::vector<TrapType> held = ChallengeMode::Current().TrapsOfBattle();
    txt_bagCount->SetText(std::to_string(held.size()) + "/" + std::to_string(WishingPoolOffer::BagCount()));
    ShowRows(*node_cardBag, WishingPoolOffer::maxBagCount);
    for (std::size_t index = 0; index < WishingPoolOffer::maxBagCount; ++index) {
        Object& place = node_cardBag->Child(index);
        Object& cell = place.GetChild("TrapCell");
        const bool isFilled = index < held.size();
        cell.SetActive(isFilled);
        place.GetChild("node_empty").SetActive(!isFilled);
        place.GetChild("node_lock")
            .SetActive(!isFilled && static_cast<int>(index) >= WishingPoolOffer::BagCount());
        if (!isFilled) continue;
        const TrapType trap = held[index];
        ShowCards(cell, trap, WishingPoolOffer::CardsOf(trap));
        cell.Get<Button>().onClick.ListenAnew(*this,
                                              [this, &place, trap] { operationSellUI->Show(place, trap); });
    }
}

// ---- What the player does

void WishingPoolPanel::OnRedrawClick() {
    if (!ChallengeMode::Current().pool.HasGifts()) return RefreshWishingPool();
    ConfirmView::Warn(Languages::Translate("Endless_LosesGifts"), "Button_Cancel", "Endless_Redraw",
                      [page = Ref(this)] {
                          if (page) page->RefreshWishingPool();
                      });
}

void WishingPoolPanel::RefreshWishingPool() {
    const int stones = GameManager::Instance().bloodStone;
    WishingPoolOffer& pool = ChallengeMode::Current().pool;
    const int price = pool.RedrawPrice();
    if (!pool.RefreshWishingPool())
        return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOTENOUGHBS);
    if (pool.RedrawPrice() > price) GuardNewcomer(btn_refresh->GetObject());  // nobody has seen that price
    ShowRows(*node_wishingCard, 0);  // so that the new packs rise into view
    TurnWater();
    Splash(stones);
    SoundManager::Instance().PlayUISound(SoundDefine::challengeMode_pool);
    Refresh();
}

void WishingPoolPanel::BuyBtnClick(int index) {
    WishingPoolOffer& pool = ChallengeMode::Current().pool;
    const auto place = static_cast<std::size_t>(index);
    const int stones = GameManager::Instance().bloodStone;
    switch (pool.Buy(place)) {
        case WishingPoolOffer::Sale::Gone:
            return;
        case WishingPoolOffer::Sale::BagFull:
            return GUIManager::Instance().ShowTipViewByI2("Common_CardBgFull");
        case WishingPoolOffer::Sale::TooDear:
            return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOTENOUGHBS);
        case WishingPoolOffer::Sale::Done:
            SoundManager::Instance().PlayUISound(SoundDefine::challengeMode_3_1_select);
            Refresh();
            Splash(stones);
            return FlyToBag(node_wishingCard->Child(place), pool.Packs()[place].cards.trapType);
    }
}

void WishingPoolPanel::Splash(int stonesBefore) {
    if (GameManager::Instance().bloodStone < stonesBefore)
        FlyPictures("interface/icons/bloodstone", txt_bloodStone->GetObject(), *flashParticle);
    flashParticle->SetActive(false);
    flashParticle->SetActive(true);
}

void WishingPoolPanel::TurnWater() {
    KillTweensOf(whirl->GetObject());
    StartTween(whirl.Get(), 0.7f,
               [&picture = *whirl](float time) {
                   picture.GetObject().SetLocalRotation(-360.0f * time);
                   picture.color.a = std::min(6.0f * time * (1.0f - time), 0.85f);
               })
        .Ease(Easing::InOutSine)
        .InRealTime();
}

void WishingPoolPanel::FlyToBag(const Object& pack, TrapType trap) {
    const std::vector<TrapType> held = ChallengeMode::Current().TrapsOfBattle();
    const auto place = static_cast<std::size_t>(std::ranges::find(held, trap) - held.begin());
    if (place >= node_cardBag->ChildCount()) return;
    KillTweensOf(*flyingCard);
    flyingCard->SetActive(true);
    flyingCard->SetPosition(pack.Position());
    MoveTo(*flyingCard, node_cardBag->Child(place).Position(), 0.35f)
        .Ease(Easing::InOutQuad)
        .InRealTime()
        .OnDone([card = flyingCard] { card->SetActive(false); });
}
