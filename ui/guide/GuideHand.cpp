#include "ui/guide/GuideHand.h"

#include <algorithm>
#include <cmath>

#include "engine/time/FrameTime.h"
#include "engine/ui/Widget.h"

namespace {

constexpr Vec2 HandRoom{260.0f, 200.0f};  // the room that it takes to the right of its tip, and below it
constexpr float FlatDegrees = 40.0f;
constexpr Vec2 TapWay{10.7f, -9.0f};  // how the finger moves when it taps
constexpr double HandTapSeconds = 0.8;
constexpr float HandSpeed = 1000.0f;  // page units a second

}  // namespace

void GuideHand::PointAt(const Rect& target, bool isBubbleBelow) {
    Object& hand = GetObject();
    const Vec2 half = hand.Parent()->Rect()->Size() * 0.5f;
    const bool isMirrored = target.Right() + HandRoom.x > half.x;
    const bool isFlat = isBubbleBelow || target.y - HandRoom.y < -half.y;
    const float side = isMirrored ? -1.0f : 1.0f;
    dragStart.reset();
    hand.SetActive(true);
    const float x = isMirrored ? std::max(target.x, HandRoom.x - half.x) : target.Right();
    hand.SetLocalPosition({x, isFlat ? target.Center().y : target.y});
    hand.SetLocalScale({side, 1.0f});
    hand.SetLocalRotation(isFlat ? side * FlatDegrees : 0.0f);
    ripple->SetActive(true);
}

void GuideHand::DragFrom(Vec2 start) {
    Object& hand = GetObject();
    dragStart = start;
    hand.SetActive(true);
    hand.SetLocalPosition(start);
    hand.SetLocalScale({1.0f, 1.0f});
    hand.SetLocalRotation(0.0f);
    finger->SetLocalPosition({});
    ripple->SetActive(false);
}

void GuideHand::OnFrame() {
    if (dragStart) return Slide();
    const auto share = static_cast<float>(std::fmod(Time().realNow, HandTapSeconds) / HandTapSeconds);
    finger->SetLocalPosition(TapWay * std::sin(Pi * share));
    ripple->SetLocalScale({share, share});
    ripple->Get<Widget>().color.a = 1.0f - share;
}

void GuideHand::Slide() {
    const Vec2 next = GetObject().LocalPosition() + Vec2{0.0f, HandSpeed * Time().realDelta};
    GetObject().SetLocalPosition(next.y > dragStart->y + DragLength ? *dragStart : next);
}
