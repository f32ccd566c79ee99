#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/ui/Widget.h"

namespace {

void Enter(const WidgetGroup& group, Paint& paint) {
    paint.color.a *= group.alpha;
    paint.gray = std::max(paint.gray, group.gray);
}

/// The components of an object that change how everything below it is painted.
struct Parts {
    const WidgetGroup* group = nullptr;
    const Mask* mask = nullptr;
    const Canvas* canvas = nullptr;

    explicit Parts(const Object& object) {
        for (const auto& component : object.Components()) {
            if (!component->IsEnabled()) continue;
            if (!group) group = dynamic_cast<const WidgetGroup*>(component.get());
            if (!mask) mask = dynamic_cast<const Mask*>(component.get());
            if (!canvas) canvas = dynamic_cast<const Canvas*>(component.get());
        }
    }
};

std::vector<Canvas*>& ActiveCanvases() {
    static std::vector<Canvas*> canvases;
    return canvases;
}

void PaintTree(const Object& object, Paint paint, DrawList& list, bool isRoot) {
    if (!isRoot && !object.IsActiveSelf()) return;
    const Parts parts(object);
    if (parts.canvas && !isRoot) return;  // a nested canvas is painted separately
    if (parts.group && !isRoot) Enter(*parts.group, paint);
    if (paint.color.a <= 0.0f) return;
    const bool isClipped = parts.mask && object.Rect();
    if (isClipped) list.PushClip(object.Rect()->WorldBox());
    for (const auto& component : object.Components()) {
        if (!component->IsEnabled()) continue;
        if (auto* widget = dynamic_cast<Widget*>(component.get())) {
            widget->Draw(list, paint);
        } else if (auto* renderer = dynamic_cast<Renderer*>(component.get());
                   renderer && !renderer->PaintsBelow()) {
            renderer->DrawAmongWidgets(list, paint);
        }
    }
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        PaintTree(object.Child(i), paint, list, false);
    if (isClipped) list.PopClip();
}

}  // namespace

Canvas::Canvas() {
    sortingLayer = SortingLayer::Above;
    sortingOrder = 10000;
}

Canvas* Canvas::Of(const Object& object) {
    return object.FindInParents<Canvas>();
}

const std::vector<Canvas*>& Canvas::Active() {
    return ActiveCanvases();
}

void Canvas::PaintElement(const Object& element, const Paint& around, DrawList& list) {
    PaintTree(element, around, list, true);
}

bool Canvas::IsNested() const {
    return GetObject().Parent() && GetObject().Parent()->FindInParents<Canvas>();
}

void Canvas::OnEnable() {
    Renderer::OnEnable();
    ActiveCanvases().push_back(this);
    Follow();
}

void Canvas::OnDisable() {
    std::erase(ActiveCanvases(), this);
    Renderer::OnDisable();
}

void Canvas::Follow() {
    if (IsNested()) return;
    Object& object = GetObject();
    const Camera* camera = FindMainCamera();
    const Rect seen = camera ? camera->VisibleRect() : Rect{};
    if (seen.width <= 0.0f) {
        const Vec2 screen = ScreenSize();
        object.Rect()->SetSize({pageWidth, pageWidth * screen.y / screen.x});
        return;
    }
    object.Rect()->SetSize({pageWidth, pageWidth * seen.height / seen.width});
    object.SetPosition(seen.Center());
    const float scale = seen.width / pageWidth;
    if (object.LocalScale() != Vec2{scale, scale}) object.SetLocalScale({scale, scale});
}

void Canvas::Draw(DrawList& list) {
    // A nested canvas is painted separately, but fades and is cut with the groups and masks around it.
    Paint paint;
    if (const WidgetGroup* own = Parts(GetObject()).group) Enter(*own, paint);
    int clips = 0;
    for (const Object* object = GetObject().Parent(); object; object = object->Parent()) {
        const Parts parts(*object);
        if (parts.group) Enter(*parts.group, paint);
        if (!parts.mask || !object->Rect()) continue;
        list.PushClip(object->Rect()->WorldBox());
        ++clips;
    }
    PaintTree(GetObject(), paint, list, true);
    for (; clips > 0; --clips)
        list.PopClip();
}
