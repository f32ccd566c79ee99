#pragma once

#include "ui/pages/BaseWindow.h"

/// Leads the player through a lesson, step by step.
class GuideView final : public BaseWindow {
public:
    /// Without lessons a first start leads to the menu.
    static inline bool hasLessons = false;

    void DoGuideStep();
    /// Ends the lesson, wherever it stands.
    void DoGuideAllOver();

    int stepIndex = 0;

    FIELDS(GuideView, stepIndex);
};
REGISTER_COMPONENT(GuideView);
