#include "battle/modes/ring/RingCell.h"

#include <utility>

#include "core/Tools.h"

void RingCell::Show(std::string_view picture, std::string_view name, std::int64_t cost,
                    std::function<bool()> canPayNow) {
    ShowPriceIcon("interface/icons/bloodstone");
    icon->SetSprite(picture);
    title->SetText(std::string(name));
    price->SetText(cost);
    canPay = std::move(canPayNow);
    ShowCanPay();
    levelTag->SetActive(false);
    ShowLocked(false);
    ShowChosen(false);
}

void RingCell::ShowLevel(int trapLevel) {
    levelTag->SetActive(true);
    level->SetText(Tools::FormatLevel(trapLevel));
}

void RingCell::ShowCanPay() {
    constexpr Color Affordable{1.0f, 0.973f, 0.918f, 1.0f};
    constexpr Color Short{1.0f, 0.541f, 0.541f, 1.0f};
    if (!canPay) return;
    const bool isAffordable = canPay();
    price->color = isAffordable ? Affordable : Short;
    night->SetActive(!isAffordable);
}

void RingCell::ShowChosen(bool isChosen) {
    chosen->SetActive(isChosen);
    check->SetActive(isChosen);
}
