#pragma once

#include "services/platform/Device.h"

/// A computer. It always claims to be online; without a connection the requests fail.
class DesktopDevice final : public Device {
public:
    std::string Name() const override;
    std::string Region() const override;
    bool IsReachable() const override { return true; }
    bool OpenLink(const std::string& address) override;
};
