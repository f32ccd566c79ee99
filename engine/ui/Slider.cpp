#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Image.h"

void Slider::SetValue(float newValue) {
    const float before = value;
    SetValueQuietly(newValue);
    if (value != before) onChange(value);
}

void Slider::SetValueQuietly(float newValue) {
    value = std::clamp(isWhole ? std::round(newValue) : newValue, std::min(min, max), std::max(min, max));
    Show();
}

float Slider::Share() const {
    return max == min ? 0.0f : Clamp01((value - min) / (max - min));
}

void Slider::Follow(const PointerEvent& event) {
    const RectTransform* track = handle ? handle.Get() : fill.Get();
    if (!isInteractable || !track || !track->GetObject().Parent()->Rect()) return;
    const RectTransform& way = *track->GetObject().Parent()->Rect();
    const Vec2 point = way.GetObject().ToWorld().Inverse() * event.world;
    SetValue(min + (max - min) * Clamp01((point.x - way.Box().x) / way.Width()));
}

void Slider::Show() {
    const float share = Share();
    if (fill) ShowFill(*fill, share);
    if (!handle) return;
    handle->SetAnchors({share, handle->AnchorMin().y}, {share, handle->AnchorMax().y});
    handle->SetAnchoredPosition({0.0f, handle->AnchoredPosition().y});
}

void Slider::ShowFill(RectTransform& bar, float share) {
    Image* image = bar.GetObject().Find<Image>();
    if (image && image->kind == ImageKind::Filled) {
        image->fillAmount = share;
        return;
    }
    bar.SetAnchors({0.0f, 0.0f}, {share, 1.0f});
    bar.SetOffsets({}, {});
    // A bar with round ends is never narrower than it is high; an empty one isn't seen at all.
    if (image) image->SetEnabled(share > 0.0f);
    if (share > 0.0f && bar.Width() < bar.Height()) bar.SetOffsets({}, {bar.Height() - bar.Width(), 0.0f});
}
