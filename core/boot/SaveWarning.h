#pragma once

/// Warns the player while the disk refuses the save, so that nobody plays for nothing, and tells them when
/// all is safe again.
class SaveWarning {
public:
    /// Call this once a frame.
    void Watch();

private:
    void Warn();

    bool hasWarned = false;
    bool wasInBattle = false;  // at the last warning
    double nextWarning = 0.0;  // real time
};
