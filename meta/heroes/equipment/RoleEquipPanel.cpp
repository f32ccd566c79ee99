#include "meta/heroes/equipment/RoleEquipPanel.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <string>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "data/UIName.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/CallBack.h"
#include "engine/time/Tween.h"
#include "meta/heroes/equipment/EquipDetails.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "ui/UIEvent.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void RoleEquipPanel::OnCreate() {
    BaseWindow::OnCreate();
    swapRole->onClick.Listen(*this, [] {
        EventCenter::Broadcast(UIEvent::SHOW_ROLE_ViEW, true);
        EventCenter::Broadcast(UIEvent::SHOW_CLOSE_MENU_BOTTOM, false);
    });
    sortBtn->onClick.Listen(*this, &RoleEquipPanel::EquipSort);
    compoundBtn->onClick.Listen(*this, [] { GUIManager::Instance().ShowUI(UIName::CompoundPanel); });
    backpack->Init([this](Object& cell, int number) {
        SetEquip(cell.Get<EquipCell>(), baseEquipItems.at(static_cast<std::size_t>(number - 1)));
    });
    PlayerData::Instance().equipRefreshUI += CallBack<>(this, &RoleEquipPanel::InitEquipItem);
    EventCenter::AddListener(UIEvent::EQUIP_UP, this, &RoleEquipPanel::EquipUp);
    EventCenter::AddListener(UIEvent::EQUIP_DOWN, this, &RoleEquipPanel::EquipDowm);
    EventCenter::AddListener(UIEvent::GOLD_CHANGE, this, &RoleEquipPanel::UpdateArrows);
    EventCenter::AddListener(UIEvent::ChangeLanguage, this, &RoleEquipPanel::ShowHero);
}

void RoleEquipPanel::OnShow() {
    PlayerData::Instance().DetectBindingRoleUnlock();
    ShowHero();
    PlayerData::Instance().equipRefreshUI();
}

void RoleEquipPanel::ShowExample(std::string_view which) {
    if (which.empty()) return;
    PlayerData& player = PlayerData::Instance();
    const auto give = [&player](int index, int quality, int level) {
        player.SetEquip(PlayerData::GetEquipmentID(index), static_cast<QualityState>(quality),
                        DTLogEvent::common_source::none);
        player.data.equipAll.back()->Level = level;
    };
    if (which == "copies") {
        for (const int level : {2, 5, 1, 3})
            give(0, 0, level);
    } else {
        for (int index = 0; index < (which == "hoard" ? 499 : 24); ++index)
            give(index / 3 % 27, index / 3 % 4, 1);
        player.SetCompoundMar(3, 4, which == "hoard" ? 99'999'999 : 2);
    }
    for (int area = 1; area <= EquipRules::AreaCount; ++area)
        player.SetBlueprint(area, 50, DTLogEvent::common_source::none);
    InitEquipItem();
}

void RoleEquipPanel::ShowHero() {
    const PlayerData& player = PlayerData::Instance();
    const int row = DataManager::Instance().GetRoleSheetIdBytype(player.GetCurRoleType());
    txt_role_name->SetText(Tools::GetLanguageText(NeededRow<GameRole>(row), "name") + " " +
                           Tools::FormatLevel(player.GetRoleLv(player.GetCurRoleType())));
    Tools::UpdateRoleSpine(row, *roleSpine);
}

void RoleEquipPanel::InitEquipItem() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    save.RebuildEquip();
    baseEquipItems = save.equipAll;
    std::erase_if(baseEquipItems,
                  [](const EquipItem& item) { return item->apparel == ApparelState::Equipped; });
    SortBackpack();
    backpack->ShowList(static_cast<int>(baseEquipItems.size()));
    UpdateCurEquip();
    ShowStock();
}

void RoleEquipPanel::UpdateCurEquip() {
    float attack = 0.0f, reload = 0.0f;
    for (int area = 1; area <= EquipRules::AreaCount; ++area) {
        EquipCell& slot = SlotOf(area);
        const EquipItem item = EquipRules::FindWorn(area);
        if (!item) {
            slot.ShowEmpty(area);
            continue;
        }
        SetEquip(slot, item);
        if (EquipRules::RowOf(*item).basicType == 1) attack += EquipRules::BonusOf(*item);
        if (EquipRules::RowOf(*item).basicType == 2) reload += EquipRules::BonusOf(*item);
    }
    ShowTotal(*atkFrom, lastAtk, attack);
    ShowTotal(*atkSFrom, lastCd, reload);
    EventCenter::Broadcast(UIEvent::GOLD_CHANGE);
}

void RoleEquipPanel::UpdateArrows() {
    for (const auto& [id, item] : PlayerData::Instance().data.curEquip)
        SlotOf(EquipRules::RowOf(*item).area).ShowArrow(EquipRules::IsUpgradable(*item));
}

EquipCell& RoleEquipPanel::SlotOf(int area) const {
    const auto slot = static_cast<std::size_t>(area - 1);
    if (slot >= equips->ChildCount())
        throw std::runtime_error("tables/Equipment.csv: there is no area " + std::to_string(area));
    return equips->Child(slot).Get<EquipCell>();
}

Object* RoleEquipPanel::FindCellOf(const EquipItem& item) const {
    const auto found = std::ranges::find(baseEquipItems, item);
    return found == baseEquipItems.end()
               ? nullptr
               : backpack->List().FindCell(static_cast<int>(found - baseEquipItems.begin()));
}

void RoleEquipPanel::EquipUp(const EquipItem& tagEquip) {
    const int area = EquipRules::RowOf(*tagEquip).area;
    const EquipItem before = EquipRules::FindWorn(area);
    const Object* cell = FindCellOf(tagEquip);
    const Vec2 from = (cell ? *cell : backpack->GetObject()).Position();
    EquipRules::Wear(tagEquip);
    SoundManager::Instance().PlayUISound(SoundDefine::Equipment_PutOn);
    FlyIn(SlotOf(area).GetObject(), from, FlightSeconds);
    if (before) FlyToBackpack(before);
}

void RoleEquipPanel::EquipDowm(const EquipItem& tagEquip) {
    EquipRules::TakeOff(tagEquip);
    SoundManager::Instance().PlayUISound(SoundDefine::Equipment_Vail);
    FlyToBackpack(tagEquip);
}

void RoleEquipPanel::FlyToBackpack(const EquipItem& item) {
    if (Object* cell = FindCellOf(item))
        FlyIn(*cell, SlotOf(EquipRules::RowOf(*item).area).GetObject().Position(), FlightSeconds);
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
    std::vector<int> keys;  // below 10: blueprints of that area; others: the stones' key + 10
    for (int area = 1; area <= EquipRules::AreaCount; ++area) {
        if (player.GetBlueprint(area) > 0) keys.push_back(area);
    }
    for (const auto& [key, count] : player.data.compoundMar)
        keys.push_back(key + 10);
    FillRows(*stock, keys, [&](Object& place, int key) {
        const int area = key % 10, quality = key / 10 - 1;
        EquipCell& cell = place.Child(0).Get<EquipCell>();
        quality < 0 ? cell.ShowBlueprints(area, player.GetBlueprint(area))
                    : cell.ShowStones(quality, area, player.GetCompoundMar(quality, area));
    });
}
