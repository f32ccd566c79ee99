#include "meta/heroes/cards/NewTrapView.h"

#include "core/Tools.h"
#include "data/tables/DataManager.h"

void NewTrapView::OnCreate() {
    BaseWindow::OnCreate();
    btnClose->onClick.Listen(*this, [this] { Hide(); });
}

void NewTrapView::Init(const TrapSheet& sheet) {
    trapName->SetText(Tools::GetLanguageText(sheet, "trapName"));
    descText->SetText(Tools::GetLanguageText(sheet, "trapDescription"));
    trapCell->SetTrap(sheet, sheet.cardQuality);
    trapCell->SetShowState(TrapCell::ShowState::OnlyLevelDown);
    trapCell->ShowNew(true);
}

void NewTrapView::ShowExample(std::string_view) {
    Init(DataManager::Instance().GetRowDataList<TrapSheet>().back());
}
