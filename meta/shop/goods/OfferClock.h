#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/Describe.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Shows on its object's text how much time something has left. Formats the text only when the second
/// changes.
class OfferClock final : public Component {
public:
    using Left = std::function<std::chrono::milliseconds()>;

    /// `onEnd` is called once, in the first frame without any time left.
    void Run(Left newLeft, std::function<void()> newOnEnd = {});
    void OnFrame() override;

private:
    void Print(std::int64_t seconds);

    std::string term;            // with the parts of `TimeLeft`; empty: as `TimeLeft::Text` writes it
    std::string dayTerm;         // used instead while a day or more is left
    bool warnsAtTheEnd = false;  // shows the last minute in red
    Left left;
    std::function<void()> onEnd;
    std::int64_t shownSeconds = -1;

    FIELDS(OfferClock, term, dayTerm, warnsAtTheEnd);
};
REGISTER_COMPONENT(OfferClock);
