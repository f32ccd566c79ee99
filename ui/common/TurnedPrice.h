#pragma once

#include <functional>

#include "ui/common/ConfirmModel.h"

class Button;

/// Protects hands that go on tapping when a button's price has turned into gems or an ad-skip ticket under
/// them: after the last key, the last fruit, the free gift. The first tap that would cost them asks.
class TurnedPrice {
public:
    /// Call this when a tap is to take gems or a ticket. Calls `pay` at once if the last tap at this place
    /// took them, too, or if there was none; otherwise after a yes. A no calls `refuse`.
    static void Confirm(ConfirmModel price, int cost, std::function<void()> pay,
                        std::function<void()> refuse = {});
    /// Hears of every click, before the button does what it is for.
    static void NoteClick(const Button& button);
};
