#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/Sheet.h"

/// Holds the rows of all sheets, in the order of their files and by key. Rows never change once they are
/// loaded.
class TBDataManager {
public:
    /// Gives the text of the file at an address; throws when there is none.
    using Loader = std::function<std::string(std::string_view address)>;

    TBDataManager();
    explicit TBDataManager(Loader loader);

    /// Reads every sheet. A sheet with a fault is left out as a whole, because half a sheet would be harder
    /// to notice than none; the others are still used.
    void Load();
    /// The names of the sheets that could not be read.
    const std::vector<std::string>& BrokenSheets() const { return brokenSheets; }

    /// Gives null when there is no such row or sheet.
    template <class Row>
    const Row* Get(int key) const {
        const Sheet<Row>* sheet = Find<Row>();
        const int place = sheet ? sheet->FindPlace(key) : -1;
        return place < 0 ? nullptr : &sheet->rows[static_cast<std::size_t>(place)];
    }
    /// Gives an empty list when there is no such sheet.
    template <class Row>
    const std::vector<Row>& GetList() const {
        static const std::vector<Row> none;
        const Sheet<Row>* sheet = Find<Row>();
        return sheet ? sheet->rows : none;
    }
    /// For tools that go through the sheets without knowing their classes. Gives null when there is no such
    /// sheet.
    const SheetBase* FindSheet(std::string_view name) const;

private:
    template <class Row>
    const Sheet<Row>* Find() const {
        const std::size_t place = SheetPlaceOf<Row>();
        return place < sheets.size() ? static_cast<const Sheet<Row>*>(sheets[place].get()) : nullptr;
    }
    std::unique_ptr<SheetBase> LoadSheet(const SheetType& type);

    Loader loader;
    std::vector<std::unique_ptr<SheetBase>> sheets;  // in the order of `SheetTypes`
    std::vector<std::string> brokenSheets;
};
