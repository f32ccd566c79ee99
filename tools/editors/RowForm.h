#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

class Object;

/// Connects the controls of a row with the fields of the record that the row shows. A description names each
/// pair once; it is used both to fill the row and to read it back. Reading throws std::runtime_error when a
/// text isn't valid.
class RowForm {
public:
    enum class Way { Fill, Read };
    enum class Empty { IsNonsense, IsZero };

    RowForm(Object& row, Way way, Empty empty) : row(row), way(way), empty(empty) {}

    bool IsReading() const { return way == Way::Read; }
    Object& Row() const { return row; }

    void Field(std::string_view path, std::string& text) const;
    void Field(std::string_view path, int& number) const;
    void Field(std::string_view path, float& number) const;
    /// Shows an empty field for 0.
    void IdField(std::string_view path, int& id) const;
    void Mark(std::string_view path, bool& isSet) const;
    /// Throws what is wrong with a field, which is named as the designer sees it.
    [[noreturn]] void Refuse(std::string_view path, const std::string& problem) const;

    /// An empty field or "null" means that the record has no such list.
    template <class Element>
    void JsonField(std::string_view path, std::optional<std::vector<Element>>& list) const {
        std::string text = ToJsonText(list);
        Field(path, text);
        if (!IsReading()) return;
        list.reset();
        if (text.empty() || text == "null") return;
        try {
            list = FromJson<std::vector<Element>>(text);
        } catch (const std::exception&) {
            Refuse(path, std::same_as<Element, int> ? "需要列表 [1, 0, -1]" : R"(需要列表 ["010", "111"])");
        }
    }

private:
    template <class Number>
    void NumberField(std::string_view path, Number& number) const;

    Object& row;
    Way way;
    Empty empty;
};
