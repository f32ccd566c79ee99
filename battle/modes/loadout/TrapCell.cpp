#include "battle/modes/loadout/TrapCell.h"

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/tables/TrapSheets.h"

void TrapCell::SetTrap(const TrapSheet& row, int grade, int trapLevel) {
    SetShowState(ShowState::Trap);
    frame->SetSprite(PathDefine::GetGradePicture("cell", grade));
    icon->SetSprite(PathDefine::GetTrapPicture(row));
    level->SetText(Tools::FormatLevel(trapLevel));
}

void TrapCell::SetShowState(ShowState state) {
    trap->SetActive(state == ShowState::Trap);
    plus->SetActive(state == ShowState::Empty);
    lock->SetActive(state == ShowState::Lock);
    ShowEquip(false);
    ShowVideo(false);
    ShowNew(false);
    ShowChoice(false);
    if (state != ShowState::Trap) frame->SetSprite("interface/kit/slot");
}
