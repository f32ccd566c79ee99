#pragma once

#include "engine/ui/Widget.h"

/// Paints another element once more, in its own place, size and colour, even when that one was switched off.
/// So a thing can be seen to leave although the game is done with it. It takes no touches.
class Afterimage final : public Widget {
public:
    /// Exactly over the original, as the last child of `parent`, which must not lie in it.
    static Afterimage& Of(const Object& original, Object& parent);

    /// Exactly over the original again.
    void Cover();

    void Draw(DrawList& list, const Paint& around) override;

private:
    Ref<const Object> original;
};
