#pragma once

#include <vector>

#include "data/save/BaseEquipItem.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "meta/heroes/equipment/EquipCell.h"
#include "meta/heroes/merge/EquipMerge.h"
#include "ui/pages/BaseWindow.h"

/// Shows the result of a merge, and then what the merge gave back.
class EquipCompoundSucceed final : public BaseWindow {
public:
    void Compound(const BaseEquipItem& before, const std::vector<Backpack>& material,
                  const MergeResult& merged);
    void ComoundAllSucceed(const MergeResult& merged);

    void OnCreate() override;
    /// "all" shows a merge of many items.
    void ShowExample(std::string_view which) override;

private:
    void Begin(const MergeResult& merged, bool isAll);
    Routine Waggle();
    void ShowRaised(const BaseEquipItem& item);
    Routine ShowReward();

    MergeResult result;
    Routine presentation;

    Ref<Object> single, allCompound, materials, gainsPanel, gains, content, top;
    Ref<RectTransform> shelf;
    Ref<Image> rays, gradeTag, flash;
    Ref<ParticleSystem> compoundParticle, effetPurple, effetGodden;
    Ref<EquipCell> comEquip;
    Ref<Button> closePanel;

    FIELDS(EquipCompoundSucceed, single, allCompound, materials, gainsPanel, gains, content, comEquip,
           closePanel, top, shelf, rays, gradeTag, flash, compoundParticle, effetPurple, effetGodden);
};
REGISTER_COMPONENT(EquipCompoundSucceed);
