#include "battle/modes/loadout/TrapEquipList.h"

#include "battle/modes/rules/TrapLoadout.h"
#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "ui/UIEvent.h"
#include "ui/cards/TrapCell.h"

void TrapEquipList::OnCreate() {
    BaseWindow::OnCreate();
    EventCenter::AddListener(UIEvent::REFRESH_EQUIP_TRAP, this, &TrapEquipList::InitList);
}

void TrapEquipList::InitList() {
    TrapLoadout loadout;
    loadout.MatchLimit();
    const DataManager& tables = DataManager::Instance();
    const PlayerData& player = PlayerData::Instance();
    const std::vector<TrapType>& own = player.data.equipTraps;
    const auto& lent = GameManager::Instance().tryTrapDatas;
    for (std::size_t slot = 0; slot < GetObject().ChildCount(); ++slot) {
        TrapCell& cell = GetObject().Child(slot).Get<TrapCell>();
        if (slot >= static_cast<std::size_t>(loadout.equipTrapMax)) {
            cell.SetShowState(TrapCell::ShowState::Lock);
        } else if (slot < own.size()) {
            const TrapType trap = own[slot];
            cell.ShowWithLevel(*tables.GetTrapSheetByType(trap), player.GetCardQuality(trap),
                               player.GetTrapLv(trap));
        } else if (slot - own.size() < lent.size()) {
            const auto& [trap, level, quality] = lent[slot - own.size()];
            cell.ShowWithLevel(*tables.GetTrapSheetByType(trap), quality, level);
        } else {
            cell.SetShowState(TrapCell::ShowState::Empty);
        }
    }
}
