#pragma once

#include <functional>
#include <string>

#include "core/Singleton.h"

/// The player's mail box.
class MailManager final : public Singleton<MailManager> {
public:
    void Init();
    /// Fetches what the service has for everybody; `cancel` when it doesn't come.
    void LoadData(std::function<void()> done, std::function<void()> cancel);
    /// `LoadData` has got them in this run.
    bool HasRemoteMails() const;

    enum class Redemption { Redeemed, RedeemedBefore, NoSuchCode };
    /// Shows the first mail that waits for this gift code, from now on for as long as it would have lived.
    Redemption CheckCDKEY(const std::string& code);
};
