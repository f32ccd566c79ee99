/*
 * Keeps a tree of named objects that own their children and components, and manages their
 * activity, place and copies. SetParent, SetActive, DestroyNow and CopyInto go through
 * RefreshActive, which first sets the flags of the whole branch and only then calls components,
 * since callbacks may change the tree again. World transforms are cached: ToWorld fills the cache
 * from the root down, and MarkMoved clears it downwards. Destroying halts a branch, takes it apart
 * and hands ownership to the scene. Copying builds an inactive tree, fills its fields and then
 * activates it.
 */
#include "engine/scene/Object.h"

#include <algorithm>
#include <cassert>
#include <limits>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Registration.h"
#include "engine/base/TypeName.h"
#include "engine/base/WorkList.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Scene.h"
#include "engine/time/Tasks.h"
#include "engine/ui/RectTransform.h"

Object::Object(Scene& scene, std::string name) : name(std::move(name)), scene(&scene) {}
Object::~Object() = default;

// ---- The tree

Object& Object::AddChild(std::string childName) {
    children.push_back(std::unique_ptr<Object>(new Object(*scene, std::move(childName))));
    Object& child = *children.back();
    child.parent = this;
    child.layer = layer;
    // The new object has no components yet, so the flag can be taken over directly, without
    // RefreshActive.
    child.isActiveInTree = isActiveInTree;
    ++scene->treeChanges;
    return child;
}

void Object::SetParent(Object* newParent, KeepPlace keep) {
    if (newParent == parent) return;
    assert(!newParent || !newParent->IsBelow(*this));
    // Both values depend on the old parent, so they are read before the object is unhooked.
    const Affine before = ToWorld();
    const float rotationBefore = Rotation();
    auto& from = parent ? parent->children : scene->roots;
    const auto self =
        std::find_if(from.begin(), from.end(), [&](const auto& other) { return other.get() == this; });
    // Ownership moves out first; erasing the full pointer would delete this object in the middle
    // of its own method.
    std::unique_ptr<Object> owned = std::move(*self);
    from.erase(self);
    parent = newParent;
    (parent ? parent->children : scene->roots).push_back(std::move(owned));
    ++scene->treeChanges;
    if (keep == KeepPlace::World) {
        // The old world transform as seen from the new parent. With an unturned, unscaled parent
        // at (10, 0), an object at world (12, 0) gets the local position (2, 0).
        const Affine inParent = (parent ? parent->ToWorld().Inverse() : Affine{}) * before;
        localPosition = inParent.offset;
        localRotation = rotationBefore - (parent ? parent->Rotation() : 0.0f);
        // Lengths are never negative, so a mirrored transform would lose its flip. A negative
        // cross product of the axes shows the flip, and the x scale carries it.
        const float mirrored = Cross(inParent.x, inParent.y) < 0.0f ? -1.0f : 1.0f;
        localScale = {inParent.x.Length() * mirrored, inParent.y.Length()};
    }
    if (rect) rect->Rehang(keep);
    isToWorldValid = true;  // otherwise the mark would not reach the objects below
    MarkMoved();
    RefreshActive();
}

Object* Object::FindChild(std::string_view path) const {
    const Object* object = this;
    while (!path.empty()) {
        const std::string_view step = path.substr(0, path.find('/'));
        // Removes the step and its slash. "a/b" leaves "b"; the last step has no slash, so the
        // minimum keeps the count within the text. An empty path never enters the loop and yields
        // this object.
        path.remove_prefix(std::min(path.size(), step.size() + 1));
        const auto found = std::find_if(object->children.begin(), object->children.end(),
                                        [&](const auto& child) { return child->name == step; });
        if (found == object->children.end()) return nullptr;
        object = found->get();
    }
    return const_cast<Object*>(object);
}

static std::string PathFromRoot(const Object& object) {
    return object.Parent() ? PathFromRoot(*object.Parent()) + "/" + object.name : object.name;
}

Object& Object::GetChild(std::string_view path) const {
    Object* const found = FindChild(path);
    if (!found) throw std::runtime_error("no node \"" + std::string(path) + "\" in " + PathFromRoot(*this));
    return *found;
}

void Object::ThrowNoComponent(const std::type_info& type) const {
    throw std::runtime_error("no " + TypeName(type) + " on " + PathFromRoot(*this));
}

Object* Object::FindBelow(std::string_view wanted) const {
    for (const auto& child : children) {
        if (child->name == wanted) return child.get();
        // Goes through the whole branch of a child before its next sibling, so a deep match in an
        // earlier branch wins over a direct child further on.
        if (Object* found = child->FindBelow(wanted)) return found;
    }
    return nullptr;
}

int Object::SiblingIndex() const {
    const auto& siblings = parent ? parent->children : scene->roots;
    const auto self =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& o) { return o.get() == this; });
    return static_cast<int>(self - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    auto& siblings = parent ? parent->children : scene->roots;
    const int from = SiblingIndex();
    const int to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    const auto begin = siblings.begin();
    if (from != to) ++scene->treeChanges;
    // Rotating shifts the objects in between by one place and keeps their order. Moving index 0 to
    // 2 turns A B C D into B C A D.
    if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
    if (from > to) std::rotate(begin + to, begin + from, begin + from + 1);
}

/// Numbers this object and everything below it. Returns the next free number.
std::uint32_t Object::NumberFrom(std::uint32_t first) {
    std::uint32_t next = first + 1;
    for (const auto& child : children)
        next = child->NumberFrom(next);
    // The range spans the object and its whole branch. An object with two leaves, numbered from 0,
    // gets {0, 2}, its leaves get {1, 1} and {2, 2}, and 3 is returned.
    placeInTree = {first, next - 1};
    return next;
}

void Object::SetAsLastSibling() {
    // SetSiblingIndex clamps this to the last valid index.
    SetSiblingIndex(std::numeric_limits<int>::max());
}

bool Object::IsBelow(const Object& ancestor) const {
    // The walk starts at the object itself, so an object counts as below itself. The assertion in
    // SetParent thus also rules out an object as its own parent.
    for (const Object* object = this; object; object = object->parent) {
        if (object == &ancestor) return true;
    }
    return false;
}

// ---- Activating and destroying

void Object::SetActive(bool active) {
    if (isActiveSelf == active) return;
    isActiveSelf = active;
    RefreshActive();
}

/// Creates all components first, then enables them. The callbacks may change the tree, so this works on a
/// list of its own. An exception of this object's own components is the caller's; a part below that can't
/// begin goes to the log and must not take the rest of the page with it.
void Object::RefreshActive() {
    const bool active = isActiveSelf && !isDestroyed && (!parent || parent->isActiveInTree);
    if (active == isActiveInTree) return;
    // Holds Refs, tested before each use, because an earlier callback may have ended a component
    // further down the list.
    WorkList<Ref<Component>> changed;
    if (!active) {
        CollectBecomingInactive(changed);
        for (const Ref<Component>& component : changed) {
            // A component that was disabled before may have switched the object on again.
            if (component && component->isRunning && !component->IsActive()) component->Halt();
        }
        return;
    }
    CollectBecomingActive(changed);
    const auto begin = [this](Component& component, void (*call)(Component&)) {
        if (&component.GetObject() != this) return CallGuarded(component, [&] { call(component); });
        call(component);
        return true;
    };
    for (const Ref<Component>& component : changed) {
        if (!component || component->isCreated) continue;
        // Set before the call, so that a nested activation from within OnCreate doesn't create the
        // component a second time.
        component->isCreated = true;
        const bool isWhole = begin(*component, [](Component& made) { made.OnCreate(); });
        // A component whose OnCreate failed is switched off, which makes the loop below pass over
        // it.
        if (!isWhole && component) component->isEnabled = false;
    }
    for (const Ref<Component>& component : changed) {
        // Checked anew for each component: a callback may meanwhile have started it through
        // SetEnabled, or switched it or its object off.
        if (component && !component->isRunning && component->IsActive())
            begin(*component, [](Component& made) { made.Run(); });
    }
}

void Object::CollectBecomingActive(std::vector<Ref<Component>>& found) {
    isActiveInTree = true;
    for (const auto& component : components)
        found.emplace_back(component.get());
    for (const auto& child : children) {
        // A child that is switched off keeps its whole branch out, whatever the switches further
        // down say. The same goes for a copy still being filled, which is marked as destroyed.
        if (child->isActiveSelf && !child->isDestroyed) child->CollectBecomingActive(found);
    }
}

void Object::CollectBecomingInactive(std::vector<Ref<Component>>& found) {
    // Below an inactive object nothing is active, so the branch needs no visit.
    if (!isActiveInTree) return;
    isActiveInTree = false;
    EndRoutinesOf(*this);
    for (const auto& component : components)
        found.emplace_back(component.get());
    for (const auto& child : children)
        child->CollectBecomingInactive(found);
}

void Object::Destroy() {
    // Only queues the object; its flags, its components and its place in the tree stay as they are
    // during this call.
    scene->toDestroy.emplace_back(this);
}

void Object::DestroyNow() {
    if (isDestroyed) return;
    // With this set, RefreshActive works out that the object is inactive, so the running
    // components of the whole branch are halted before the first OnDestroy. It also makes a
    // repeated call return at once.
    isDestroyed = true;
    RefreshActive();
    // A child that is already being destroyed, and whose callbacks have led here, removes itself.
    const auto isStaying = [](const auto& child) { return !child->isDestroyed; };
    while (true) {
        // Searches afresh each time, because DestroyNow erases the child from this list and its
        // callbacks may change the list further. The last child goes first.
        const auto child = std::find_if(children.rbegin(), children.rend(), isStaying);
        if (child == children.rend()) break;
        (*child)->DestroyNow();
    }
    for (std::size_t i = 0; i < components.size(); ++i) {
        Component& component = *components[i];
        if (component.isCreated) CallGuarded(component, [&] { component.OnDestroy(); });
        components[i]->EndLife();
    }
    EndLife();
    auto& siblings = parent ? parent->children : scene->roots;
    const auto self =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& o) { return o.get() == this; });
    // Moved out before the erase, so that the object isn't deleted while its own method runs; the
    // scene then becomes the owner.
    std::unique_ptr<Object> owned = std::move(*self);
    siblings.erase(self);
    scene->Bury(std::move(owned));
}

void Object::MakePersistent() {
    SetParent(nullptr);
    isPersistent = true;
}

// ---- Copies

/// Knows which copy stands for which original.
struct CopyMap {
    RecycledMap<const Referable*, Referable*> counterparts;
    WorkList<std::pair<Component*, Component*>> components;  // original and copy, parents first

    static Referable* Counterpart(const void* map, Referable* original) {
        const auto& counterparts = static_cast<const CopyMap*>(map)->counterparts;
        const auto found = counterparts.find(original);
        // A reference to something inside the copied tree leads to its copy; one to something
        // outside has no entry and keeps pointing to the original.
        return found == counterparts.end() ? original : found->second;
    }
};

namespace {

void CopyFields(const CopyMap& copies) {
    const FieldContext context{nullptr, &CopyMap::Counterpart, &copies};
    FieldList source, target;
    // Runs only after CopyTree has finished, since a field may refer to an object or component
    // that comes later in the tree and needs its counterpart in the map.
    for (const auto& [from, to] : copies.components) {
        const ComponentType* type = TypeOf(*from);
        source.fields.clear();
        target.fields.clear();
        type->visit(source, *from);
        type->visit(target, *to);
        // Fields are paired by position, which works because the same type's visit filled both
        // lists. The loop ends with the shorter one.
        for (std::size_t i = 0; i < source.fields.size() && i < target.fields.size(); ++i) {
            source.fields[i].type->copy(target.fields[i].field, source.fields[i].field, context);
        }
    }
    // A second pass, so that OnFieldsSet finds the fields of the other copied components filled
    // in, too.
    for (const auto& [from, to] : copies.components)
        to->OnFieldsSet();
}

}  // namespace

Object& Object::Clone(Object* newParent) const {
    Object& copy = newParent ? newParent->AddChild(name) : scene->Create(name);
    CopyInto(copy);
    return copy;
}

Object& Object::CloneInto(Scene& otherScene) const {
    Object& copy = otherScene.Create(name);
    CopyInto(copy);
    return copy;
}

/// A copy that can't begin is gone again before the caller hears of it.
void Object::CopyInto(Object& copy) const {
    CopyMap copies;
    CopyTree(copy, copies);
    CopyFields(copies);
    copy.isDestroyed = false;
    // Callbacks during activation may destroy the copy themselves; the Ref is then empty and the
    // handler leaves it alone.
    const Ref<Object> made = copy;
    try {
        copy.RefreshActive();
    } catch (...) {
        if (made) made->DestroyNow();
        throw;
    }
}

void Object::CopyTree(Object& copy, CopyMap& copies) const {
    // AddChild took this flag from the parent. Left on, it would make Attach call OnCreate before
    // the fields are filled.
    copy.isActiveInTree = false;
    copy.isDestroyed = true;  // keeps the copy inactive until all its fields are set
    copies.counterparts[this] = &copy;
    copy.tags = tags;
    copy.layer = layer;
    copy.isActiveSelf = isActiveSelf;
    copy.localPosition = localPosition;
    copy.localRotation = localRotation;
    copy.localScale = localScale;
    for (const auto& component : components) {
        const ComponentType* type = TypeOf(*component);
        if (!type) {
            LogError("a copy of " + name + " lacks a component that has no registered type");
            continue;
        }
        Component& counterpart = type->add(copy);
        counterpart.isEnabled = component->isEnabled;
        copies.counterparts[component.get()] = &counterpart;
        copies.components.emplace_back(component.get(), &counterpart);
    }
    for (const auto& child : children) {
        Object& childCopy = copy.AddChild(child->name);
        child->CopyTree(childCopy, copies);
        // Clearing the mark here doesn't wake the child: its parent is still inactive, and the
        // topmost copy keeps its own mark until CopyInto has copied the fields.
        childCopy.isDestroyed = false;
    }
}

// ---- Place

void Object::SetLocalPosition(Vec2 position) {
    localPosition = position;
    if (rect) rect->TakePlaceOfObject();
    MarkMoved();
}

void Object::SetLocalRotation(float degrees) {
    localRotation = degrees;
    MarkMoved();
}

void Object::SetLocalScale(Vec2 scale) {
    localScale = scale;
    MarkMoved();
}

void Object::SetPosition(Vec2 position) {
    // Under an unturned parent at (10, 5) with scale 2, the world position (14, 5) becomes the
    // local position (2, 0).
    SetLocalPosition(parent ? parent->ToWorld().Inverse() * position : position);
}

float Object::Rotation() const {
    float degrees = localRotation;
    // Plain sum of the angles up to the root, not wrapped: 350 below 20 gives 370. Scales,
    // mirrored ones included, play no part.
    for (const Object* object = parent; object; object = object->parent)
        degrees += object->localRotation;
    return degrees;
}

void Object::SetRotation(float degrees) {
    SetLocalRotation(degrees - (parent ? parent->Rotation() : 0.0f));
}

const Affine& Object::ToWorld() const {
    if (isToWorldValid) return toWorld;
    const Affine local = localRotation == 0.0f
                             ? Affine{{localScale.x, 0.0f}, {0.0f, localScale.y}, localPosition}
                             : Affine::From(localPosition, localRotation, localScale);
    // Asking the parent fills its cache first, so a valid object has only valid ancestors.
    // MarkMoved relies on this when it stops at an object that is already marked.
    toWorld = parent ? parent->ToWorld() * local : local;
    isToWorldValid = true;
    return toWorld;
}

void Object::MarkMoved() {
    if (!isToWorldValid) return;  // marked before, so everything below it is marked, too
    isToWorldValid = false;
    // The listener hears of the first move after a ToWorld; further moves stay silent until the
    // transform is read again.
    if (listener) listener->OnMoved();
    for (const auto& child : children)
        child->MarkMoved();
}

// ---- Layers, tags, components

void Object::SetLayer(ObjectLayer newLayer, bool withChildren) {
    // The exchange yields the old layer, so the listener hears only of a real change.
    if (std::exchange(layer, newLayer) != newLayer && listener) listener->OnKindChanged();
    if (!withChildren) return;
    for (const auto& child : children)
        child->SetLayer(newLayer);
}

bool Object::HasTag(std::string_view tag) const {
    return std::find(tags.begin(), tags.end(), tag) != tags.end();
}

void Object::AddTag(std::string tag) {
    if (!HasTag(tag)) tags.push_back(std::move(tag));
}

void Object::Attach(std::unique_ptr<Component> made) {
    components.push_back(std::move(made));
    // OnCreate may remove the component again or add others, which can move the list's storage;
    // the Ref is tested afterwards instead of an element of the list.
    const Ref<Component> component = components.back().get();
    component->object = this;
    // The flag flips with the first component that overrides a contact callback, so later ones
    // don't tell the listener again. It is set even without a listener.
    if ((component->callbacks & object_detail::CallsContact) && !std::exchange(hearsContacts, true) &&
        listener)
        listener->OnKindChanged();
    if (!isActiveInTree) return;
    component->isCreated = true;
    component->OnCreate();
    // OnCreate may have switched the component off, or already started it through SetEnabled; both
    // cases are left as they are.
    if (component && !component->isRunning && component->IsActive()) component->Run();
}

void Object::Remove(Component& component) {
    const auto found = std::find_if(components.begin(), components.end(),
                                    [&](const auto& other) { return other.get() == &component; });
    if (found == components.end()) return;
    // Halts a running component, so OnDisable comes before OnDestroy. One that was never created
    // gets neither.
    component.SetEnabled(false);
    if (component.isCreated) CallGuarded(component, [&] { component.OnDestroy(); });
    component.EndLife();
    if (static_cast<void*>(rect) == static_cast<void*>(&component)) rect = nullptr;
    // Searched again, because the callbacks above may have changed the list and made the first
    // iterator stale.
    const auto self = std::find_if(components.begin(), components.end(),
                                   [&](const auto& other) { return other.get() == &component; });
    std::unique_ptr<Component> owned = std::move(*self);
    components.erase(self);
    scene->Bury(std::move(owned));
}

// ---- References in texts

Object* FindNode(const FieldContext& context, std::string_view text) {
    // Searches outwards from the owner, so the nearest match wins. Each scope tries its own name,
    // then a path from it, then a name anywhere below. The walk ends at the context's root, or at
    // the top of the tree if there is none.
    for (Object* scope = context.owner ? context.owner : context.root; scope; scope = scope->Parent()) {
        if (text == scope->name || text == ".") return scope;
        if (Object* found = scope->FindChild(text)) return found;
        if (Object* found = scope->FindBelow(text)) return found;
        if (scope == context.root) break;
    }
    return nullptr;
}

std::string NodeText(const Referable* target) {
    const auto* object = dynamic_cast<const Object*>(target);
    // A component is written as the name of its object. A null target fails both casts and gives
    // "none".
    if (const auto* component = dynamic_cast<const Component*>(target)) object = &component->GetObject();
    return object ? object->name : "none";
}
