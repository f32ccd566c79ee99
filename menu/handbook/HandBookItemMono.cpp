#include "menu/handbook/HandBookItemMono.h"

#include <algorithm>

#include "data/PathDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/UnitSheets.h"
#include "menu/handbook/HandBookDetailShow.h"
#include "menu/handbook/HandBookEntries.h"
#include "meta/heroes/equipment/EquipDetails.h"
#include "ui/pages/GUIManager.h"

void HandBookItemMono::SetMonster(const UnitSheet& row) {
    const bool isBoss = row.monsterType == 1;
    ShowLook(static_cast<int>(isBoss ? QualityState::Golden : QualityState::Gray), true,
             PlayerData::Instance().data.handBookStruct.hasMetUnitid.Has(row.id));
    HandBookEntries::ShowUnit(row, *figure);
    GetObject().Get<Button>().onClick.ListenAnew(*this, [this, &row] {
        GUIManager::Instance().ShowUI<HandBookDetailShow>([&row, cell = Ref(&GetObject())](auto& page) {
            page.OpenFromMonster(row);
            if (cell) page.GrowOutOf(*cell);
        });
    });
}

void HandBookItemMono::SetEquipment(const Equipment& row) {
    ShowLook(static_cast<int>(QualityState::Golden), false,
             std::ranges::count(PlayerData::Instance().data.handBookStruct.equipmentMet, row.id) > 0);
    entity->SetSprite("treasure/equipment/" + std::to_string(row.id));
    GetObject().Get<Button>().onClick.ListenAnew(*this, [&row] {
        const auto best = std::make_shared<BaseEquipItem>();
        best->Id = row.id - HandBookEntries::FirstEquipmentRow;
        best->Quality = QualityState::Golden;
        best->Level = PlayerData::GetMaxLevel(*best);
        EquipDetails::Open(best, false);
    });
}

void HandBookItemMono::SetTrap(const TrapSheet& row) {
    const PlayerData& player = PlayerData::Instance();
    const int grade = player.GetCardQuality(row);
    ShowLook(grade, true, player.HasTrap(DataManager::Instance().GetTrapTypeBySheet(row)));
    HandBookEntries::ShowTrap(row, *figure, grade);
    GetObject().Get<Button>().onClick.ListenAnew(*this, [this, &row, grade] {
        GUIManager::Instance().ShowUI<HandBookDetailShow>(
            [&row, grade, cell = Ref(&GetObject())](auto& page) {
                page.OpenFromTrap(row, grade);
                if (cell) page.GrowOutOf(*cell);
            });
    });
}

void HandBookItemMono::ShowLook(int grade, bool hasFigure, bool isMet) {
    GetObject().Get<Image>().SetSprite(PathDefine::GetGradePicture("cell", grade));
    figure->GetObject().SetActive(hasFigure);
    entity->GetObject().SetActive(!hasFigure);
    figure->color.a = entity->color.a = isMet ? 1.0f : 0.3f;
    figure->gray = entity->gray = isMet ? 0.0f : 1.0f;
    lockImage->SetActive(!isMet);
}
