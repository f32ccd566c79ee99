#pragma once

/// Tells the player while the disk refuses the save, so that nobody plays on for nothing, and when all is
/// safe again.
class SaveWarning {
public:
    /// Once a frame.
    void Watch();

private:
    void Warn();

    bool hasWarned = false;
    bool wasInBattle = false;  // at the last warning
    double nextWarning = 0.0;  // real seconds
};
