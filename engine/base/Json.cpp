/*
 * Parses JSON text after a cheap scan of its brackets, so that text nested too deep is refused
 * before the library builds any value from it.
 */
#include "engine/base/Json.h"

namespace {

constexpr int DeepestJson = 64;

bool IsNestedTooDeep(std::string_view text) {
    int depth = 0;
    bool isInText = false;
    for (std::size_t i = 0; i < text.size() && depth <= DeepestJson; ++i) {
        const char sign = text[i];
        if (sign == '"') isInText = !isInText;
        if (isInText) {
            // Skips the escaped sign, so \" doesn't end the text.
            if (sign == '\\') ++i;
        } else if (sign == '[' || sign == '{') {
            ++depth;
        } else if (sign == ']' || sign == '}') {
            --depth;
        }
    }
    return depth > DeepestJson;
}

}  // namespace

Json ParseJson(std::string_view text) {
    if (IsNestedTooDeep(text)) throw std::runtime_error("nested deeper than " + std::to_string(DeepestJson));
    return Json::parse(text);
}
