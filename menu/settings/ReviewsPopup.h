#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Asks for a rating after the first chapter. The best rating leads on to the store's own review.
class ReviewsPopup final : public BaseWindow {
public:
    /// Lights up the stars up to the touched one. `pos` is counted from 0.
    void PointerEnter(int pos);
    void Rate();

    void OnCreate() override;
    void OnShow() override { PointerEnter(-1); }

private:
    int starCount = 0;
    Ref<Object> layout;
    Ref<Object> figures;
    Ref<Button> darken;

    FIELDS(ReviewsPopup, layout, figures, darken);
};
REGISTER_COMPONENT(ReviewsPopup);

/// A star of the rating. It lights up under the finger, which may slide along the row; letting go sends the
/// rating.
class ReviewStar final : public Component, public HoverHandler, public PressHandler {
public:
    void OnPointerEnter(const PointerEvent&) override { page->PointerEnter(pos); }
    void OnPointerDown(const PointerEvent&) override { page->PointerEnter(pos); }
    void OnPointerUp(const PointerEvent&) override { page->Rate(); }

    Ref<ReviewsPopup> page;
    int pos = 0;
};
