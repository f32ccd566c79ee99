#include "ui/common/TipView.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "ui/pages/NodePath.h"

namespace {

constexpr float DropSeconds = 0.15f;
constexpr float FadeSeconds = 0.25f;
constexpr float DropHeight = 40.0f;
constexpr float LeastHeight = 132.0f;  // with one line

/// Chinese and Japanese letters have three bytes, and take as long to read as three Latin ones.
float SecondsToRead(std::string_view message) {
    constexpr float BytesASecond = 20.0f;
    const auto lines = static_cast<float>(1 + std::ranges::count(message, '\n'));
    return std::max(TipView::shownSeconds * lines, static_cast<float>(message.size()) / BytesASecond);
}

}  // namespace

void TipView::Show(std::string_view message) {
    NodePath::LinkNode(*this);
    Msg->SetText(std::string(message));
    image->SetActive(true);
    FitToText();
    if (!isPlaced) home = image->Rect()->AnchoredPosition();
    isPlaced = true;
    place = (image->Rect()->Height() - LeastHeight) / 2.0f;
    group->alpha = 1.0f;
    tween.Kill();
    tween = StartTween(this, SecondsToRead(message), [this, seconds = SecondsToRead(message)](float share) {
        const float time = share * seconds;
        const float fallen = Clamp01(time / DropSeconds),
                    gone = Clamp01((time - seconds) / FadeSeconds + 1.0f);
        image->Rect()->SetAnchoredPosition(home + Vec2{0.0f, (1.0f - fallen + gone) * DropHeight - place});
        group->alpha = 1.0f - gone;
    });
    tween.InRealTime().OnDone([this] { image->SetActive(false); });
}

void TipView::FitToText() {
    constexpr float around = 50.0f, above = 28.0f, highest = 800.0f, narrowest = 700.0f, besides = 32.0f;
    const float widest = Canvas::Of(GetObject())->pageWidth - 2.0f * (besides + around);
    const float width = std::min(Msg->PreferredSize().x, widest);
    image->Rect()->SetSize({std::max(width + 2.0f * around, narrowest),
                            std::clamp(Msg->PreferredHeight(width) + 2.0f * above, LeastHeight, highest)});
}

void TipView::MakeRoomFor(const TipView& newer) {
    constexpr float between = 8.0f;
    place += newer.image->Rect()->Height() + between;
}
