#include "meta/heroes/equipment/EquipTexts.h"

#include <algorithm>
#include <cstdio>
#include <memory>

#include "core/Tools.h"
#include "data/GameGradeConfig.h"
#include "data/PathDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/EquipmentSheets.h"
#include "engine/system/Languages.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/merge/EquipMerge.h"

std::string EquipTexts::Percent(float share) {
    char text[24];
    std::snprintf(text, sizeof text, "%.1f%%", static_cast<double>(share * 100.0f));
    return text;
}

std::string EquipTexts::AreaName(int area) {
    constexpr const char* names[] = {"All", "Helmet", "Ring", "Necklace", "Belt", "Glove", "Shoe"};
    return Languages::Translate(std::string("Common_EquipmentArea_") + names[std::clamp(area, 0, 6)]);
}

std::string EquipTexts::GradeName(QualityState quality) {
    return Languages::Translate(GameGradeConfig::GetGrade(static_cast<int>(quality)).gradeI2Term);
}

std::string EquipTexts::AreaPicture(std::string_view kind, int area) {
    constexpr const char* names[] = {"/1_head", "/2_ring", "/3_necklace", "/4_belt", "/5_glove", "/6_shoe"};
    return "treasure/" + std::string(kind) + names[std::clamp(area, 1, 6) - 1];
}

std::string EquipTexts::BonusName(const BaseEquipItem& item) {
    return Languages::Translate(EquipRules::RowOf(item).basicType == 1 ? "Common_Equipment_Atk"
                                                                       : "Common_Equipment_CD");
}

std::string_view EquipTexts::BonusPicture(const BaseEquipItem& item) {
    return EquipRules::RowOf(item).basicType == 1 ? "icons/ability/4001" : "icons/ability/4002";
}

std::string EquipTexts::Entry(const BaseEquipItem& item, int entry) {
    const Equipment& row = EquipRules::RowOf(item);
    if (row.arg3desc.empty()) return "";
    const std::string text = Tools::GetLanguageText(row, "arg" + std::to_string(entry + 1) + "desc");
    if (entry > 0) return text;
    const std::string gain = " +" + Percent(row.arg1);
    return text +
           (PlayerData::IsUnlockEquipEntry(item, entry) ? "<color=#2E7D3A>" + gain + "</color>" : gain);
}

EquipItem EquipTexts::ExampleItem() {
    return std::make_shared<BaseEquipItem>(
        BaseEquipItem{ApparelState::NotEquipped, 12, QualityState::Purple, 2, 48, false});
}

void EquipTexts::ShowGains(const Object& gains, const BaseEquipItem& before) {
    const BaseEquipItem after = EquipMerge::Raised(before);
    gains.Get<Text>("level/from").SetText(PlayerData::GetMaxLevel(before));
    gains.Get<Text>("level/to").SetText(PlayerData::GetMaxLevel(after));
    gains.Get<Image>("atk/icon").SetSprite(BonusPicture(before));
    gains.Get<Text>("atk/label").SetText(BonusName(before));
    gains.Get<Text>("atk/from").SetText(Percent(EquipRules::BonusOf(before)));
    gains.Get<Text>("atk/to").SetText(Percent(EquipRules::BonusOf(after)));
    for (const char* const node : {"atk/arrow", "atk/to"})  // a star raises the cap only
        gains.GetChild(node).SetActive(EquipRules::BonusOf(after) > EquipRules::BonusOf(before));
    const int entry = PlayerData::UnlockEntry(after);
    gains.GetChild("entryTip").SetActive(entry > PlayerData::UnlockEntry(before));
    if (entry < 0) return;
    gains.Get<Image>("entryTip/entryImg")
        .SetSprite(PathDefine::GetGradePicture("tag", static_cast<int>(after.Quality)));
    gains.Get<Text>("entryTip/entryTxt").SetText(Entry(after, entry));
}
