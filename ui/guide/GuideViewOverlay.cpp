#include <algorithm>
#include <utility>

#include "battle/map/MapConstants.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "core/Tools.h"
#include "data/tables/GuideSheets.h"
#include "engine/draw/Camera.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/ScrollView.h"
#include "ui/guide/GuideView.h"

// What a lesson shows in front of the game: darkness with a hole, the bubble, and the hand. All of it follows
// the target.

namespace {

constexpr float ShownHoleFactor = 1.8f;  // larger than what can be tapped, so that players see what it is
constexpr float ClosingSeconds = 0.25f;
constexpr Vec2 BorderMargins{100.0f, 100.0f};
constexpr float ShareInView = 0.6f;  // of the page; the battle's own buttons lie further out
constexpr float CameraSeconds = 0.5f;
constexpr float LongestLost = 2.0f;  // real time, as pages take a moment to appear

Rect RectAround(Vec2 center, Vec2 size) {
    return {center.x - size.x / 2.0f, center.y - size.y / 2.0f, size.x, size.y};
}

}  // namespace

void GuideView::HideBlock() {
    target.reset();
    if (MapController* battle = MapController::FindInstance()) battle->askedTile = nullptr;
    for (Object* part : {&*block, &*mask, &*maskShow, &targetCell->GetObject(), &textPopup->GetObject(),
                         &handAnim->GetObject(), &borderCell->GetObject()})
        part->SetActive(false);
}

void GuideView::ShowBubble() {
    if (guide->hideText != 1) textPopup->Show(Tools::GetLanguageText(*guide, "desc"), guide->canSkip == 1);
}

void GuideView::HighlightUI(Object* element) {
    targetCell->GetObject().SetActive(true);
    Highlight({element && element->Rect() ? element : nullptr, true, {}, {}});
}

void GuideView::Highlight2D(Object* place, Vec2 size, Vec2 offset, float holeSide) {
    holeSize = holeSide;
    borderCell->SetSize(size + BorderMargins);
    Highlight({place, false, size, offset});
}

void GuideView::Highlight(const GuideTarget& newTarget) {
    if (!newTarget.object) return GuideAllOver();
    target = newTarget;
    closingSeconds = lostSeconds = 0.0f;
    placeInList.reset();
    isListDragged = false;
    mask->SetActive(guide->hideMask != 1);
    maskShow->SetActive(guide->hideMask != 1);
    ShowBubble();
    FollowTarget();
}

// ---- In every frame

void GuideView::OnLateFrame() {
    if (!target) return;
    closingSeconds += Time().realDelta;
    if (target->object) FollowTarget();
    const bool isInReach = IsTargetInReach();
    lostSeconds = isInReach ? 0.0f : lostSeconds + Time().realDelta;
    if (!target->object || lostSeconds > LongestLost) return GuideAllOver();
    HoldList(isInReach);
    if (!isInReach) CutHole({});  // whatever lies there now must not be touched
}

/// Returns false when the lesson waits for a tap on an element that can't be tapped now, because it is hidden
/// or scrolled away.
bool GuideView::IsTargetInReach() const {
    if (!target->object) return false;
    if (!target->isTargetUI || !mask->IsActiveSelf() || block->IsActiveSelf()) return true;
    const Object& element = *target->object;
    const Object* hit = FindElementAt(FindMainCamera()->ToScreen(element.Rect()->WorldCenter()));
    return hit && (hit->IsBelow(element) || element.IsBelow(*hit));
}

/// A finger in the hole can scroll the target away, also to below the buttons at the edge. When it has let
/// go, the list returns to its place.
void GuideView::HoldList(bool isInReach) {
    const Object& element = *target->object;
    auto* list = target->isTargetUI ? element.FindInParents<ScrollView>() : nullptr;
    if (!list || !list->content) return;
    if (list->IsDragged()) {
        isListDragged = placeInList.has_value();
        return;
    }
    if (std::exchange(isListDragged, false)) {
        list->Stop();
        list->content->SetAnchoredPosition(*placeInList);
    } else if (!isInReach) {
        list->ScrollTo(*element.Rect());
    }
    placeInList = list->content->AnchoredPosition();
}

void GuideView::FollowTarget() {
    const Rect box = target->BoxOn(GetObject());
    const bool hasBubble = textPopup->GetObject().IsActiveSelf();
    if (target->isTargetUI) {
        targetCell->SetTargetUI(box);
        if (hasBubble) textPopup->SetTargetUI(box);
    } else {
        if (targetCell->GetObject().IsActiveSelf()) targetCell->SetTarget2D(box);
        if (hasBubble) textPopup->SetTarget2D(box);
        borderCell->GetObject().SetLocalPosition(box.Center());
        KeepPlaceInView(box);
    }
    if (!mask->IsActiveSelf()) return;
    const Rect hole = target->isTargetUI ? box : RectAround(box.Center(), {holeSize, holeSize});
    CutHole(hole);
    const Rect lit = LitPartOf(hole);
    ShowHole(lit);
    targetCell->GetObject().SetLocalScale(Vec2{1.0f, 1.0f} * (lit.width / hole.width));
    if (guide->useHand != 0) handAnim->PointAt(lit, textPopup->IsBelowTarget());
}

/// The hole is made for fingers. A tile may be smaller on the screen, and players have to see which one is
/// meant.
Rect GuideView::LitPartOf(const Rect& hole) const {
    if (!MapController::FindInstance() || !MapController::Instance().askedTile) return hole;
    const float tile = GetObject().ToWorld().Inverse().Direction({MapConstants::TileSize, 0.0f}).x;
    const float side = std::min(tile, hole.width);
    return RectAround(hole.Center(), {side, side});
}

/// Moves the camera when the place has left the view. Some screens show less of the map, and a finger in the
/// hole can push it away.
void GuideView::KeepPlaceInView(const Rect& box) const {
    const Rect view = RectAround({}, GetObject().Rect()->Size() * ShareInView);
    MapController& battle = MapController::Instance();
    if (!view.Contains(box.Center()) && !battle.cameraMove->isPlayAnimation)
        battle.CameraMoveToTarget(target->object->Position(), CameraSeconds);
}

/// Lays four blockers around the hole, so that only the hole can be touched.
void GuideView::CutHole(const Rect& hole) {
    const Vec2 half = GetObject().Rect()->Size() * 0.5f;
    const Vec2 low{hole.x, hole.y}, high{hole.Right(), hole.Top()};
    TopMask->SetOffsets({0.0f, high.y + half.y}, {});
    LeftMask->SetOffsets({0.0f, low.y + half.y}, {low.x - half.x, high.y - half.y});
    RightMask->SetOffsets({high.x + half.x, low.y + half.y}, {0.0f, high.y - half.y});
    DownMask->SetOffsets({}, {0.0f, low.y - half.y});
}

/// Shrinks the hole from the size of the whole screen.
void GuideView::ShowHole(const Rect& hole) {
    const float side = ShownHoleFactor * std::min(hole.width, hole.height);
    Vec2 size{side, side};
    if (guide->maskAdd.size() >= 2) {
        const float pageScale =  // on short screens, pages are shrunk
            target->isTargetUI ? hole.width / std::max(target->object->Rect()->Width(), 1.0f) : 1.0f;
        size += Vec2{static_cast<float>(guide->maskAdd[0]), static_cast<float>(guide->maskAdd[1])} *
                std::min(pageScale, 1.0f);
    }
    const float open = 1.0f - Clamp01(closingSeconds / ClosingSeconds);
    maskShowMask->SetSize(Lerp(size, GetObject().Rect()->Size() * 2.0f, open * open * open));
    maskShowMask->GetObject().SetLocalPosition(hole.Center());
}
