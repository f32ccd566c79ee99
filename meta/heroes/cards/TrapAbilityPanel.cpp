/*
 * Fills a panel for one trap type from its table row, the player's card quality and the ability
 * list. SetData stores the type and refills the panel, while a pair of toggles decides which of
 * the two views is active.
 */
#include "meta/heroes/cards/TrapAbilityPanel.h"

#include "core/Tools.h"
#include "data/CardAbilityDisplayContainer.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "ui/cards/CardUpGradeAbilityPage.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"

void TrapAbilityPanel::OnCreate() {
    BaseWindow::OnCreate();
    abilityLeaf->onChange.Listen(*this, &TrapAbilityPanel::ShowAbilities);
    // Sets the view from the toggle's present state, so that the two agree before the first
    // change.
    ShowAbilities(abilityLeaf->IsOn());
    UpdateAbility();
}

void TrapAbilityPanel::SetData(const TrapSheet& sheet) {
    curType = DataManager::Instance().GetTrapTypeById(sheet.id);
    UpdateAbility();
}

void TrapAbilityPanel::UpdateAbility() {
    NodePath::LinkNode(*this);
    // The row is looked up from the stored type, so this also works before SetData, with the
    // default trap.
    const auto& row = NeededRow<TrapSheet>(DataManager::Instance().GetTrapIdByType(curType));
    trapCell->SetTrap(row, PlayerData::Instance().GetCardQuality(curType));
    trapCell->SetShowState(TrapCell::ShowState::OnlyTrap);
    trapCell->ShowName();
    txt_card_desc->SetText(Tools::GetLanguageText(row, "trapDescription"));
    videoPlayPanel->PlayVideo(row.path);
    FillRows<CardUpGradeAbilityPage>(
        *node_card_lvup_page_container,
        CardAbilityDisplayContainer::Game().Containers.at(static_cast<std::size_t>(curType)).abilityItems,
        [this](CardUpGradeAbilityPage& line, const AbilityItem& item) { line.UpdateInfo(item, curType); });
}

void TrapAbilityPanel::SetLocked(bool isLocked) {
    isLock = isLocked;
    leaves->SetActive(!isLock);
}

void TrapAbilityPanel::OnBeginDrag(const PointerEvent&) {
    // Turns on whichever toggle isn't on; the direction of the drag plays no part.
    if (!isLock) (abilityLeaf->IsOn() ? pictureLeaf : abilityLeaf)->SetOn(true);
}

void TrapAbilityPanel::ShowAbilities(bool isShown) {
    node_sv_ability_info->SetActive(isShown);
    node_card_entity_info->SetActive(!isShown);
}
