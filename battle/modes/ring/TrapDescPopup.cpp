#include "battle/modes/ring/TrapDescPopup.h"

#include "core/Tools.h"
#include "data/tables/TrapSheets.h"

void TrapDescPopup::Show(const Object& cell, const TrapSheet& row) {
    GetObject().SetActive(true);
    title->SetText(Tools::GetLanguageText(row, "trapName"));
    info->SetText(Tools::GetLanguageText(row, "trapDescription"));
    GetObject().SetPosition({GetObject().Position().x, cell.Position().y});
}
