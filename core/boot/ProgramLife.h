#pragma once

#include "core/SingletonComponent.h"
#include "core/boot/SaveWarning.h"

/// Saves when the player leaves the program, for a while or for good. When they come back, clock and sounds
/// go on.
class ProgramLife final : public SingletonComponent<ProgramLife> {
public:
    void OnFrame() override;

private:
    SaveWarning saveWarning;
};
