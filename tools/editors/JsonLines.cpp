#include "tools/editors/JsonLines.h"

#include <utility>

#include "engine/base/Json.h"

namespace {

class LineWriter {
public:
    explicit LineWriter(JsonLines::Style style) : isIndented(style == JsonLines::Style::Indented) {}

    void Write(const Json& value, int depth, bool isWithinList) {
        if (!value.is_structured() || value.empty()) return void(text += value.dump());
        const bool isOneLine = isWithinList || (value.is_array() && value.front().is_number());
        const auto breakLine = [&](int indentation) {
            if (isOneLine) return;
            text += '\n';
            if (isIndented) text.append(static_cast<std::size_t>(indentation) * 4, ' ');
        };
        text += value.is_array() ? '[' : '{';
        bool isFirst = true;
        for (const auto& [key, element] : value.items()) {
            if (!std::exchange(isFirst, false)) text += isOneLine && isIndented ? ", " : ",";
            breakLine(depth + 1);
            if (value.is_object()) text += Json(key).dump() + (isIndented ? ": " : ":");
            Write(element, depth + 1, isWithinList || value.is_array());
        }
        breakLine(depth);
        text += value.is_array() ? ']' : '}';
    }

    std::string text;

private:
    bool isIndented;
};

}  // namespace

std::string JsonLines::Write(std::string_view json, Style style) {
    LineWriter writer(style);
    writer.Write(ParseJson(json), 0, false);
    return writer.text + '\n';
}
