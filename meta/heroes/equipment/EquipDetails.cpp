#include "meta/heroes/equipment/EquipDetails.h"

#include <array>
#include <string>

#include "core/CallBack.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "data/PathDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/EquipmentSheets.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "meta/heroes/equipment/EquipDemotion.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/pages/UIName.h"

void EquipDetails::Open(const EquipItem& item, bool hasActions) {
    GUIManager::Instance().ShowUI<EquipDetails>([item, hasActions](EquipDetails& page) {
        page.equipment = item;
        page.bottom->SetActive(hasActions);
        page.UpdateUI();
    });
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
    bonusIcon->SetSprite(row.basicType == 1 ? "icons/ability/4001" : "icons/ability/4002");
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
    constexpr int wearSound = 112, takeOffSound = 113;
    const bool isWorn = equipment->apparel == ApparelState::Equipped;
    isWorn ? EquipRules::TakeOff(equipment) : EquipRules::Wear(equipment);
    SoundManager::Instance().PlayUISound(isWorn ? takeOffSound : wearSound);
    Hide();
}

void EquipDetails::Upgrade(bool isAll) {
    if (!EquipRules::IsUpgradable(*equipment)) return UpgradeTip();
    constexpr int oneSound = 114, allSound = 116;
    SoundManager::Instance().PlayUISound(isAll ? allSound : oneSound);
    isAll ? PlayerData::Instance().UpgradeAll(*equipment) : PlayerData::Instance().Upgrade(*equipment);
    RedDotSystem::Instance().UpdateRedDotState("Equipment_Upgrade_Root");
    Object& frame = *equipItem->GetObject().Parent();
    frame.SetLocalScale({1.15f, 1.15f});
    ScaleTo(frame, 1.0f, 0.25f).InRealTime();
}

void EquipDetails::UpgradeTip() {
    GUIManager& pages = GUIManager::Instance();
    if (equipment->Level >= PlayerData::GetMaxLevel(*equipment)) return pages.ShowTipViewByI2("Tips_Lv_Max");
    constexpr int goldRoute = 0, blueprintRoute = 3;
    const PlayerData& player = PlayerData::Instance();
    const int gold = CalcUtility::CalculateEquipUpGradeConsume(equipment->Level) - player.GetGoldCount();
    const int blueprints = CalcUtility::CalculateEquipUpGradeConsumeBlueprite(equipment->Level) -
                           player.GetBlueprint(EquipRules::RowOf(*equipment).area);
    pages.ShowAcquisitionRoutePopup(blueprints > 0 ? blueprintRoute : goldRoute,
                                    blueprints > 0 ? blueprints : gold, {UIName::CardUpgradePanel});
    pages.ShowTipViewByI2(blueprints > 0 ? "Tip_NotEnoughBlueprint" : "Tip_NotEnoughGold");
    Hide();
}
