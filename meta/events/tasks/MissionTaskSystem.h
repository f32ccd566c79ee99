#pragma once

#include "core/Singleton.h"

/// The chain of tasks that leads a new player through the game.
class MissionTaskSystem final : public Singleton<MissionTaskSystem> {
public:
    /// After every change that a task can measure.
    static void CheckMissionProgress();
};
