#pragma once

/// Warns the player while the disk refuses the save, so that nobody plays for nothing. Tells them when all is
/// safe again, and when the save had to be written anew.
class SaveWarning {
public:
    /// Call this once a frame.
    void Watch();

private:
    void Warn();

    bool hasWarned = false;
    bool wasMended = false;    // the file was deleted or damaged, and is written again
    bool wasInBattle = false;  // at the last warning
    double nextWarning = 0.0;  // real time
};
