#include "meta/heroes/equipment/RoleEquipPanel.h"

#include <algorithm>
#include <array>
#include <string>

#include "core/CallBack.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "meta/heroes/equipment/EquipDetails.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/pages/UIName.h"

void RoleEquipPanel::OnCreate() {
    BaseWindow::OnCreate();
    swapRole->onClick.Listen(*this, [] { EventCenter::Broadcast(UIEvent::SHOW_ROLE_ViEW, true); });
    sortBtn->onClick.Listen(*this, &RoleEquipPanel::EquipSort);
    compoundBtn->onClick.Listen(*this, [] { GUIManager::Instance().ShowUI(UIName::CompoundPanel); });
    backpack->fill = [this](Object& cell, int index) {
        SetEquip(cell.Get<EquipCell>(), baseEquipItems.at(static_cast<std::size_t>(index)));
    };
    PlayerData::Instance().equipRefreshUI += CallBack<>(this, &RoleEquipPanel::InitEquipItem);
    EventCenter::AddListener(UIEvent::GOLD_CHANGE, this, &RoleEquipPanel::UpdateCurEquip);
    EventCenter::AddListener(UIEvent::ChangeLanguage, this, &RoleEquipPanel::ShowHero);
}

void RoleEquipPanel::OnShow() {
    PlayerData::Instance().DetectBindingRoleUnlock();
    ShowHero();
    InitEquipItem();
}

void RoleEquipPanel::ShowExample(std::string_view which) {
    if (which != "stocked") return;
    PlayerData& player = PlayerData::Instance();
    for (int index = 0; index < 24; ++index)
        player.SetEquip(PlayerData::GetEquipmentID(index / 3), static_cast<QualityState>(index / 3 % 4),
                        DTLogEvent::common_source::none);
    for (int area = 1; area <= EquipRules::AreaCount; ++area)
        player.SetBlueprint(area, 50, DTLogEvent::common_source::none);
    InitEquipItem();
}

void RoleEquipPanel::ShowHero() {
    const PlayerData& player = PlayerData::Instance();
    const int row = DataManager::Instance().GetRoleSheetIdBytype(player.GetCurRoleType());
    txt_role_name->SetText(Tools::GetLanguageText(NeededRow<GameRole>(row), "name") + " lv." +
                           std::to_string(player.GetRoleLv(player.GetCurRoleType())));
    Tools::UpdateRoleSpine(row, *roleSpine);
}

void RoleEquipPanel::InitEquipItem() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    save.RebuildEquip();
    baseEquipItems = save.equipAll;
    std::erase_if(baseEquipItems,
                  [](const EquipItem& item) { return item->apparel == ApparelState::Equipped; });
    SortBackpack();
    backpack->Show(static_cast<int>(baseEquipItems.size()));
    UpdateCurEquip();
    ShowStock();
}

void RoleEquipPanel::UpdateCurEquip() {
    float attack = 0.0f, reload = 0.0f;
    for (int area = 1; area <= EquipRules::AreaCount; ++area) {
        EquipCell& slot = equips->Child(static_cast<std::size_t>(area - 1)).Get<EquipCell>();
        const EquipItem item = EquipRules::FindWorn(area);
        if (!item) {
            slot.ShowEmpty(area);
            continue;
        }
        SetEquip(slot, item);
        slot.ShowArrow(EquipRules::IsUpgradable(*item));
        if (EquipRules::RowOf(*item).basicType == 1) attack += EquipRules::BonusOf(*item);
        if (EquipRules::RowOf(*item).basicType == 2) reload += EquipRules::BonusOf(*item);
    }
    ShowTotal(*atkFrom, lastAtk, attack);
    ShowTotal(*atkSFrom, lastCd, reload);
}

void RoleEquipPanel::ShowTotal(Text& label, float& shown, float total) {
    KillTweensOf(label.GetObject());
    ValueTo<float>(&label, shown, total, 0.5f, [&label, &shown](float value) {
        shown = value;
        label.SetText("+" + EquipTexts::Percent(value));
    }).InRealTime();
}

void RoleEquipPanel::SortBackpack() {
    std::ranges::stable_sort(baseEquipItems, {}, [this](const EquipItem& item) {
        const int grade = -EquipRules::GradeScore(*item), level = -item->Level,
                  area = EquipRules::RowOf(*item).area;
        if (equipSortState == EquipSortState::Area) return std::array{area, grade, level, item->Id};
        if (equipSortState == EquipSortState::Level) return std::array{level, grade, area, item->Id};
        return std::array{grade, level, area, item->Id};
    });
    constexpr const char* terms[] = {"Common_Quality", "Common_Area", "Common_Level"};
    sortTxt->SetTerm(terms[static_cast<int>(equipSortState)]);
}

void RoleEquipPanel::EquipSort() {
    equipSortState = static_cast<EquipSortState>((static_cast<int>(equipSortState) + 1) % 3);
    InitEquipItem();
}

void RoleEquipPanel::SetEquip(EquipCell& cell, const EquipItem& item) {
    const EquipItem worn = EquipRules::FindWorn(EquipRules::RowOf(*item).area);
    cell.InitEquips(*item);
    cell.ShowDot(!worn || EquipRules::GradeScore(*worn) < EquipRules::GradeScore(*item));
    cell.OnTap([item] { EquipDetails::Open(item, true); });
}

void RoleEquipPanel::ShowStock() {
    const PlayerData& player = PlayerData::Instance();
    std::vector<int> keys;  // below 10: the blueprints of that area; else stones, by their key + 10
    for (int area = 1; area <= EquipRules::AreaCount; ++area) {
        if (player.GetBlueprint(area) > 0) keys.push_back(area);
    }
    for (const auto& [key, count] : player.data.compoundMar)
        keys.push_back(key + 10);
    descPopup->GetObject().SetActive(false);
    FillRows(*stock, keys, [&](Object& place, int key) {
        const int area = key % 10, quality = key / 10 - 1;
        EquipCell& cell = place.Child(0).Get<EquipCell>();
        quality < 0 ? cell.ShowBlueprints(area, player.GetBlueprint(area))
                    : cell.ShowStones(quality, area, player.GetCompoundMar(quality, area));
        cell.OnTap([this, &place, area, quality] {
            TextParameters names;
            names["Area"] = EquipTexts::AreaName(area);
            names["Quality"] = EquipTexts::GradeName(static_cast<QualityState>(quality));
            const std::string name =
                Languages::Translate(quality < 0 ? "Gear_Blueprint" : "Gear_Stone", names);
            Object& bubble = descPopup->GetObject();
            if (bubble.IsActiveSelf() && bubble.Get<Text>("title").GetText() == name)
                return bubble.SetActive(false);
            descPopup->ShowInOver(
                *place.Rect(), name,
                Languages::Translate(quality < 0 ? "Gear_BlueprintInfo" : "Gear_StoneInfo", names));
        });
    });
}
