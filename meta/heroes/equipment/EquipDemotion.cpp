#include "meta/heroes/equipment/EquipDemotion.h"

#include "engine/system/Languages.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/equipment/EquipShowReward.h"
#include "meta/heroes/equipment/EquipTexts.h"

void EquipDemotion::OnCreate() {
    BaseWindow::OnCreate();
    close->onClick.Listen(*this, [this] { Hide(); });
    demotionBtn->onClick.Listen(*this, &EquipDemotion::Confirm);
    selectDemotionBtn->onChange.Listen(*this, [this](bool isOn) {
        if (isOn) InitDemotion(equipItem, true);
    });
    selectReduceQuaity->onChange.Listen(*this, [this](bool isOn) {
        if (isOn) InitDemotion(equipItem, false);
    });
}

void EquipDemotion::ShowExample(std::string_view) {
    InitDemotion(EquipTexts::ExampleItem(), true);
}

void EquipDemotion::InitDemotion(EquipItem item, bool isDemotion) {
    equipItem = std::move(item);
    selectDemotionBtn->SetOnQuietly(isDemotion);
    selectReduceQuaity->SetOnQuietly(!isDemotion);
    actionTxt->SetTerm(isDemotion ? "Equipment_Demotion" : "Equipment_ReduceQuality");
    tipEQTxt->SetTerm(isDemotion ? "Equipment_Demotion_Tip" : "Equipment_ReduceQuality_Tip");
    const bool isPossible = isDemotion ? equipItem->Level >= 2 : EquipRules::HasStars(*equipItem);
    demotionBtn->SetInteractable(isPossible);
    centre->SetActive(isPossible);
    tipsTxt->SetText(
        isPossible ? ""
                   : Languages::Translate(isDemotion ? "Tip_Demotion_MinLevel" : "Tip_Demotion_MinQuality"));

    BaseEquipItem after = *equipItem;
    EquipRefund refund;
    refund.AddLevelsOf(after);
    after.Level = 1;
    if (!isDemotion) {
        refund.materials = EquipRules::GetMarNum(after);
        after.Star = 0;
    }
    equip->InitEquips(*equipItem);
    demotionEquipItem->InitEquips(after);
    EquipShowReward::Fill(*returns, refund, &after);
}

void EquipDemotion::Confirm() {
    const EquipRefund refund =
        selectDemotionBtn->IsOn() ? EquipRules::Demote(*equipItem) : EquipRules::ReduceQuality(*equipItem);
    EquipShowReward::Open(refund, equipItem, demotionEquipItem->GetObject().Position());
    Hide();
}
