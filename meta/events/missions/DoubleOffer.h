#pragma once

#include <functional>
#include <string>

#include "data/rewards/Deal.h"

/// Shows what was claimed in the rewards window, with a button that gives it again for a video. `grantAgain`
/// is called once at most, and what it gives is shown in turn.
void ShowWithDoubleOffer(const Receipt& claimed, DTLogEvent::Source adScene, std::string detail,
                         std::function<Receipt()> grantAgain);
