#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Describe.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

enum class BoardClockKind {
    Season,
    Week,  // the number of the week and what is left of it
    Shop,  // what is left of the week; weeks are counted back from the season's end
};
ENUM_NAMES(BoardClockKind, Season, Week, Shop);

/// Shows on its object's text how much time the season has left. Formats the text only when the second
/// changes.
class BoardClock final : public Component {
public:
    static std::string TimeText(BoardClockKind kind);

    void OnEnable() override { Print(); }
    void OnFrame() override;

private:
    void Print();

    BoardClockKind kind = BoardClockKind::Season;
    std::int64_t shownSeconds = 0;

    FIELDS(BoardClock, kind);
};
REGISTER_COMPONENT(BoardClock);
