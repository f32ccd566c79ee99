#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Describe.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

enum class BoardClockKind {
    Season,
    Week,  // which one it is, counted from the season's start
    Shop,  // weeks counted back from its end
};
template <>
inline constexpr auto EnumNames<BoardClockKind> = std::to_array<EnumName<BoardClockKind>>(
    {{BoardClockKind::Season, "Season"}, {BoardClockKind::Week, "Week"}, {BoardClockKind::Shop, "Shop"}});

/// Shows on its object's text how long the season lasts. Formats only when the second changes.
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
