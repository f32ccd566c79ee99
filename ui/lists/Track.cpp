#include "ui/lists/Track.h"

#include <algorithm>

#include "engine/time/Tween.h"
#include "engine/ui/ScrollView.h"

float GetFilledRows(int value, std::span<const int> marks) {
    float filled = 0.0f, toNextMark = 0.5f;
    int passed = 0;
    for (const int mark : marks) {
        if (value < mark)
            return filled + toNextMark * static_cast<float>(std::max(value - passed, 0)) /
                                static_cast<float>(std::max(mark - passed, 1));
        filled += toNextMark;
        toNextMark = 1.0f;
        passed = mark;
    }
    return filled;
}

void GlideTo(ScrollView& view, float depth) {
    constexpr float seconds = 0.4f;
    RectTransform& content = *view.content;
    const float seen = view.View().Height();
    const float y = std::clamp(depth - seen * 0.5f, 0.0f, std::max(content.Height() - seen, 0.0f));
    view.Stop();
    KillTweensOf(content.GetObject());
    MoveAnchoredTo(content, {content.AnchoredPosition().x, y}, seconds).Ease(Easing::OutCubic).InRealTime();
}
