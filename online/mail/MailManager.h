#pragma once

#include <functional>

#include "core/Singleton.h"

/// The player's mail box.
class MailManager final : public Singleton<MailManager> {
public:
    void Init();
    /// Fetches what the service has for everybody; `cancel` when it doesn't come.
    void LoadData(std::function<void()> done, std::function<void()> cancel);
};
