#include "menu/unlocks/LevelUpView.h"

#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "engine/ui/Button.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/motion/FadeOut.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Notices.h"

namespace {

void ShowGrowth(Object& line, int held, int more) {
    line.Get<Text>("From").SetText(std::to_string(held) + "%");
    line.Get<Text>("To").SetText(std::to_string(held + more) + "%");
}

}  // namespace

void LevelUpView::Announce() {
    if (Notices::areShown && !GameManager::Instance().isGuide)
        GUIManager::Instance().ShowUI(UIName::LevelUpView);
}

void LevelUpView::OnCreate() {
    BaseWindow::OnCreate();
    panel->Child(0).Get<Button>("Button").onClick.Listen(*this, [] { Take(LevelUp::Choice::Quality); });
    panel->Child(1).Get<Button>("Button").onClick.Listen(*this, [] { Take(LevelUp::Choice::Quantity); });
    panel->Child(2).Get<Button>("Button").onClick.Listen(*this, &LevelUpView::OnBothClick);
}

void LevelUpView::OnShow() {
    if (PlayerData::Instance().data.levelPoint < 1) return Hide();  // chosen while this page was queued
    ShowLevelUp();
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::levelup);
}

void LevelUpView::ShowExample(std::string_view) {
    PlayerData& player = PlayerData::Instance();
    if (player.data.levelPoint < 1) player.AddExp(CalcUtility::GetLevelTotalExp(player.data.level));
    player.data.levelPoint = std::max(player.data.levelPoint, 1);  // the highest level gives none
}

void LevelUpView::ShowLevelUp() {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const LevelUp::Offer offer = LevelUp::GetOffer();
    levelNum->SetText(data.level);
    items->AddDisplayItem(offer.rewards);
    ShowGrowth(panel->Child(0).GetChild("quality"), data.qualityBonus, offer.quality);
    ShowGrowth(panel->Child(1).GetChild("quantity"), data.quantityBonus, offer.quantity);
    ShowGrowth(panel->Child(2).GetChild("quality"), data.qualityBonus, offer.quality);
    ShowGrowth(panel->Child(2).GetChild("quantity"), data.quantityBonus, offer.quantity);
}

void LevelUpView::OnBothClick() {
    SocialManager::Instance().RewardAdCheckTicket(
        [](bool isWatched) {
            if (isWatched) Take(LevelUp::Choice::Both);
        },
        DTLogEvent::RewardADScene::levelup.name);
}

void LevelUpView::Take(LevelUp::Choice choice) {
    if (!LevelUp::Choose(choice)) return;
    GUIManager::Instance().ShowTipViewByI2("Common_RewardSuccess");
    if (auto* page = GUIManager::Instance().FindUI<LevelUpView>())
        page->FlyIntoStar(page->panel->Child(static_cast<std::size_t>(choice)));
    GUIManager::Instance().CloseUI(UIName::LevelUpView);
}

void LevelUpView::FlyIntoStar(const Object& card) {
    constexpr float flightSeconds = 0.35f, bumpSeconds = 0.2f;
    Object& star = *levelNum->GetObject().Parent();
    for (const char* number : {"quality/To", "quantity/To"}) {
        if (const Object* grown = card.FindChild(number))
            FlyOff(*grown, star.Position(), flightSeconds, {2.0f, 2.0f});
    }
    After(star, flightSeconds, [&star] { Bump(star, 1.25f, bumpSeconds); }).InRealTime();
    FadeOut::Hold(GetObject(), flightSeconds + bumpSeconds);
}
