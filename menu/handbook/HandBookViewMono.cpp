#include "menu/handbook/HandBookViewMono.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/ui/Toggle.h"
#include "menu/handbook/HandBookEntries.h"
#include "menu/handbook/HandBookItemMono.h"
#include "services/platform/DateText.h"
#include "ui/pages/Rows.h"

void HandBookViewMono::MatchHandBookMeetData() {
    PlayerDataStruct& data = PlayerData::Instance().data;
    HandBookStruct& book = data.handBookStruct;
    for (const int unit : data.meetUnits) {
        if (!book.hasMetUnitid.Has(unit)) book.hasMetUnitid[unit] = DeviceLocalTime();
    }
    for (const EquipItem& item : data.equipAll) {
        const int row = HandBookEntries::FirstEquipmentRow + item->Id;
        if (std::ranges::count(book.equipmentMet, row) == 0) book.equipmentMet.push_back(row);
    }
}

void HandBookViewMono::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    for (std::size_t tab = 0; tab < tabs->ChildCount(); ++tab) {
        tabs->Child(tab).Get<Toggle>().onChange.Listen(*this, [this, tab](bool isOn) {
            if (isOn) EnterPage(static_cast<HandBookPageType>(tab));
        });
    }
}

void HandBookViewMono::EnterPage(HandBookPageType page) {
    pageType = page;
    tabs->Child(static_cast<std::size_t>(page)).Get<Toggle>().SetOnQuietly(true);
    unlockCount = allCount = 0;
    FillPage();
    progressSlider->SetValue(static_cast<float>(unlockCount) / static_cast<float>(std::max(allCount, 1)));
    sliderText->SetText(std::to_string(unlockCount) + "/" + std::to_string(allCount));
    list->Stop();
    list->content->SetAnchoredPosition({});
}

void HandBookViewMono::FillPage() {
    const DataManager& tables = DataManager::Instance();
    const auto fill = [this]<class Row>(const std::vector<const Row*>& rows,
                                        void (HandBookItemMono::*set)(const Row&)) {
        FillRows<HandBookItemMono>(*content, rows, [&](HandBookItemMono& item, const Row* row) {
            (item.*set)(*row);
            unlockCount += item.IsUnlocked();
            ++allCount;
        });
    };
    std::vector<const UnitSheet*> units;
    std::vector<const Equipment*> equipment;
    std::vector<const TrapSheet*> traps;
    switch (pageType) {
        case HandBookPageType::MonsterPage:
            for (const UnitSheet& row : tables.GetRowDataList<UnitSheet>()) {
                if (row.isObsolete != 1) units.push_back(&row);
            }
            return fill(units, &HandBookItemMono::SetMonster);
        case HandBookPageType::EquipPage:
            for (const Equipment& row : tables.GetRowDataList<Equipment>())
                equipment.push_back(&row);
            return fill(equipment, &HandBookItemMono::SetEquipment);
        case HandBookPageType::TrapPage:
            for (int type = 0; type < static_cast<int>(TrapType::Count); ++type)
                traps.push_back(tables.GetTrapSheetByType(static_cast<TrapType>(type)));
            return fill(traps, &HandBookItemMono::SetTrap);
    }
}
