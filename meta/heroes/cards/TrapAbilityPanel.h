#pragma once

#include "data/GameTypes.h"
#include "data/tables/TrapSheets.h"
#include "engine/ui/Toggle.h"
#include "meta/heroes/cards/CardItem.h"
#include "ui/pages/BaseWindow.h"

/// A trap's picture on one leaf and its abilities on the other, for any page that places it.
class TrapAbilityPanel final : public BaseWindow {
public:
    void SetData(const TrapSheet& sheet);
    void UpdateAbility();

    void OnCreate() override;

private:
    void ShowAbilities(bool isShown);

    TrapType curType = TrapType::Dart;

    Ref<Toggle> abilityLeaf;
    Ref<CardItem> node_card_entity_info;
    Ref<Object> node_sv_ability_info, node_card_lvup_page_container;

    FIELDS(TrapAbilityPanel, abilityLeaf, node_card_entity_info, node_sv_ability_info,
           node_card_lvup_page_container);
};
REGISTER_COMPONENT(TrapAbilityPanel);
