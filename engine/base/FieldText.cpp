#include "engine/base/FieldText.h"

#include <cstdio>

namespace {

std::string_view Trimmed(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

}  // namespace

std::vector<std::string_view> SplitList(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    if (Trimmed(text).empty()) return pieces;
    while (true) {
        const auto end = text.find(separator);
        pieces.push_back(Trimmed(text.substr(0, end)));
        if (end == text.npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

bool FieldText<Vec2>::Read(std::string_view text, Vec2& value, const FieldContext& context) {
    // The parts are written "3, 4", or "3 4" when the value is one of a list.
    const auto parts = SplitList(text, text.find(',') == text.npos ? ' ' : ',');
    return parts.size() == 2 && FieldText<float>::Read(parts[0], value.x, context) &&
           FieldText<float>::Read(parts[1], value.y, context);
}

std::string FieldText<Color>::Write(const Color& value) {
    const auto byte = [](float part) { return RoundHalfEven(Clamp01(part) * 255.0f); };
    char text[16];
    std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(value.r), byte(value.g), byte(value.b),
                  byte(value.a));
    return text;
}

bool FieldText<Color>::Read(std::string_view text, Color& value, const FieldContext&) {
    if (text.empty() || text.front() != '#' || (text.size() != 7 && text.size() != 9)) return false;
    float parts[4] = {0.0f, 0.0f, 0.0f, 1.0f};
    for (std::size_t i = 0; 1 + 2 * i < text.size(); ++i) {
        unsigned byte = 0;
        const char* start = text.data() + 1 + 2 * i;
        const auto [end, fault] = std::from_chars(start, start + 2, byte, 16);
        if (fault != std::errc() || end != start + 2) return false;
        parts[i] = static_cast<float>(byte) / 255.0f;
    }
    value = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}
