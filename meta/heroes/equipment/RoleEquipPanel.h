#pragma once

#include <vector>

#include "data/save/BaseEquipItem.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/equipment/EquipCell.h"
#include "ui/lists/UICircularScrollView.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// The equipment tab: what is worn around the hero, the blueprints and stones, and the backpack.
class RoleEquipPanel final : public BaseWindow, public Uncovered {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { InitEquipItem(); }
    /// "stocked" gives the player something to wear, upgrade and merge. "copies" gives four equal items, and
    /// "hoard" 499 items and as many stones as there can be.
    void ShowExample(std::string_view which) override;

private:
    enum class EquipSortState { Quality, Area, Level };
    static constexpr float FlightSeconds = 0.25f;

    void InitEquipItem();
    void ShowHero();
    void UpdateCurEquip();
    void ShowTotal(Text& label, float& shown, float total);
    void SortBackpack();
    void SetEquip(EquipCell& cell, const EquipItem& item);
    void ShowStock();
    void EquipSort();
    void UpdateArrows();
    void EquipUp(const EquipItem& tagEquip);
    void EquipDowm(const EquipItem& tagEquip);
    void FlyToBackpack(const EquipItem& item);
    EquipCell& SlotOf(int area) const;
    /// Null while the item's cell is out of view.
    Object* FindCellOf(const EquipItem& item) const;

    std::vector<EquipItem> baseEquipItems;  // the items that aren't worn
    EquipSortState equipSortState = EquipSortState::Quality;
    float lastAtk = 0.0f, lastCd = 0.0f;

    Ref<Object> equips, stock;
    Ref<UICircularScrollView> backpack;
    Ref<Button> swapRole, sortBtn, compoundBtn;
    Ref<Text> sortTxt, txt_role_name, atkFrom, atkSFrom;
    Ref<Puppet> roleSpine;

    FIELDS(RoleEquipPanel, equips, stock, backpack, swapRole, sortBtn, compoundBtn, sortTxt, txt_role_name,
           atkFrom, atkSFrom, roleSpine);
};
REGISTER_COMPONENT(RoleEquipPanel);
