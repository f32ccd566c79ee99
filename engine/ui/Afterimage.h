#pragma once

#include "engine/ui/Widget.h"

/// Paints another element a second time, in that one's place, size and colour, even when the other is
/// switched off. So players can see a thing leave although the game is done with it. It takes no touches.
class Afterimage final : public Widget {
public:
    /// Makes one exactly over the original. It becomes the last child of `parent`, which must not lie within
    /// the original.
    static Afterimage& Of(const Object& original, Object& parent);

    /// Moves it exactly over the original again.
    void Cover();

    void Draw(DrawList& list, const Paint& around) override;

private:
    Ref<const Object> original;
};
