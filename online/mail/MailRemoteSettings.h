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

/// Asks the remote-settings service for its mails. Unlike the settings, an old answer never stands in.
class MailRemoteSettings final : RemoteSettingsClient {
public:
    /// None when there is no answer that can be read.
    static Task<std::optional<RemoteSettingsMailData>> Ask();
};
