#include "battle/modes/RingCell.h"

void RingCell::Show(std::string_view picture, std::string_view name, std::int64_t cost, bool canPay) {
    constexpr Color Affordable{1.0f, 0.973f, 0.918f, 1.0f};
    constexpr Color Short{1.0f, 0.541f, 0.541f, 1.0f};
    icon->SetSprite(picture);
    title->SetText(std::string(name));
    price->SetText(cost);
    price->color = canPay ? Affordable : Short;
    night->SetActive(!canPay);
    ShowLocked(false);
    ShowChosen(false);
}

void RingCell::ShowChosen(bool isChosen) {
    chosen->SetActive(isChosen);
    check->SetActive(isChosen);
}
