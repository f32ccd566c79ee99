#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

class Object;

/// The controls of one row beside the record that the row shows. A description names each pair once, and
/// serves both ways: to fill the row, and to read it back. Reading throws std::runtime_error at a text that
/// makes no sense.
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
    /// Shows nothing for 0.
    void IdField(std::string_view path, int& id) const;
    void Mark(std::string_view path, bool& isSet) const;

    /// An empty field and "null" both stand for a list that is missing.
    template <class Element>
    void JsonField(std::string_view path, std::optional<std::vector<Element>>& list) const {
        std::string text = ToJsonText(list);
        Field(path, text);
        if (!IsReading()) return;
        list.reset();
        if (!text.empty() && text != "null") list = FromJson<std::vector<Element>>(text);
    }

private:
    template <class Number>
    void NumberField(std::string_view path, Number& number) const;

    Object& row;
    Way way;
    Empty empty;
};
