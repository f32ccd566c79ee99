#pragma once

#include <functional>
#include <string>

#include "data/rewards/Deal.h"

/// Shows what was claimed in the rewards window, with a button that grants it again for a video. `grantAgain`
/// is called at most once, and what it grants is shown as well.
void ShowWithDoubleOffer(const Receipt& claimed, DTLogEvent::Source adScene, std::string detail,
                         std::function<Receipt()> grantAgain);
