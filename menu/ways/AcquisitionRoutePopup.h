#pragma once

#include "ui/pages/BaseWindow.h"

/// Lists the ways to get what the player is short of.
class AcquisitionRoutePopup final : public BaseWindow {
public:
    enum class AcquisitionType { Gold, Gem, Card, Blueprint };

    void SetType(AcquisitionType type, int missing);
};
