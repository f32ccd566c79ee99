#pragma once

/// The stars that a won level has gained; the chapter's map lets them fly in when the player is back.
struct FlyStar {
    int id = 0;  // of the level
    int flyStar = 0;
    bool needFly = false;

    bool CanFly() const { return flyStar != 0 && needFly; }

    static FlyStar latest;
};

inline FlyStar FlyStar::latest;
