#include "meta/heroes/cards/TrapAbilityPanel.h"

#include "data/CardAbilityDisplayContainer.h"
#include "data/tables/DataManager.h"
#include "ui/cards/CardUpGradeAbilityPage.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"

void TrapAbilityPanel::OnCreate() {
    BaseWindow::OnCreate();
    abilityLeaf->onChange.Listen(*this, &TrapAbilityPanel::ShowAbilities);
    ShowAbilities(abilityLeaf->IsOn());
    UpdateAbility();
}

void TrapAbilityPanel::SetData(const TrapSheet& sheet) {
    curType = DataManager::Instance().GetTrapTypeById(sheet.id);
    UpdateAbility();
}

void TrapAbilityPanel::UpdateAbility() {
    NodePath::LinkNode(*this);
    node_card_entity_info->Show(curType, false);
    FillRows<CardUpGradeAbilityPage>(
        *node_card_lvup_page_container,
        CardAbilityDisplayContainer::Game().Containers.at(static_cast<std::size_t>(curType)).abilityItems,
        [this](CardUpGradeAbilityPage& line, const AbilityItem& item) { line.UpdateInfo(item, curType); });
}

void TrapAbilityPanel::ShowAbilities(bool isShown) {
    node_sv_ability_info->SetActive(isShown);
    node_card_entity_info->GetObject().SetActive(!isShown);
}
