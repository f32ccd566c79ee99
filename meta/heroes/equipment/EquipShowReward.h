#pragma once

#include "data/save/BaseEquipItem.h"
#include "engine/ui/Button.h"
#include "meta/heroes/equipment/EquipCell.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "ui/pages/BaseWindow.h"

/// Shows what a demotion or a merge has given back.
class EquipShowReward final : public BaseWindow {
public:
    /// Shows the refund, unless it is empty. The item flies in from the place `from` in the world.
    static void Open(const EquipRefund& refund, const EquipItem& item = nullptr, Vec2 from = {});
    /// Fills one cell for each part of the refund. Its stones are those of `item`.
    static void Fill(Object& cells, const EquipRefund& refund, const BaseEquipItem* item);

    void OnCreate() override;
    void ShowExample(std::string_view which) override;

private:
    void Show(const EquipRefund& refund, const EquipItem& item);

    Ref<Object> node;
    Ref<EquipCell> equipNode;
    Ref<Button> close;

    FIELDS(EquipShowReward, node, equipNode, close);
};
REGISTER_COMPONENT(EquipShowReward);
