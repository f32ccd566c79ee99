#pragma once

#include "services/platform/Device.h"

/// Replaces the plugin where there is no phone: makes up an open id, offers a local account, and shows a
/// notice where a page of the platform would open.
class StandInBridge final : public Bridge {
public:
    void CallStatic(std::string_view method, const std::string& argument) override;
};
