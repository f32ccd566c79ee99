#pragma once

#include "core/SingletonComponent.h"
#include "core/boot/SaveWarning.h"

/// Saves when the player leaves the program, for a while or for good. When they come back, clock and sounds
/// go on. Begins the new day when midnight has passed: phones keep a game open for days.
class ProgramLife final : public SingletonComponent<ProgramLife> {
public:
    void OnFrame() override;

private:
    static void BeginDay();

    SaveWarning saveWarning;
};
