/*
 * Finds the name, and for units also the picture, that belongs to the id in a text field. Show
 * does the whole lookup; it runs whenever editing of the field ends, and RowList calls it when it
 * reveals a row.
 */
#include "tools/editors/RowName.h"

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/FieldSheets.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"

namespace {

template <class Row>
std::string NameInSheet(int id, std::string_view column) {
    const Row* row = DataManager::Instance().GetData<Row>(id);
    return row ? Tools::GetLanguageText(*row, column) : "名字";
}

}  // namespace

std::string RowName::GetItemValue(NamedSheet sheet, int id) {
    switch (sheet) {
        case NamedSheet::Unit:
            return NameInSheet<UnitSheet>(id, "name");
        case NamedSheet::Trap:
            return NameInSheet<TrapSheet>(id, "trapName");
        case NamedSheet::DeathEffect:
            return NameInSheet<NeutralUnitDeathrattle>(id, "DeathrattleName");
    }
    return {};
}

const Sprite* RowName::FigureOf(int unitId) {
    const DataManager& tables = DataManager::Instance();
    // An unknown unit leaves here, so its type is asked for only when the table has the row.
    if (!tables.GetData<UnitSheet>(unitId)) return nullptr;
    return FindSprite("figures/" + std::string(NameOf(tables.GetUnitTypeById(unitId))));
}

void RowName::OnCreate() {
    idField->onEndEdit.Listen(*this, [this](const std::string&) { Show(); });
}

void RowName::Show() {
    int id = 0;
    FieldText<int>::Read(idField->GetText(), id, {});
    // With 0 in the field and idForZero set to 5, the label names id 5.
    label->SetText(GetItemValue(sheet, id == 0 ? idForZero : id));
    if (!figure) return;
    const Sprite* picture = FigureOf(id);
    // Without a picture the image is hidden, so that the figure of the previous id doesn't stay
    // beside a new one.
    figure->GetObject().SetActive(picture != nullptr);
    if (picture) figure->sprite = picture;
}
