#include "ui/common/Amounts.h"

#include "core/Tools.h"

std::string GroupedNumber(std::int64_t number) {
    std::string text = std::to_string(number);
    const int firstDigit = number < 0 ? 1 : 0;
    for (int place = static_cast<int>(text.size()) - 3; place > firstDigit; place -= 3)
        text.insert(static_cast<std::size_t>(place), 1, ' ');
    return text;
}

std::string AmountText(std::int64_t amount) {
    constexpr std::int64_t million = 1'000'000;
    return amount < million ? GroupedNumber(amount) : Tools::FormatNum(amount);
}
