#pragma once

#include <any>
#include <functional>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/ui/Button.h"
#include "tools/editors/RowForm.h"

/// How the rows of a list show their records.
template <class Record>
struct RowKind {
    void (*describe)(const RowForm& form, Record& record);
    /// Makes the record for a row that is added at this position; when null, the record has its defaults.
    Record (*fresh)(std::size_t position) = nullptr;
};

/// A list of records that a designer edits, with a row for each. A row remembers the record that it shows, so
/// fields without a control keep their values. The row's button "DelBtn" or "Remove" hides it, and adding a
/// row shows the first hidden one again.
class RowList final : public Component {
public:
    template <class Record>
    void Fill(const std::vector<Record>& records, const RowKind<Record>& kind) {
        const std::vector<Row> unfinished = TakeUnfinished();
        for (const Row& row : rows)
            row.object->SetActive(false);
        for (std::size_t i = 0; i < records.size(); ++i) {
            Show(i, records[i], kind);
            rows[i].origin = i;
        }
        showFresh = [this, kind](std::size_t i) { Show(i, kind.fresh ? kind.fresh(i) : Record{}, kind); };
        PutBack(unfinished);
    }

    /// Throws std::runtime_error at the first row that isn't valid.
    template <class Record>
    std::vector<Record> Read(const RowKind<Record>& kind) const {
        std::vector<Record> records;
        for (const Row& row : rows) {
            if (!row.object->IsActiveSelf()) continue;
            Record& record = records.emplace_back(std::any_cast<Record>(row.record));
            kind.describe(FormOf(*row.object, RowForm::Way::Read), record);
        }
        for (const Row& row : rows)
            row.isRead = true;
        return records;
    }

    /// Fills or reads a list that lies within a row of another list.
    template <class Record>
    static void Nested(const RowForm& form, std::string_view path, std::vector<Record>& records,
                       const RowKind<Record>& kind) {
        RowList& list = form.Row().Get<RowList>(path);
        if (form.IsReading()) {
            records = list.Read(kind);
        } else {
            list.Fill(records, kind);
        }
    }

    void Add();
    /// Is called before an edit reads its lists. When the edit fails, the rows that it had read stay.
    void BeginReading();
    /// Lets the next filling drop the rows that were added and never read, as another record is shown then.
    void ForgetUnfinished();
    std::vector<Object*> ShownRows() const;
    std::size_t ShownCount() const;
    /// Gives the position that a record of the last filling has among the records that are read now; nullopt
    /// when it was deleted.
    std::optional<std::size_t> PlaceOf(std::size_t origin) const;
    /// Rows with the same key keep their order.
    void Sort(const std::function<int(Object& row)>& keyOf);

    void OnStart() override;

private:
    struct Row {
        Ref<Object> object;
        std::any record;
        std::optional<std::size_t> origin;  // position in the last filling; nullopt when added later
        bool isAdded = false;         // stays when the list is filled, unless the running edit has read it
        mutable bool isRead = false;  // by the running edit
    };

    std::vector<Row> TakeUnfinished();
    void PutBack(const std::vector<Row>& unfinished);

    template <class Record>
    void Show(std::size_t position, Record record, const RowKind<Record>& kind) {
        Object& object = RowAt(position);
        kind.describe(FormOf(object, RowForm::Way::Fill), record);
        rows[position].record = std::move(record);
        rows[position].origin.reset();
        rows[position].isAdded = false;
        Reveal(object);
    }
    Object& RowAt(std::size_t position);
    static void Reveal(Object& row);
    void Delete(Object& row);
    RowForm FormOf(Object& row, RowForm::Way way) const;

    std::vector<Row> rows;
    std::function<void(std::size_t position)> showFresh;

    std::string rowTemplate;
    Ref<Button> addBtn;
    Ref<Object> goesWithLastRow;  // hidden when no row is left
    std::size_t mostRows = 0;     // 0: no limit
    bool isEmptyZero = false;
    bool keepsUnfinished = false;  // whether rows that were added outlast a filling until they are read

    FIELDS(RowList, rowTemplate, addBtn, goesWithLastRow, mostRows, isEmptyZero, keepsUnfinished);
};
REGISTER_COMPONENT(RowList);
