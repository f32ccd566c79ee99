#pragma once

#include "engine/base/Registration.h"
#include "engine/ui/Toggle.h"

/// The heading of a list that can be folded: the panel is visible while the toggle is on.
class FoldButton final : public Component {
public:
    void OnStart() override;

private:
    Ref<Object> panel;

    FIELDS(FoldButton, panel);
};
REGISTER_COMPONENT(FoldButton);
