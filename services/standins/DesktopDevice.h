#pragma once

#include "services/platform/Device.h"

/// A computer. Whether it is online shows only when a request fails.
class DesktopDevice final : public Device {
public:
    std::string Name() const override;
    std::string Region() const override;
    bool IsReachable() const override { return true; }
    bool OpenLink(const std::string& address) override;
};
