#pragma once

#include <optional>
#include <vector>

#include "core/remote/RemoteSettings.h"
#include "online/mail/MailConfig.h"

/// The mails that the service has for everybody.
struct RemoteSettingsMailData {
    std::vector<MailConfig> mails;

    FIELDS(RemoteSettingsMailData, mails);
};

/// Asks the remote-settings service for its mails. Never falls back on an older answer, as the settings do.
class MailRemoteSettings final : RemoteSettingsClient {
public:
    /// Returns nothing when no readable answer came.
    static Task<std::optional<RemoteSettingsMailData>> Ask();
};
