#include "ui/common/Amounts.h"

#include "core/Tools.h"

std::string AmountText(std::int64_t amount) {
    constexpr std::int64_t million = 1'000'000;
    return amount < million ? std::to_string(amount) : Tools::FormatNum(amount);
}
