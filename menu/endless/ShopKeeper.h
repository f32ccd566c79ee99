#pragma once

#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"
#include "engine/ui/RectTransform.h"

/// The merchant of the challenge shop: he blinks, and his eyes follow the finger.
class ShopKeeper final : public Component {
public:
    /// Lifts his hat as thanks, once the player has seen what they bought.
    Routine LiftFez();

    void OnFrame() override;

private:
    Ref<Object> eyes;  // at rest, they are in the middle of their parent
    Ref<Object> fez;

    FIELDS(ShopKeeper, eyes, fez);
};
REGISTER_COMPONENT(ShopKeeper);
