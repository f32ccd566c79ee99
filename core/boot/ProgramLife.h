#pragma once

#include "core/SingletonComponent.h"

/// Saves when the program is left, for a while or for good, and lets clock and sounds go on when it is
/// entered again.
class ProgramLife final : public SingletonComponent<ProgramLife> {
public:
    void OnFrame() override;
};
