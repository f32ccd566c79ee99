#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Field.h"

// A sheet is a file of `content/tables` together with a row class of the same name. The file's header names
// the fields of the class in their order; the first of them is the key. The `FIELDS` of the class are the
// only description of the columns: reading, access by name and the checker all use them. Each row class has
// this line at the end of its header file; the build collects these lines.
#define REGISTER_SHEET(Row) static_assert(sizeof(Row) > 0)

struct Column {
    std::string_view name;
    const FieldType* type = nullptr;
    std::size_t offset = 0;  // of the field within its row

    void* In(void* row) const { return static_cast<char*>(row) + offset; }
    const void* In(const void* row) const { return static_cast<const char*>(row) + offset; }
};

class ColumnCollector final : public FieldVisitor {
public:
    explicit ColumnCollector(const void* row) : row(static_cast<const char*>(row)) {}
    void Field(std::string_view name, void* field, const FieldType& type) override {
        columns.push_back({name, &type, static_cast<std::size_t>(static_cast<char*>(field) - row)});
    }

    std::vector<Column> columns;

private:
    const char* row;
};

template <class Row>
const std::vector<Column>& ColumnsOf() {
    static const std::vector<Column> columns = [] {
        Row row;
        ColumnCollector collector(&row);
        Describe(static_cast<FieldVisitor&>(collector), row);
        return std::move(collector.columns);
    }();
    return columns;
}

/// Gives a column by its name: `*FindColumn<int>(level, "star2")`. Null when there is no such column or it
/// has another type.
template <class T, class Row>
const T* FindColumn(const Row& row, std::string_view name) {
    for (const Column& column : ColumnsOf<Row>()) {
        if (column.name == name && *column.type->info == typeid(T)) {
            return static_cast<const T*>(column.In(&row));
        }
    }
    return nullptr;
}

/// The rows of one sheet, for code that doesn't know their class.
class SheetBase {
public:
    virtual ~SheetBase() = default;
    virtual const std::vector<Column>& Columns() const = 0;
    virtual std::size_t Size() const = 0;
    virtual void* RowAt(std::size_t place) = 0;
    virtual void Resize(std::size_t size) = 0;

    const void* ReadAt(std::size_t place) const { return const_cast<SheetBase*>(this)->RowAt(place); }
    int KeyAt(std::size_t place) const {
        return *static_cast<const int*>(Columns().front().In(ReadAt(place)));
    }
    /// Gives the row's position in the file, -1 when there is no such key.
    int FindPlace(int key) const {
        const auto found = places.find(key);
        return found == places.end() ? -1 : found->second;
    }

    std::unordered_map<int, int> places;  // key -> position in the file
};

template <class Row>
class Sheet final : public SheetBase {
public:
    const std::vector<Column>& Columns() const override { return ColumnsOf<Row>(); }
    std::size_t Size() const override { return rows.size(); }
    void* RowAt(std::size_t place) override { return &rows[place]; }
    void Resize(std::size_t size) override { rows.resize(size); }

    std::vector<Row> rows;  // in the order of the file
};

struct SheetType {
    std::string_view name;  // also the name of its file
    const std::type_info* row = nullptr;
    std::unique_ptr<SheetBase> (*make)() = nullptr;
};

/// Gives all sheets of the game.
const std::vector<SheetType>& SheetTypes();
/// Gives the position of a row class's sheet in that list.
std::size_t SheetPlace(const std::type_info& row);
void AddSheetType(const SheetType& type);

template <class Row>
std::size_t SheetPlaceOf() {
    static const std::size_t place = SheetPlace(typeid(Row));
    return place;
}

namespace Register {

template <class Row>
void SHEET(std::string_view name) {
    const std::size_t scope = name.rfind(':');
    AddSheetType({scope == name.npos ? name : name.substr(scope + 1), &typeid(Row),
                  []() -> std::unique_ptr<SheetBase> { return std::make_unique<Sheet<Row>>(); }});
}

}  // namespace Register
