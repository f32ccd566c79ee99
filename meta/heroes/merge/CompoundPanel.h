#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "data/save/BaseEquipItem.h"
#include "data/tables/EquipmentSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/equipment/EquipCell.h"
#include "meta/heroes/merge/BackpackList.h"
#include "meta/heroes/merge/EquipMerge.h"
#include "ui/lists/UICircularScrollView.h"
#include "ui/pages/BaseWindow.h"

/// The merge window. The player chooses a main item from the list, and then the material for its next step.
class CompoundPanel final : public BaseWindow {
public:
    static void Draw(EquipCell& cell, const Backpack& entry);
    void CompoundAll();

    void OnCreate() override;
    void OnShow() override { SelectArea(0); }

private:
    void SelectArea(int area);
    void OpenArea() { UnfoldAreas(!areaBtns->IsActiveSelf()); }
    void UnfoldAreas(bool isOpen);
    void ClickNode(const EquipItem& item, Vec2 from);
    void CloseNode() { SelectArea(last); }
    void SelectMaterial(const Backpack& entry, Vec2 from);
    void Compounds();

    void AddStones(const std::function<bool(const Backpack&)>& isWanted);
    void Refresh();
    void FillCell(EquipCell& cell, const Backpack& entry);
    void ShowArea();
    void ShowSlots();
    void ShowRequirement(const Compose& step);

    static constexpr float FlightSeconds = 0.2f;

    int last = 0;  // the area that is listed; 0 for all
    BackpackList backpacks;
    EquipItem selectItem;
    std::vector<std::optional<Backpack>> slots;

    Ref<Button> areaBtn, back, merge, compound;
    Ref<UICircularScrollView> list;
    Ref<EquipCell> curNode, showNode;
    Ref<RectTransform> shelf;
    Ref<Image> areaIcon;
    Ref<Object> areatxt, up_down, marNode, areaBtns, nodeTip, gains, tip;
    Ref<Text> tipTxt, equipTipName;

    FIELDS(CompoundPanel, areaBtn, shelf, areaIcon, areatxt, up_down, back, merge, compound, list, curNode,
           showNode, marNode, areaBtns, nodeTip, gains, tip, tipTxt, equipTipName);
};
REGISTER_COMPONENT(CompoundPanel);
