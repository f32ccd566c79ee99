#pragma once

#include "data/save/BaseEquipItem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "meta/heroes/equipment/EquipCell.h"
#include "ui/pages/BaseWindow.h"

/// Offers to take back an item's levels or its stars, and first shows what the player gets for them.
class EquipDemotion final : public BaseWindow {
public:
    void InitDemotion(EquipItem item, bool isDemotion);

    void OnCreate() override;
    void ShowExample(std::string_view which) override;

private:
    void Confirm();

    EquipItem equipItem;

    Ref<Button> close, demotionBtn;
    Ref<Toggle> selectDemotionBtn, selectReduceQuaity;
    Ref<Text> actionTxt, tipEQTxt, tipsTxt;
    Ref<EquipCell> equip, demotionEquipItem;
    Ref<Object> centre, returns;

    FIELDS(EquipDemotion, close, demotionBtn, selectDemotionBtn, selectReduceQuaity, actionTxt, tipEQTxt,
           tipsTxt, equip, demotionEquipItem, centre, returns);
};
REGISTER_COMPONENT(EquipDemotion);
