/*
 * Shows a designer's records as rows, and hides rows instead of destroying them so that filling
 * and adding can use them again. Position i means the same in the vector of rows and in the order
 * of the objects under their parent. A filling sets the unfinished rows aside, shows the records
 * from position 0 on, and puts the unfinished ones back behind them. Add does nothing before the
 * first filling, because that is what sets showFresh.
 */
#include "tools/editors/RowList.h"

#include <algorithm>

#include "engine/scene/Template.h"
#include "tools/editors/RowName.h"

void RowList::OnStart() {
    addBtn->onClick.Listen(*this, &RowList::Add);
}

void RowList::Add() {
    if (!showFresh || (mostRows > 0 && ShownCount() >= mostRows)) return;
    const auto hidden =
        std::ranges::find_if(rows, [](const Row& row) { return !row.object->IsActiveSelf(); });
    // Without a hidden row this is rows.size(), and showFresh then makes a new row at the end:
    // with three rows, all shown, the place is 3.
    const auto place = static_cast<std::size_t>(hidden - rows.begin());
    showFresh(place);
    // Has to follow showFresh, because showing a row clears isAdded.
    rows[place].isAdded = keepsUnfinished;
    rows[place].isRead = false;
}

void RowList::BeginReading() {
    for (const Row& row : rows)
        row.isRead = false;
}

void RowList::ForgetUnfinished() {
    for (Row& row : rows)
        row.isAdded = false;
}

/// Takes out the rows that the designer has added and not yet finished, so that filling leaves them alone.
std::vector<RowList::Row> RowList::TakeUnfinished() {
    const auto isUnfinished = [](const Row& row) {
        return row.isAdded && !row.isRead && row.object->IsActiveSelf();
    };
    std::vector<Row> unfinished;
    std::ranges::copy_if(rows, std::back_inserter(unfinished), isUnfinished);
    std::erase_if(rows, isUnfinished);
    return unfinished;
}

void RowList::PutBack(const std::vector<Row>& unfinished) {
    if (unfinished.empty()) return;
    // Unfinished rows go behind the shown records and before the hidden spares: with two shown
    // rows and one spare, an unfinished row gets place 2 and the spare moves to 3.
    const auto firstHidden =
        std::ranges::find_if(rows, [](const Row& row) { return !row.object->IsActiveSelf(); });
    rows.insert(firstHidden, unfinished.begin(), unfinished.end());
    for (std::size_t i = 0; i < rows.size(); ++i)
        rows[i].object->SetSiblingIndex(static_cast<int>(i));
}

std::vector<Object*> RowList::ShownRows() const {
    std::vector<Object*> shown;
    for (const Row& row : rows) {
        if (row.object->IsActiveSelf()) shown.push_back(row.object.Get());
    }
    return shown;
}

std::size_t RowList::ShownCount() const {
    return static_cast<std::size_t>(
        std::ranges::count_if(rows, [](const Row& row) { return row.object->IsActiveSelf(); }));
}

std::optional<std::size_t> RowList::PlaceOf(std::size_t origin) const {
    std::size_t place = 0;
    for (const Row& row : rows) {
        // Read skips hidden rows too, so the places agree: when origins 0, 1 and 2 were filled and
        // 1 was deleted, origin 2 has place 1.
        if (!row.object->IsActiveSelf()) continue;
        if (row.origin == origin) return place;
        ++place;
    }
    return std::nullopt;
}

void RowList::Sort(const std::function<int(Object&)>& keyOf) {
    // Hidden rows are sorted along with the others, so keyOf must cope with their objects as well.
    std::ranges::stable_sort(rows, {}, [&keyOf](const Row& row) { return keyOf(*row.object); });
    for (std::size_t i = 0; i < rows.size(); ++i)
        rows[i].object->SetSiblingIndex(static_cast<int>(i));
}

/// Gives the row at that position, and makes it when needed. Rows come before other objects that the template
/// has here.
Object& RowList::RowAt(std::size_t position) {
    if (position < rows.size()) return *rows[position].object;
    Object& row = Instantiate(rowTemplate, &GetObject());
    row.SetSiblingIndex(static_cast<int>(rows.size()));
    rows.push_back({&row, {}, {}});
    for (const char* name : {"DelBtn", "Remove"}) {
        // The handler keeps the object and not its position, since sorting and putting back move
        // rows.
        if (row.FindChild(name)) row.Get<Button>(name).onClick.Listen(*this, [this, &row] { Delete(row); });
    }
    return row;
}

void RowList::Reveal(Object& row) {
    row.SetActive(true);
    if (RowName* name = row.Find<RowName>()) name->Show();
}

void RowList::Delete(Object& row) {
    row.SetActive(false);
    if (goesWithLastRow && ShownCount() == 0) goesWithLastRow->SetActive(false);
}

RowForm RowList::FormOf(Object& row, RowForm::Way way) const {
    return {row, way, isEmptyZero ? RowForm::Empty::IsZero : RowForm::Empty::IsNonsense};
}
