#pragma once

#include <optional>

#include "engine/base/Singleton.h"
#include "engine/time/Tasks.h"

/// Has the remote settings asked for again when a season that they name doesn't run: it has ended in the open
/// game, or the clock was turned. The next one may have begun in the same second.
class SeasonWatch final : public Singleton<SeasonWatch> {
public:
    /// Called in each frame between two battles. While no season runs, it asks every few minutes.
    void Watch();
    /// Returns whether it has asked since a season was missed. What the settings don't name now doesn't run.
    bool HasAsked() const { return askedAt && asking->IsDone(); }

private:
    std::optional<double> askedAt;  // milliseconds of the game's clock; empty while all seasons run
    std::optional<Task<>> asking;
};
