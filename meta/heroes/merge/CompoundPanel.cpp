#include "meta/heroes/merge/CompoundPanel.h"

#include <algorithm>
#include <memory>
#include <string>
#include <tuple>

#include "core/Tools.h"
#include "data/UIName.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "engine/ui/Image.h"
#include "meta/heroes/equipment/EquipDetails.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "meta/heroes/merge/EquipCompoundSucceed.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void CompoundPanel::OnCreate() {
    BaseWindow::OnCreate();
    back->onClick.Listen(*this, [this] {
        UnfoldAreas(false);
        Hide();
        RedDotSystem::Instance().UpdateRedDotState("Equip_Compound_Root");
    });
    areaBtn->onClick.Listen(*this, &CompoundPanel::OpenArea);
    merge->onClick.Listen(*this, &CompoundPanel::Compounds);
    compound->onClick.Listen(*this, &CompoundPanel::CompoundAll);
    for (int area = 0; area <= EquipRules::AreaCount; ++area)
        areaBtns->Child(static_cast<std::size_t>(area))
            .Get<Button>()
            .onClick.Listen(*this, &CompoundPanel::SelectArea, area);
    list->Init(
        [this](Object& cell, int number) { FillCell(cell.Get<EquipCell>(), backpacks.At(number - 1)); });
}

// ---- Choosing

void CompoundPanel::SelectArea(int area) {
    last = area;
    selectItem = nullptr;
    slots.assign(2, std::nullopt);
    backpacks = {};
    std::vector<EquipItem>& owned = PlayerData::Instance().data.equipAll;
    std::ranges::stable_sort(owned, std::greater{}, [](const EquipItem& item) {
        return std::tuple(item->IsCompounded, EquipRules::GradeScore(*item), item->Level,
                          -EquipRules::RowOf(*item).area);
    });
    for (const EquipItem& item : owned) {
        if (area == 0 || EquipRules::RowOf(*item).area == area) backpacks.Add(item);
    }
    AddStones([area](const Backpack& stone) { return area == 0 || stone.stoneKey % 10 == area; });
    compound->SetInteractable(EquipMerge::IsAllComp());
    Refresh();
}

/// Shows or hides the strip of areas. The list ends above the open strip, so that its last row can be
/// reached.
void CompoundPanel::UnfoldAreas(bool isOpen) {
    constexpr float covered = 156.0f;
    if (isOpen == areaBtns->IsActiveSelf()) return;
    if (!isOpen) Vanish(*areaBtns, {1.0f, 0.0f}, 0.12f);
    areaBtns->SetActive(isOpen);
    up_down->SetLocalScale({1.0f, isOpen ? -1.0f : 1.0f});
    RectTransform& rows = *list->GetObject().Rect();
    rows.SetHeight(rows.Height() + (isOpen ? -covered : covered));
}

void CompoundPanel::ClickNode(const EquipItem& item, Vec2 from) {
    const Compose* step = EquipMerge::FindStep(*item);
    if (!step) return GUIManager::Instance().ShowTipViewByI2("Tips_MaxQuality");
    selectItem = item;
    slots.assign(static_cast<std::size_t>(step->minQuality), std::nullopt);
    backpacks = {};
    std::vector<Backpack> greyed;
    for (const EquipItem& other : PlayerData::Instance().data.equipAll) {
        if (EquipMerge::IsListed(*item, {other}))
            backpacks.Add(other);
        else if (EquipRules::RowOf(*other).area == EquipRules::RowOf(*item).area)
            greyed.push_back({other});
    }
    AddStones([&item](const Backpack& stone) { return EquipMerge::IsListed(*item, stone); });
    std::ranges::stable_sort(greyed, std::greater{}, [](const Backpack& entry) {
        return std::tuple(EquipRules::GradeScore(*entry.item), entry.item->Level, entry.item->Id);
    });
    for (const Backpack& entry : greyed)
        backpacks.Add(entry.item);
    EquipTexts::ShowGains(*gains, *item);
    equipTipName->SetText(Tools::GetLanguageText(EquipRules::RowOf(*item), "name"));
    ShowRequirement(*step);
    Refresh();
    list->List().ScrollToCell(0);
    FlyIn(curNode->GetObject(), from, FlightSeconds);
}

void CompoundPanel::AddStones(const std::function<bool(const Backpack&)>& isWanted) {
    for (const auto& [key, count] : PlayerData::Instance().data.compoundMar) {
        if (isWanted({nullptr, key})) backpacks.AddStones(key, count);
    }
}

/// Takes the material out of its slot if it lies in one. Otherwise puts it into the first free slot.
void CompoundPanel::SelectMaterial(const Backpack& entry, Vec2 from) {
    if (const auto taken = std::ranges::find(slots, std::optional(entry)); taken != slots.end()) {
        taken->reset();
        return Refresh();
    }
    const auto vacant = std::ranges::find(slots, std::optional<Backpack>());
    if (vacant == slots.end()) return;
    *vacant = entry;
    Refresh();
    FlyIn(marNode->Child(static_cast<std::size_t>(vacant - slots.begin())), from, FlightSeconds);
}

// ---- Merging

void CompoundPanel::Compounds() {
    if (!selectItem) return;
    std::vector<Backpack> material;
    for (const auto& slot : slots) {
        if (slot) material.push_back(*slot);
    }
    const BaseEquipItem before = *selectItem;
    const MergeResult result = EquipMerge::Merge(selectItem, material);
    CloseNode();
    if (result.raised.empty()) return;
    GUIManager::Instance().ShowUI<EquipCompoundSucceed>(
        UIName::CompoundSucceed,
        [=](EquipCompoundSucceed& page) { page.Compound(before, material, result); });
}

void CompoundPanel::CompoundAll() {
    if (!EquipMerge::IsAllComp()) return;
    const MergeResult result = EquipMerge::CompoundAll();
    SelectArea(0);
    GUIManager::Instance().ShowUI<EquipCompoundSucceed>(
        UIName::CompoundSucceed, [result](EquipCompoundSucceed& page) { page.ComoundAllSucceed(result); });
}

// ---- Showing

void CompoundPanel::Refresh() {
    const bool isChosen = selectItem != nullptr;
    gains->SetActive(isChosen);
    constexpr float tipRoom = 104.0f;  // height of the tip above the list
    if (isChosen != tip->IsActiveSelf()) shelf->SetHeight(shelf->Height() + (isChosen ? -tipRoom : tipRoom));
    tip->SetActive(isChosen);
    nodeTip->SetActive(!isChosen);
    areaBtn->GetObject().SetActive(!isChosen);
    compound->GetObject().SetActive(!isChosen);
    merge->GetObject().SetActive(isChosen && std::ranges::count(slots, std::optional<Backpack>()) == 0);
    UnfoldAreas(false);
    ShowArea();
    ShowSlots();
    list->ShowList(backpacks.Count());
}

void CompoundPanel::ShowArea() {
    for (int area = 0; area <= EquipRules::AreaCount; ++area)
        areaBtns->Child(static_cast<std::size_t>(area)).GetChild("chosen").SetActive(area == last);
    areatxt->SetActive(last == 0);
    areaIcon->GetObject().SetActive(last != 0);
    if (last != 0) areaIcon->SetSprite(EquipTexts::AreaPicture("area", last));
}

void CompoundPanel::Draw(EquipCell& cell, const Backpack& entry) {
    entry.item ? cell.InitEquips(*entry.item) : cell.ShowStones(entry.stoneKey / 10, entry.stoneKey % 10, 0);
}

void CompoundPanel::FillCell(EquipCell& cell, const Backpack& entry) {
    Draw(cell, entry);
    cell.ShowWorn(entry.item && entry.item->apparel == ApparelState::Equipped);
    if (!selectItem && entry.item) {
        cell.ShowDot(entry.item->IsCompounded);
        cell.OnTap([this, entry, &cell] { ClickNode(entry.item, cell.GetObject().Position()); });
    } else if (selectItem && entry.item == selectItem) {
        cell.ShowCover(true);
        cell.OnTap([this] { CloseNode(); });
    } else if (selectItem && EquipMerge::CanFill(selectItem, entry)) {
        if (std::ranges::count(slots, std::optional(entry)) > 0) cell.ShowCover(true);
        cell.OnTap([this, entry, &cell] { SelectMaterial(entry, cell.GetObject().Position()); });
    } else {
        cell.ShowCover(false);
    }
}

void CompoundPanel::ShowSlots() {
    FillRows<EquipCell>(*marNode, slots, [this](EquipCell& cell, const std::optional<Backpack>& slot) {
        if (!selectItem) return cell.ShowEmpty(0);
        if (!slot) return cell.ShowWanted(*selectItem, EquipMerge::FindStep(*selectItem)->area);
        Draw(cell, *slot);
        cell.OnTap([this, entry = *slot] { SelectMaterial(entry, {}); });
    });
    if (!selectItem) {
        curNode->ShowEmpty(0);
        return showNode->ShowEmpty(0);
    }
    curNode->InitEquips(*selectItem);
    curNode->OnTap([this] { CloseNode(); });
    const auto preview = std::make_shared<BaseEquipItem>(EquipMerge::Raised(*selectItem));
    showNode->InitEquips(*preview);
    showNode->OnTap([preview] { EquipDetails::Open(preview, false); });
}

void CompoundPanel::ShowRequirement(const Compose& step) {
    constexpr const char* colours[] = {"BCC7D8", "3FCB2E", "028FFF", "C02AFC", "FFE403"};
    const Equipment& row = EquipRules::RowOf(*selectItem);
    const int rule = step.area;
    std::string grade = EquipTexts::GradeName(selectItem->Quality);
    if (selectItem->Star > 0 && rule <= 3) grade += "+" + std::to_string(selectItem->Star);
    TextParameters words;
    words["Count"] = std::to_string(step.minQuality);
    words["Grade"] =
        Languages::Format("<color=#{0}>{1}</color>", {colours[static_cast<int>(selectItem->Quality)], grade});
    words["Item"] = rule == 1                ? Tools::GetLanguageText(row, "name")
                    : rule == 2 || rule == 4 ? EquipTexts::AreaName(row.area)
                                             : Languages::Translate("Equipment_AnyKind");
    tipTxt->SetText(Languages::Translate("Equipment_Compound_Material", words));
}
