#pragma once

#include "core/SingletonComponent.h"
#include "core/boot/SaveWarning.h"

/// Saves when the program is left, for a while or for good, and lets clock and sounds go on when it is
/// entered again.
class ProgramLife final : public SingletonComponent<ProgramLife> {
public:
    void OnFrame() override;

private:
    SaveWarning saveWarning;
};
