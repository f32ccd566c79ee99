#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/time/FrameTime.h"

namespace {

constexpr float PullBackPerSecond = 12.0f;  // how quickly a content that was pulled too far returns
constexpr float SlowestSlide = 5.0f;
constexpr float WheelStep = 120.0f;

/// Returns how far the content moves when it is pulled `beyond` its end. It follows less and less.
float Stretched(float beyond, float viewLength) {
    if (viewLength <= 0.0f) return 0.0f;
    return std::copysign((1.0f - 1.0f / (std::abs(beyond) * 0.55f / viewLength + 1.0f)) * viewLength, beyond);
}

/// Returns the upper edge, without reckoning from the lower one: in a list of millions of lines that is too
/// far away to be exact.
float TopOf(const RectTransform& content) {
    return content.GetObject().LocalPosition().y + content.Box().Top() * content.GetObject().LocalScale().y;
}

}  // namespace

RectTransform& ScrollView::View() const {
    return viewport ? *viewport : *GetObject().Rect();
}

Rect ScrollView::ContentBox() const {
    const Rect box = content->Box();
    const Vec2 place = content->GetObject().LocalPosition(), scale = content->GetObject().LocalScale();
    return {place.x + box.x * scale.x, place.y + box.y * scale.y, box.width * scale.x, box.height * scale.y};
}

Vec2 ScrollView::Overshoot() const {
    if (!content) return {};
    const Rect view = View().Box(), box = ContentBox();
    // The result is positive when the element lies too far to the left or too low.
    const auto axis = [](float viewLow, float viewHigh, float low, float high, bool startsLow) {
        if (high - low <= viewHigh - viewLow) return startsLow ? viewLow - low : viewHigh - high;
        return low > viewLow ? viewLow - low : high < viewHigh ? viewHigh - high : 0.0f;
    };
    return {isHorizontal ? axis(view.x, view.Right(), box.x, box.Right(), true) : 0.0f,
            isVertical ? axis(view.y, view.Top(), box.y, TopOf(*content), false) : 0.0f};
}

Vec2 ScrollView::NormalizedPosition() const {
    if (!content) return {};
    const Rect view = View().Box(), box = ContentBox();
    const auto share = [](float viewLow, float viewLength, float low, float length) {
        return length > viewLength ? (viewLow - low) / (length - viewLength) : viewLow > low ? 1.0f : 0.0f;
    };
    return {share(view.x, view.width, box.x, box.width), share(view.y, view.height, box.y, box.height)};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    if (!content) return;
    const Rect view = View().Box(), box = ContentBox();
    Vec2 move{view.x - position.x * (box.width - view.width) - box.x,
              view.Top() + (1.0f - position.y) * (box.height - view.height) - TopOf(*content)};
    if (!isHorizontal || box.width <= view.width) move.x = 0.0f;
    if (!isVertical || box.height <= view.height) move.y = 0.0f;
    velocity = {};
    MoveContent(content->AnchoredPosition() + move);
}

void ScrollView::ScrollTo(const RectTransform& element) {
    if (!content) return;
    const Affine toView = View().GetObject().ToWorld().Inverse();
    const Rect world = element.WorldBox(), view = View().Box();
    const Vec2 low = toView * Vec2{world.x, world.y}, high = toView * Vec2{world.Right(), world.Top()};
    const auto step = [](float viewLow, float viewHigh, float from, float to) {
        return from < viewLow ? viewLow - from : to > viewHigh ? viewHigh - to : 0.0f;
    };
    const Vec2 move{isHorizontal ? step(view.x, view.Right(), low.x, high.x) : 0.0f,
                    isVertical ? step(view.y, view.Top(), low.y, high.y) : 0.0f};
    velocity = {};
    MoveContent(content->AnchoredPosition() + move);
}

void ScrollView::OnBeforeDrag(const PointerEvent&) {
    velocity = {};
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (!isDragged) Hold(event);
}

void ScrollView::Hold(const PointerEvent& event) {
    if (!content) return;
    isDragged = true;
    finger = event.pointer;
    dragStart = event.position;
    contentStart = lastPosition = content->AnchoredPosition();
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!isDragged) Hold(event);
    if (!content || event.pointer != finger) return;
    Vec2 way = event.position - dragStart;
    if (!isHorizontal) way.x = 0.0f;
    if (!isVertical) way.y = 0.0f;
    content->SetAnchoredPosition(contentStart + way);
    const Vec2 beyond = Overshoot(), view = View().Size();
    const Vec2 allowed = isElastic ? Vec2{Stretched(beyond.x, view.x), Stretched(beyond.y, view.y)} : Vec2{};
    MoveContent(content->AnchoredPosition() + beyond - allowed);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (event.pointer == finger) isDragged = false;
}

void ScrollView::OnDisable() {
    isDragged = false;
    velocity = {};
}

void ScrollView::Wheel(Vec2 notches) {
    if (!content) return;
    velocity = {};
    // A wheel that only turns up and down also moves a view that only scrolls sideways.
    const float across = notches.x != 0.0f || isVertical ? notches.x : notches.y;
    MoveContent(content->AnchoredPosition() -
                Vec2{isHorizontal ? across * WheelStep : 0.0f, isVertical ? notches.y * WheelStep : 0.0f});
    MoveContent(content->AnchoredPosition() + Overshoot());
}

void ScrollView::OnFrame() {
    const float seconds = Time().realDelta;  // pages scroll while the game is paused
    if (!content || seconds <= 0.0f) return;
    if (isDragged) {
        const Vec2 now = content->AnchoredPosition();
        velocity = hasInertia
                       ? Lerp(velocity, (now - lastPosition) / seconds, std::min(1.0f, seconds * 10.0f))
                       : Vec2{};
        lastPosition = now;
    } else {
        Slide(seconds);
    }
    TellScrolled();
}

void ScrollView::Slide(float seconds) {
    const Vec2 beyond = Overshoot();
    const float pull = isElastic ? 1.0f - std::exp(-PullBackPerSecond * seconds) : 1.0f;
    const float keeps = std::pow(deceleration, seconds);
    Vec2 step;
    for (const auto axis : {&Vec2::x, &Vec2::y}) {
        float& speed = velocity.*axis;
        if (beyond.*axis != 0.0f) {
            speed = 0.0f;
            step.*axis = std::abs(beyond.*axis) < 0.5f ? beyond.*axis : beyond.*axis * pull;
            continue;
        }
        speed = hasInertia ? speed * keeps : 0.0f;
        if (std::abs(speed) < SlowestSlide) speed = 0.0f;
        step.*axis = speed * seconds;
    }
    if (step != Vec2{}) MoveContent(content->AnchoredPosition() + step);
}

void ScrollView::MoveContent(Vec2 position) {
    content->SetAnchoredPosition(position);
    TellScrolled();
}

void ScrollView::TellScrolled() {
    const Vec2 now = content->AnchoredPosition();
    if (now == toldPosition) return;
    toldPosition = now;
    onScroll(NormalizedPosition());
}
