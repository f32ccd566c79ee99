#pragma once

#include "tools/map_demo/MapDemoController.h"

/// A demo that begins with twenty units that stand still, to watch how others get past them.
class MoveDemoController final : public MapDemoController {
public:
    void OnFrame() override;

private:
    bool hasDoStart = false;
};
REGISTER_COMPONENT(MoveDemoController);
