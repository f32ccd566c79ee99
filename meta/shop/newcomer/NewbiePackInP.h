#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/shop/newcomer/NewbiePackInPReward.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// One tier of the newcomer packs, with a tab for each pack and the three days of the selected one.
class NewbiePackInP final : public BaseWindow, public Uncovered {
public:
    static void Open(int tier) { OpenAt(tier * NewbiePacks::RowsPerTier); }
    /// Opens the pack's tier, with the pack selected.
    static void OpenAt(int pack);
    void Init(int tier) { packs = tier * NewbiePacks::RowsPerTier; }
    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { UpdateUI(); }

private:
    int FirstPack() const { return packs - packs % NewbiePacks::RowsPerTier; }
    void SelectPack(int pack);
    void UpdateUI();
    void ShowDay(Object& item, int day);
    void GetTodayReward(int day);
    void BuyPack(int pack);

    int packs = 0;  // the selected pack
    Ref<Button> closeBtn, buyPack, buyAllPack;
    Ref<Text> txtTitle, buyPackText, buyAllPackText;
    Ref<Object> btnNode, frameRoot;
    Ref<NewbiePackInPReward> showReward;

    FIELDS(NewbiePackInP, closeBtn, buyPack, buyAllPack, txtTitle, buyPackText, buyAllPackText, btnNode,
           frameRoot, showReward);
};
REGISTER_COMPONENT(NewbiePackInP);
