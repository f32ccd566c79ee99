#include "battle/modes/TrapCell.h"

#include <algorithm>
#include <array>

#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Languages.h"

std::string TrapCell::FrameOf(std::string_view kind, int grade) {
    static constexpr std::array<std::string_view, 5> Colours = {"grey", "green", "blue", "purple", "gold"};
    const int place = std::clamp(grade, 0, static_cast<int>(Colours.size()) - 1);
    return "interface/kit/" + std::string(kind) + "_" + std::string(Colours[static_cast<std::size_t>(place)]);
}

std::string TrapCell::PictureOf(const TrapSheet& row) {
    return "traps/" + std::string(NameOf(DataManager::Instance().GetTrapTypeBySheet(row))) + "_1";
}

void TrapCell::SetTrap(const TrapSheet& row, int grade, int trapLevel) {
    SetShowState(ShowState::Trap);
    frame->SetSprite(FrameOf("cell", grade));
    icon->SetSprite(PictureOf(row));
    level->SetText(Languages::Translate("Battle_Lv") + " " + std::to_string(trapLevel));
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
