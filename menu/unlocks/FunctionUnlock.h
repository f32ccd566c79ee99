#pragma once

#include "core/Singleton.h"

/// Notices features that have been unlocked, and announces each once.
class FunctionUnlock final : public Singleton<FunctionUnlock> {
public:
    /// What is unlocked so far needs no announcement.
    void Initialization();
    /// Another save has taken the place of the old one.
    void Reset();
    /// Announces what the last battle has unlocked.
    void DetectUnLockPart();
};
