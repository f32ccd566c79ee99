#pragma once

#include "tools/map_demo/MapDemoController.h"

/// A demo that begins with twenty units who stand still, to watch how the others get by.
class MoveDemoController final : public MapDemoController {
public:
    void OnFrame() override;

private:
    bool hasDoStart = false;
};
REGISTER_COMPONENT(MoveDemoController);
