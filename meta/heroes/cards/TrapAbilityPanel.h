#pragma once

#include "data/GameTypes.h"
#include "data/tables/TrapSheets.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/cards/TrapCell.h"
#include "ui/cards/VideoPlayPanel.h"
#include "ui/pages/BaseWindow.h"

/// Shows a trap's picture on one tab and its abilities on the other, on any page that includes this panel. A
/// drag also changes the tab.
class TrapAbilityPanel final : public BaseWindow, public DragHandler {
public:
    void SetData(const TrapSheet& sheet);
    void UpdateAbility();
    void ShowPicture() { pictureLeaf->SetOn(true); }
    /// While it is locked, it keeps its tab and shows no buttons to change it.
    void SetLocked(bool isLocked);
    TrapCell& Card() const { return *trapCell; }

    void OnCreate() override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent&) override {}

private:
    void ShowAbilities(bool isShown);

    TrapType curType = TrapType::Dart;
    bool isLock = false;

    Ref<Toggle> pictureLeaf, abilityLeaf;
    Ref<TrapCell> trapCell;
    Ref<VideoPlayPanel> videoPlayPanel;
    Ref<Text> txt_card_desc;
    Ref<Object> leaves, node_card_entity_info, node_sv_ability_info, node_card_lvup_page_container;

    FIELDS(TrapAbilityPanel, pictureLeaf, abilityLeaf, trapCell, videoPlayPanel, txt_card_desc, leaves,
           node_card_entity_info, node_sv_ability_info, node_card_lvup_page_container);
};
REGISTER_COMPONENT(TrapAbilityPanel);
