#include "meta/heroes/equipment/EquipDetails.h"

#include <array>
#include <string>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "data/I2KeysDefine.h"
#include "data/PathDefine.h"
#include "data/UIName.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/EquipmentSheets.h"
#include "engine/base/CallBack.h"
#include "engine/system/Languages.h"
#include "meta/heroes/equipment/EquipDemotion.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void EquipDetails::Open(const EquipItem& item, bool hasActions) {
    GUIManager::Instance().ShowUI<EquipDetails>(
        [item, hasActions](EquipDetails& page) { page.Init(item, hasActions); });
}

void EquipDetails::Init(const EquipItem& item, bool hasActions) {
    constexpr float fullHeight = 1480.0f, heightOfActions = 340.0f;
    equipment = item;
    bottom->SetActive(hasActions);
    sheet->SetHeight(hasActions ? fullHeight : fullHeight - heightOfActions);
    UpdateUI();
}

void EquipDetails::ShowExample(std::string_view which) {
    Init(EquipTexts::ExampleItem(), which == "actions");
}

void EquipDetails::OnCreate() {
    BaseWindow::OnCreate();
    close->onClick.Listen(*this, [this] { Hide(); });
    wearBtn->onClick.Listen(*this, &EquipDetails::OnWearClick);
    upgradeBtn->onClick.Listen(*this, &EquipDetails::Upgrade, false);
    allUpgradeBtn->onClick.Listen(*this, &EquipDetails::Upgrade, true);
    demotionBtn->onClick.Listen(*this, [this] {
        GUIManager::Instance().ShowUI<EquipDemotion>(
            [item = equipment](EquipDemotion& page) { page.InitDemotion(item, item->Level > 1); });
    });
    PlayerData::Instance().equipRefreshUI += CallBack<>(this, &EquipDetails::UpdateUI);
    EventCenter::AddListener(UIEvent::EQUIP_STATE, this, &EquipDetails::UpdateUI);
}

void EquipDetails::UpdateUI() {
    if (!equipment) return;
    const BaseEquipItem& item = *equipment;
    const Equipment& row = EquipRules::RowOf(item);
    equipItem->InitEquips(item);
    equipName->SetText(Tools::GetLanguageText(row, "name"));
    detailsTxt->SetText(Tools::GetLanguageText(row, "desc"));
    titleBG->SetSprite(PathDefine::GetGradePicture("tag", static_cast<int>(item.Quality)));
    titleTxt->SetText(EquipTexts::GradeName(item.Quality) +
                      (item.Star > 0
                           ? " " + std::to_string(item.Star) + Languages::Translate("Common_Equipment_Star")
                           : ""));
    levelValue->SetText(std::to_string(item.Level) + "/" + std::to_string(PlayerData::GetMaxLevel(item)));
    bonusIcon->SetSprite(EquipTexts::BonusPicture(item));
    atksTxt->SetText(EquipTexts::BonusName(item) + " + " + EquipTexts::Percent(EquipRules::BonusOf(item)));
    wearTxt->SetTerm(item.apparel == ApparelState::Equipped ? "Gear_TakeOff" : "Gear_Wear");
    demotionBtn->GetObject().SetActive(item.Level >= 2 || EquipRules::HasStars(item));
    SetEntries();
    SetPrices();
}

void EquipDetails::SetEntries() {
    FillRows(*entries, std::array{0, 1, 2}, [this](Object& line, int entry) {
        const bool isOpen = PlayerData::IsUnlockEquipEntry(*equipment, entry);
        const int quality = static_cast<int>(QualityState::Blue) + entry;
        line.Get<Image>("tag").SetSprite(PathDefine::GetGradePicture("tag", isOpen ? quality : 0));
        line.Get<Text>("tag/grade").SetText(EquipTexts::GradeName(static_cast<QualityState>(quality)));
        line.GetChild("lock").SetActive(!isOpen);
        Text& text = line.Get<Text>("txt");
        text.SetText(EquipTexts::Entry(*equipment, entry));
        text.color.a = isOpen ? 1.0f : 0.5f;
    });
}

void EquipDetails::SetPrices() {
    const bool isMaxLevel = equipment->Level >= PlayerData::GetMaxLevel(*equipment);
    marText->SetActive(!isMaxLevel);
    marTip->SetActive(isMaxLevel);
    for (const Ref<Button>& button : {upgradeBtn, allUpgradeBtn})
        button->LookDisabled(!EquipRules::IsUpgradable(*equipment));
    if (isMaxLevel) return;
    const auto line = [](int held, int price) {
        return Tools::GetShowColor(held, price, Tools::FormatNum(held)) + "/" + Tools::FormatNum(price);
    };
    const int area = EquipRules::RowOf(*equipment).area;
    coinsTxt->SetText(line(PlayerData::Instance().GetGoldCount(),
                           CalcUtility::CalculateEquipUpGradeConsume(equipment->Level)));
    bluepriteTxt->SetText(line(PlayerData::Instance().GetBlueprint(area),
                               CalcUtility::CalculateEquipUpGradeConsumeBlueprite(equipment->Level)));
    bluepriteImg->SetSprite(EquipTexts::AreaPicture("blueprint", area));
}

void EquipDetails::OnWearClick() {
    const bool isWorn = equipment->apparel == ApparelState::Equipped;
    EventCenter::Broadcast(isWorn ? UIEvent::EQUIP_DOWN : UIEvent::EQUIP_UP, equipment);
    Hide();
}

void EquipDetails::Upgrade(bool isAll) {
    if (!EquipRules::IsUpgradable(*equipment)) return UpgradeTip();
    SoundManager::Instance().PlayUISound(isAll ? SoundDefine::Equipment_UpgradeAll
                                               : SoundDefine::Equipment_Upgrade);
    PlayerData& player = PlayerData::Instance();
    Settle({.mark = [&] { isAll ? player.UpgradeAll(*equipment) : player.Upgrade(*equipment); }});
    RedDotSystem::Instance().UpdateRedDotState("Equipment_Upgrade_Root");
    Bump(*equipItem->GetObject().Parent(), 1.15f, 0.25f);
    for (const Ref<Text>& raised : {levelValue, atksTxt})
        Bump(raised->GetObject(), 1.25f, 0.3f);
    upgradeAnim->Play();
}

void EquipDetails::UpgradeTip() {
    GUIManager& pages = GUIManager::Instance();
    if (equipment->Level >= PlayerData::GetMaxLevel(*equipment))
        return pages.ShowTipViewByI2(I2KeysDefine::TIPS_LV_MAX);
    const PlayerData& player = PlayerData::Instance();
    const int gold = CalcUtility::CalculateEquipUpGradeConsume(equipment->Level) - player.GetGoldCount();
    const int blueprints = CalcUtility::CalculateEquipUpGradeConsumeBlueprite(equipment->Level) -
                           player.GetBlueprint(EquipRules::RowOf(*equipment).area);
    pages.ShowAcquisitionRoutePopup(blueprints > 0 ? AcquisitionType::Blueprint : AcquisitionType::Gold,
                                    blueprints > 0 ? blueprints : gold, {UIName::CardUpgradePanel});
    pages.ShowTipViewByI2(blueprints > 0 ? I2KeysDefine::TIPS_NOTENOUGHBLUEPRINT
                                         : I2KeysDefine::TIPS_NOTENOUGHGOLD);
    Hide();
}
