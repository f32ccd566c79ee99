#include "engine/base/Utf8.h"

#include <algorithm>
#include <bit>
#include <cstdint>

std::size_t FindForeignLetter(std::string_view text) {
    const auto leadingOnes = [&](std::size_t place) {
        return place < text.size() ? std::countl_one(static_cast<std::uint8_t>(text[place])) : 0;
    };
    for (std::size_t place = 0; place < text.size();) {
        const int length = leadingOnes(place);  // in bytes, 0 for a plain letter
        if (length == 1 || length > 4) return place;
        for (int next = 1; next < length; ++next) {
            if (leadingOnes(place + static_cast<std::size_t>(next)) != 1) return place;
        }
        place += static_cast<std::size_t>(std::max(length, 1));
    }
    return text.size();
}
