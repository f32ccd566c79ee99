#pragma once

/// The handbook of traps, enemies and equipment.
class HandBookViewMono final {
public:
    /// Notes in the save whom the player must have met by now.
    static void MatchHandBookMeetData();
};
