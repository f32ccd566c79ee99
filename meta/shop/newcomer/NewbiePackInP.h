#pragma once

#include "data/rewards/RewardInfoContainer.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "ui/pages/BaseWindow.h"

/// One tier of the newcomer packs: a tab for each pack, and its three days.
class NewbiePackInP final : public BaseWindow {
public:
    static void Open(int tier);
    void Init(int tier) { packs = tier * NewbiePacks::RowsPerTier; }
    void OnCreate() override;
    void OnShow() override;

private:
    int FirstPack() const { return packs - packs % NewbiePacks::RowsPerTier; }
    void SelectPack(int pack);
    void UpdateUI();
    void ShowDay(Object& item, int day);
    void ShowFeatured();
    void GetTodayReward(int day);
    void BuyPack(int pack);

    int packs = 0;  // the selected one
    Ref<Button> closeBtn, buyPack, buyAllPack;
    Ref<Text> txtTitle, buyPackText, buyAllPackText;
    Ref<Object> btnNode, frameRoot;
    Ref<Puppet> spine_role;
    Ref<RewardInfoContainer> showReward;

    FIELDS(NewbiePackInP, closeBtn, buyPack, buyAllPack, txtTitle, buyPackText, buyAllPackText, btnNode,
           frameRoot, spine_role, showReward);
};
REGISTER_COMPONENT(NewbiePackInP);
