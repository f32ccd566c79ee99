#pragma once

#include "data/save/BaseEquipItem.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/heroes/equipment/EquipCell.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// Shows one piece of equipment: what it does, and the buttons that wear it, upgrade it and take its levels
/// back.
class EquipDetails final : public BaseWindow, public Uncovered {
public:
    /// Without actions there are no buttons, and the item need not be owned.
    static void Open(const EquipItem& item, bool hasActions);

    void OnCreate() override;
    void OnUncovered() override { UpdateUI(); }
    /// "actions" shows it with its buttons.
    void ShowExample(std::string_view which) override;

private:
    void Init(const EquipItem& item, bool hasActions);
    void UpdateUI();
    void SetEntries();
    void SetPrices();
    void OnWearClick();
    void Upgrade(bool isAll);
    void UpgradeTip();

    EquipItem equipment;

    Ref<EquipCell> equipItem;
    Ref<Image> titleBG, bluepriteImg, bonusIcon;
    Ref<Text> equipName, titleTxt, detailsTxt, levelValue, atksTxt, coinsTxt, bluepriteTxt, wearTxt;
    Ref<Object> entries, bottom, marText, marTip;
    Ref<Button> close, wearBtn, upgradeBtn, allUpgradeBtn, demotionBtn;
    Ref<RectTransform> sheet;
    Ref<ParticleSystem> upgradeAnim;

    FIELDS(EquipDetails, equipItem, titleBG, bluepriteImg, bonusIcon, equipName, titleTxt, detailsTxt,
           levelValue, atksTxt, coinsTxt, bluepriteTxt, wearTxt, entries, bottom, marText, marTip, close,
           wearBtn, upgradeBtn, allUpgradeBtn, demotionBtn, sheet, upgradeAnim);
};
REGISTER_COMPONENT(EquipDetails);
