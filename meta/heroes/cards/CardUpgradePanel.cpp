/*
 * Runs the card window as a frame around two parts, one for the level and one for the grade, and
 * keeps the title and red dots above them current. `OnShow` copies the trap from the shared
 * `CardItem::s_CurTrapType`, so callers set that first. `ShowPart` then activates one part, hides
 * the other and has the active one redraw itself for that trap.
 */
#include "meta/heroes/cards/CardUpgradePanel.h"

#include <string>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/UIName.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "meta/heroes/cards/CardItem.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/cards/TrapCell.h"
#include "ui/pages/GUIManager.h"

void CardUpgradePanel::Preview(TrapType trap) {
    CardItem::s_CurTrapType = trap;
    GUIManager::Instance().ShowUI<CardUpgradePanel>(
        [](CardUpgradePanel& page) { page.SetBtnUpgradeActive(false); });
}

void CardUpgradePanel::OnCreate() {
    BaseWindow::OnCreate();
    btn_close->onClick.Listen(*this, &CardUpgradePanel::OnCloseBtnClick);
    btn_part_lv->onChange.Listen(*this, [this](bool isOn) {
        // The toggle being switched off is ignored, so a change of tab draws just the part that
        // was chosen.
        if (isOn) ShowPart(false);
    });
    btn_part_grade->onChange.Listen(*this, [this](bool isOn) {
        if (isOn) ShowPart(true);
    });
    EventCenter::AddListener(UIEvent::UPDATE_CARD_PANEL_LIST, this, &CardUpgradePanel::UpdateTitleAndRedDot);
}

void CardUpgradePanel::ShowExample(std::string_view which) {
    CardItem::s_CurTrapType = FindEnum<TrapType>(which).value_or(TrapType::Dart);
}

void CardUpgradePanel::OnShow() {
    curTrapType = CardItem::s_CurTrapType;
    btn_part_lv->SetOnQuietly(true);
    btn_part_grade->SetOnQuietly(false);
    ShowPart(false);
}

void CardUpgradePanel::OnUncovered() {
    // Whichever part is active gets new prices, since the player's stock may have changed under
    // the covering page. The hidden part can wait, because `ShowPart` redraws it in full when its
    // tab is chosen.
    cardUpgrade_gradePart->IsActive() ? cardUpgrade_gradePart->UpdateConsume()
                                      : cardUpgrade_LevelPart->UpdateConsume();
    UpdateTitleAndRedDot();
}

void CardUpgradePanel::OnClose() {
    // Undoes what `Preview` set. Without this, a card opened normally after a preview would still
    // lack its upgrades.
    offersUpgrades = true;
    BaseWindow::OnClose();
}

void CardUpgradePanel::ShowPart(bool isGrade) {
    cardUpgrade_LevelPart->GetObject().SetActive(!isGrade);
    cardUpgrade_gradePart->GetObject().SetActive(isGrade);
    isGrade ? cardUpgrade_gradePart->UpdateGUI(curTrapType) : cardUpgrade_LevelPart->UpdateGUI(curTrapType);
    UpdateTitleAndRedDot();
    if (isGrade) GameManager::Instance().MatchGuide();
}

// Reads the grade anew on each call, because it also answers `UPDATE_CARD_PANEL_LIST`, which can
// arrive while the window stays on the same trap.
void CardUpgradePanel::UpdateTitleAndRedDot() {
    const int grade = PlayerData::Instance().GetCardQuality(curTrapType);
    txt_card_name->SetText(Tools::GetLanguageText(
        NeededRow<TrapSheet>(DataManager::Instance().GetTrapIdByType(curTrapType)), "trapName"));
    txt_card_grade_name->SetTerm(std::string(TrapCell::GradeTerm(grade)));
    img_card_grade->SetSprite(PathDefine::GetGradePicture("tag", grade));
    bool canLvUp = false, canGradeUp = false;
    CalcUtility::GetCardRedDotInfo(curTrapType, canLvUp, canGradeUp);
    node_lvUp_redDot->SetActive(canLvUp);
    node_gradeUp_redDot->SetActive(canGradeUp);
    RedDotSystem::Instance().UpdateRedDotState("Card_Trap_Root");
}

void CardUpgradePanel::OnCloseBtnClick() {
    GUIManager::Instance().CloseUI(UIName::CardUpgradePanel);
    GameManager::Instance().MatchGuide();
}
