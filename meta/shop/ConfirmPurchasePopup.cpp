#include "meta/shop/ConfirmPurchasePopup.h"

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "menu/MenuView.h"
#include "ui/motion/FadeOut.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr std::string_view GemPicture = "interface/icons/gem", CoinPicture = "interface/icons/coin";

}  // namespace

void ConfirmPurchasePopup::OnCreate() {
    BaseWindow::OnCreate();
    btn_close->onClick.Listen(*this, &ConfirmPurchasePopup::ClosePage);
    btn_com->onClick.Listen(*this, &ConfirmPurchasePopup::ConfirmBtnCallBack);
}

void ConfirmPurchasePopup::ShowExample(std::string_view which) {
    if (which == "card") return Init({ShowRewardType::Card, 5009, 2}, 2, 120, 1, {});
    Init({ShowRewardType::Gold, 0, 6000}, 6000, 60, 1, {});
}

void ConfirmPurchasePopup::Init(const ShowRewardData& reward, int itemCount, int costValue, int costType,
                                std::function<void()> confirm) {
    conDelegaet = std::move(confirm);
    costIcon->GetObject().SetActive(costType == 1 || costType == 2);
    costIcon->SetSprite(costType == 1 ? GemPicture : CoinPicture);
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const std::int64_t held = costType == 1 ? data.gem : costType == 2 ? data.gold : costValue;
    btn_com->LookDisabled(held < costValue);
    txt_cost->SetText(Tools::GetShowColor(held, costValue, std::to_string(costValue)));

    const bool isCard =
        reward.rewardType == ShowRewardType::Card || reward.rewardType == ShowRewardType::CardChip;
    const TrapSheet* trap = isCard ? DataManager::Instance().GetData<TrapSheet>(reward.rdKey) : nullptr;
    node_card->SetActive(trap);
    node_gold->SetActive(!trap);
    bg->SetHeight(trap ? 930.0f : 730.0f);
    question->SetTerm(trap ? "Confirm_BuyCards" : "Confirm_BuyThis");
    if (trap) return ShowCard(*trap, itemCount);
    rewardInfoContainer->AddDisplayItem(std::vector{reward}, "x", true);
    txt_gold->SetText("x" + std::to_string(itemCount));
}

void ConfirmPurchasePopup::ShowCard(const TrapSheet& trap, int itemCount) {
    txt_card_name->SetText(Tools::GetLanguageText(trap, "trapName"));
    txt_card_grade->SetTerm(std::string(TrapCell::GradeTerm(trap.cardQuality)));
    gradeTag->SetSprite(PathDefine::GetGradePicture("tag", trap.cardQuality));
    trapCell->SetTrap(trap, trap.cardQuality);
    trapCell->SetShowState(TrapCell::ShowState::Shop);
    trapCell->SetRewardCount("x" + std::to_string(itemCount));
}

void ConfirmPurchasePopup::ConfirmBtnCallBack() {
    if (!GetObject().IsActiveSelf()) return;  // a second finger has already confirmed
    FlyPriceIntoButton();
    if (const std::function<void()> confirm = conDelegaet) confirm();
    ClosePage();
}

void ConfirmPurchasePopup::FlyPriceIntoButton() const {
    const MenuView* home = MenuView::Find();
    if (!home || !costIcon->IsActive()) return;
    const bool isGems = costIcon->sprite == FindSprite(GemPicture);
    FlyPictures(isGems ? GemPicture : CoinPicture,
                *home->GetObject().FindBelow(isGems ? "gemBtn" : "goldBtn"), btn_com->GetObject());
    FadeOut::Hold(GetObject(), 0.25f);
}

void ConfirmPurchasePopup::ClosePage() {
    GUIManager::Instance().CloseUI(UIName::ConfirmPurchasePopup);
}
