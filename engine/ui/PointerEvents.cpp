#include "engine/ui/PointerEvents.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/scene/Guarded.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DoubleTaps.h"
#include "engine/ui/Newcomers.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"

namespace {

constexpr float DragThreshold = 20.0f;  // page units, more than a millimetre, because fingers tremble
constexpr float PageWidth = 1080.0f;
constexpr double DoubleTapSeconds = 0.3;
constexpr float DoubleTapDistance = 60.0f;   // page units
constexpr std::int64_t DoubleTapFrames = 2;  // on a slow device these outlast the double tap

Vec2 WorldFromScreen(Vec2 screen) {
    if (const Camera* camera = FindMainCamera()) return camera->ToWorld(screen);
    return (screen - ScreenSize() * 0.5f) *
           (PageWidth / ScreenSize().x);  // without a camera, canvases lie around the origin
}

/// A window of another shape has empty sides.
bool IsInPicture(Vec2 screen) {
    const Vec2 size = ScreenSize();
    return Rect{-1.0f, -1.0f, size.x + 2.0f, size.y + 2.0f}.Contains(screen);
}

/// The picture's edge is also the edge of a full page, and rounding may put a touch there outside. Whatever
/// is dragged beside the picture stays at its edge.
Vec2 NearestInPicture(Vec2 screen) {
    const Vec2 last = ScreenSize() - Vec2{0.5f, 0.5f};
    return {std::clamp(screen.x, 0.5f, last.x), std::clamp(screen.y, 0.5f, last.y)};
}

// ---- What lies under the pointer

template <class T>
const T* FindEnabled(const Object& object) {
    for (const auto& component : object.Components()) {
        if (!component->IsEnabled()) continue;
        if (auto* found = dynamic_cast<const T*>(component.get())) return found;
    }
    return nullptr;
}

bool LetsTouchIn(const Object& object, Vec2 world) {
    const auto* group = FindEnabled<WidgetGroup>(object);
    if (group && !group->takesTouch) return false;
    return !FindEnabled<Mask>(object) || !object.Rect() || object.Rect()->ContainsWorld(world);
}

Object* FindHit(Object& object, Vec2 world, bool isCanvas) {
    if (!object.IsActive()) return nullptr;
    if (!isCanvas && FindEnabled<Canvas>(object)) return nullptr;
    if (!LetsTouchIn(object, world)) return nullptr;
    for (std::size_t i = object.ChildCount(); i-- > 0;) {
        if (Object* found = FindHit(object.Child(i), world, false)) return found;
    }
    for (const auto& component : object.Components()) {
        const auto* widget = component->IsEnabled() ? dynamic_cast<const Widget*>(component.get()) : nullptr;
        if (widget && widget->takesTouch && widget->GetRect().ContainsWorld(world)) return &object;
    }
    return nullptr;
}

std::vector<int> PlaceInTree(const Object& object) {
    std::vector<int> place;
    for (const Object* step = &object; step; step = step->Parent())
        place.push_back(step->SiblingIndex());
    std::reverse(place.begin(), place.end());
    return place;
}

/// Returns the canvases, those in front first.
std::vector<Canvas*> SortedCanvases() {
    std::vector<Canvas*> canvases = Canvas::Active();
    std::stable_sort(canvases.begin(), canvases.end(), [](const Canvas* a, const Canvas* b) {
        if (a->sortingLayer != b->sortingLayer) return a->sortingLayer > b->sortingLayer;
        if (a->sortingOrder != b->sortingOrder) return a->sortingOrder > b->sortingOrder;
        return PlaceInTree(a->GetObject()) > PlaceInTree(b->GetObject());
    });
    return canvases;
}

bool TakesTouchAt(const Canvas& canvas, Vec2 world) {
    if (!canvas.takesTouch) return false;
    for (const Object* around = canvas.GetObject().Parent(); around; around = around->Parent()) {
        if (!LetsTouchIn(*around, world)) return false;
    }
    return true;
}

// ---- Who is told

/// Returns the element, or the nearest one around it, that handles this kind of event; null when there is
/// none.
template <class Handler>
Object* FindHandler(Object* object) {
    while (object && !FindEnabled<Handler>(*object))
        object = object->Parent();
    return object;
}

/// Returns whether the object covers the picture's whole width, as the ground does that closes a page.
bool IsAsWideAsPicture(const Object& object) {
    const Vec2 size = ScreenSize(), middle = object.Rect()->WorldCenter();
    return object.Rect()->ContainsWorld({WorldFromScreen({0.5f, 0.0f}).x, middle.y}) &&
           object.Rect()->ContainsWorld({WorldFromScreen({size.x - 0.5f, 0.0f}).x, middle.y});
}

/// Returns what a click there would be for. Beside the picture that is the ground of a page, which closes it,
/// and nothing else.
Object* FindClicked(Object* target, bool isInPicture) {
    Object* const found = FindHandler<ClickHandler>(target);
    return isInPicture || !found || IsAsWideAsPicture(*found) ? found : nullptr;
}

template <class Handler, class Call>
void Tell(const Ref<Object>& object, Call call) {
    if (!object) return;
    std::vector<Ref<Component>> handlers;  // a list of its own, because a handler may destroy its object
    for (const auto& component : object->Components()) {
        if (component->IsActive() && dynamic_cast<Handler*>(component.get()))
            handlers.emplace_back(component.get());
    }
    for (const Ref<Component>& component : handlers) {
        if (component) CallGuarded(*component, [&] { call(*dynamic_cast<Handler*>(component.Get())); });
    }
}

/// Remembers what the last tap was meant for. The second half of a double tap must not press a button that
/// has appeared there meanwhile: one below a closed window, or one on a page that the first tap has opened.
struct Tap {
    Ref<Object> target;  // the button; the front-most element when there was none
    bool isOnMap = true;
    Vec2 position;
    double seconds = -1.0;  // real time
    std::int64_t frame = 0;

    static Object* TargetOf(const PointerEvent& event) {
        Object* const button = FindHandler<ClickHandler>(event.target.Get());
        return button ? button : event.target.Get();
    }
    void Note(const PointerEvent& release) {
        target = TargetOf(release);
        isOnMap = !target;
        position = release.position;
        seconds = Time().realNow;
        frame = Time().frame;
    }
    bool IsMissedBy(const PointerEvent& press) const {
        const bool isSoon =
            Time().realNow < seconds + DoubleTapSeconds || Time().frame <= frame + DoubleTapFrames;
        const bool isSecondHalf = guardsAgainstDoubleTaps && seconds >= 0.0 && isSoon &&
                                  Distance(press.position, position) < DoubleTapDistance;
        const Object* const now = TargetOf(press);
        return isSecondHalf && (isOnMap ? now != nullptr : !now || target.Get() != now);
    }
};

/// Returns whether another finger holds the same button. Two that are lifted together would click it twice.
bool IsHeldByAnother(const PointerEvent& press);

/// A finger or the mouse, and the elements that it presses or drags.
struct Pointer {
    PointerEvent event;
    Tap lastTap;
    Ref<Object> pressed;
    Ref<Object> clicked;
    Ref<Object> dragged;
    std::vector<Ref<Object>> hovered;  // the front-most element and those around it
    bool isDown = false;
    bool isDragging = false;
    bool isTaken = false;
    bool isStray = false;  // it was meant for something that was there before
    bool isInPicture = true;
    std::int64_t releaseFrame = -1;

    void MoveTo(Vec2 screen) {
        const Vec2 position = screen * (PageWidth / ScreenSize().x);
        event.delta = position - event.position;
        event.position = position;
        event.world = WorldFromScreen(NearestInPicture(screen));
        event.target = FindElementAt(screen);
        isInPicture = IsInPicture(screen);
    }

    bool IsOnNewcomer() const { return event.target && IsGuarded(*event.target); }

    void Hover() {
        std::vector<Ref<Object>> now;
        for (Object* object = event.target.Get(); object; object = object->Parent())
            now.emplace_back(object);
        const auto isIn = [](const auto& list, const auto& object) {
            return std::find(list.begin(), list.end(), object) != list.end();
        };
        const auto before = std::exchange(hovered, now);
        for (const auto& object : before) {
            if (!isIn(now, object))
                Tell<HoverHandler>(object, [&](HoverHandler& h) { h.OnPointerExit(event); });
        }
        for (const auto& object : now) {
            if (!isIn(before, object))
                Tell<HoverHandler>(object, [&](HoverHandler& h) { h.OnPointerEnter(event); });
        }
    }

    void Down() {
        event.pressPosition = event.position;
        event.delta = {};
        isDown = true;
        isDragging = false;
        isTaken = event.target || !isInPicture;
        CallGuarded("a press", [&] { OnAnyPress()(event.target.Get()); });
        Hover();
        isStray = (event.target && RefusesPress(*event.target)) || lastTap.IsMissedBy(event) ||
                  IsHeldByAnother(event);
        if (isStray) {
            isTaken = true;  // so that the map doesn't get it either
            pressed = clicked = dragged = nullptr;
            return;
        }
        clicked = FindClicked(event.target.Get(), isInPicture);
        pressed = isInPicture ? FindHandler<PressHandler>(event.target.Get()) : nullptr;
        dragged = isInPicture ? FindHandler<DragHandler>(event.target.Get()) : nullptr;
        Tell<DragHandler>(dragged, [&](DragHandler& h) { h.OnBeforeDrag(event); });
        Tell<PressHandler>(pressed, [&](PressHandler& h) { h.OnPointerDown(event); });
    }

    void Move() {
        Hover();
        if (!isDown || !dragged) return;
        if (!isDragging) {
            if (Distance(event.position, event.pressPosition) < DragThreshold) return;
            isDragging = true;
            if (pressed != dragged) Release();
            if (clicked != dragged) clicked = nullptr;
            Tell<DragHandler>(dragged, [&](DragHandler& h) { h.OnBeginDrag(event); });
        }
        Tell<DragHandler>(dragged, [&](DragHandler& h) { h.OnDrag(event); });
    }

    void Up(bool mayClick) {
        if (!isDown) return;
        isDown = false;
        releaseFrame = Time().frame;
        isTaken |= IsOnNewcomer();  // the map doesn't get a tap over which a page has opened
        Release();
        if (mayClick && !isDragging && !isStray) lastTap.Note(event);
        const Ref<Object> over = FindClicked(event.target.Get(), isInPicture);
        if (mayClick && clicked && over == clicked) {
            Tell<ClickHandler>(clicked, [&](ClickHandler& h) { h.OnClick(event); });
        }
        if (isDragging) Tell<DragHandler>(dragged, [&](DragHandler& h) { h.OnEndDrag(event); });
        isDragging = false;
        event.target = nullptr;
        Hover();
    }

    void Release() {
        Tell<PressHandler>(std::exchange(pressed, nullptr), [&](PressHandler& h) { h.OnPointerUp(event); });
    }
};

std::map<int, Pointer>& Pointers() {
    static std::map<int, Pointer> pointers;
    return pointers;
}

bool IsHeldByAnother(const PointerEvent& press) {
    const Object* const button = FindHandler<ClickHandler>(press.target.Get());
    if (!button) return false;
    for (const auto& [id, pointer] : Pointers()) {
        if (id != press.pointer && pointer.isDown && pointer.clicked.Get() == button) return true;
    }
    return false;
}

bool TurnWheel(const InputEvent& event) {
    Object* target = FindElementAt(event.position);
    for (Object* around = target; around; around = around->Parent()) {
        if (auto* view = around->Find<ScrollView>()) {
            CallGuarded(*view, [&] { view->Wheel(event.wheel); });
            break;
        }
    }
    return target;
}

}  // namespace

Object* FindElementAt(Vec2 screenPosition) {
    const Vec2 world = WorldFromScreen(NearestInPicture(screenPosition));
    for (Canvas* canvas : SortedCanvases()) {
        if (!TakesTouchAt(*canvas, world)) continue;
        if (Object* found = FindHit(canvas->GetObject(), world, true)) return found;
    }
    return nullptr;
}

bool DispatchPointer(InputEvent& event) {
    const AnswerToTouch answer;
    if (event.kind == InputKind::Wheel) return event.isTaken = TurnWheel(event);
    Pointer& pointer = Pointers()[event.pointer];
    pointer.event.pointer = event.pointer;
    switch (event.kind) {
        case InputKind::PointerDown:
            pointer.MoveTo(event.position);
            pointer.Down();
            break;
        case InputKind::PointerMove:
            pointer.MoveTo(event.position);
            pointer.Move();
            break;
        case InputKind::PointerUp:
            pointer.MoveTo(event.position);
            pointer.Up(true);
            break;
        case InputKind::PointerCancel:
            pointer.Up(false);
            break;
        default:
            return false;
    }
    const bool wasHeld = pointer.isDown || pointer.releaseFrame == Time().frame;
    return event.isTaken = wasHeld ? pointer.isTaken : static_cast<bool>(pointer.event.target);
}

bool IsPointerTaken(int id) {
    const auto found = Pointers().find(id);
    if (found == Pointers().end()) return false;
    const Pointer& pointer = found->second;
    return pointer.isTaken && (pointer.isDown || pointer.releaseFrame == Time().frame);
}

CallBack<Object*>& OnAnyPress() {
    static CallBack<Object*> signal;
    return signal;
}

void DispatchPointers() {
    for (InputEvent& event : Input::Events()) {
        if (event.button == 0) DispatchPointer(event);
    }
}

void ResetPointers() {
    for (auto& [id, pointer] : Pointers())
        pointer.Up(false);
    Pointers().clear();
}
