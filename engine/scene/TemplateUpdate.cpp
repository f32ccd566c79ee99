/*
 * Carries the changes between two prototypes of a template over to a live copy by walking three
 * trees together. MatchTrees pairs objects by name and components by type, applies changes of
 * place, destroys and clones children, and fills `counterparts` and `components`. Only then does
 * CopyChanges go through the collected components, because a field may refer to something that the
 * walk reaches late. Differences are sought between the two prototypes, not between prototype and
 * copy, which is how the game's own changes survive.
 */
#include "engine/scene/TemplateUpdate.h"

#include <unordered_map>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

namespace {

/// The same object or component in the copy and in both prototypes.
template <class T>
struct Match {
    T* instance;
    const T* before;  // null when the template didn't have it before
    const T* now;
};

/// Returns the child of `otherParent` with the same name. When several children share a name, their order
/// decides.
Object* FindTwin(const Object& child, const Object& otherParent) {
    // The child must be among its parent's children, since the loop below has no other end.
    const Object& parent = *child.Parent();
    int skipped = 0;
    for (std::size_t i = 0; &parent.Child(i) != &child; ++i)
        skipped += parent.Child(i).name == child.name;
    for (std::size_t i = 0; i < otherParent.ChildCount(); ++i) {
        Object& twin = otherParent.Child(i);
        // Only children of the same name count down. After two earlier siblings named "leaf",
        // `skipped` is 2, so the third "leaf" of the other parent is the twin.
        if (twin.name == child.name && skipped-- == 0) return &twin;
    }
    return nullptr;
}

// Pairs by type and order: the second component of a type matches the second one of that type in
// the other object.
Component* FindTwin(const Component& component, const Object& other) {
    const ComponentType* type = TypeOf(component);
    int skipped = 0;
    for (const auto& before : component.GetObject().Components()) {
        if (before.get() == &component) break;
        skipped += TypeOf(*before) == type;
    }
    for (const auto& twin : other.Components()) {
        if (TypeOf(*twin) == type && skipped-- == 0) return twin.get();
    }
    return nullptr;
}

class Update {
public:
    Update(Object& instance, const Object& before, const Object& now) {
        MatchTrees(instance, before, now);
        for (const auto& match : components)
            CopyChanges(match);
    }

private:
    void MatchTrees(Object& instance, const Object& before, const Object& now) {
        counterparts[&now] = &instance;
        CopyPlace(instance, before, now);
        for (const auto& component : now.Components())
            MatchComponent(*component, instance, before);
        for (std::size_t i = 0; i < before.ChildCount(); ++i) {
            Object* gone = FindTwin(before.Child(i), now) ? nullptr : FindTwin(before.Child(i), instance);
            if (gone) gone->Destroy();
        }
        for (std::size_t i = 0; i < now.ChildCount(); ++i) {
            const Object& child = now.Child(i);
            const Object* childBefore = FindTwin(child, before);
            Object* there = FindTwin(child, instance);
            // A child in both the copy and the old prototype is compared further; one in neither
            // is new and gets cloned. Otherwise the game has removed the child or made one of that
            // name itself, and nothing happens.
            if (there && childBefore) MatchTrees(*there, *childBefore, child);
            if (!there && !childBefore) child.Clone(&instance).SetSiblingIndex(static_cast<int>(i));
        }
    }

    void MatchComponent(const Component& component, Object& instance, const Object& before) {
        const ComponentType* type = TypeOf(component);
        const Component* componentBefore = FindTwin(component, before);
        Component* there = FindTwin(component, instance);
        if (!there && componentBefore) return;  // the game has removed it
        if (!there) there = &type->add(instance);
        counterparts[&component] = there;
        // Without a counterpart in `before`, the component gets all fields of the new prototype.
        components.push_back({there, componentBefore, &component});
    }

    // If the scale was 1 in both prototypes and the game has set 2, it stays 2. If the new
    // prototype says 3, the copy gets 3, whatever the game had set.
    static void CopyPlace(Object& instance, const Object& before, const Object& now) {
        if (before.IsActiveSelf() != now.IsActiveSelf()) instance.SetActive(now.IsActiveSelf());
        if (before.LocalRotation() != now.LocalRotation()) instance.SetLocalRotation(now.LocalRotation());
        if (before.LocalScale() != now.LocalScale()) instance.SetLocalScale(now.LocalScale());
        const bool isMoved = !now.Rect() && before.LocalPosition() != now.LocalPosition();
        if (isMoved) instance.SetLocalPosition(now.LocalPosition());
    }

    void CopyChanges(const Match<Component>& match) {
        const ComponentType* type = TypeOf(*match.now);
        FieldList there, now, before;
        type->visit(there, *match.instance);
        type->visit(now, const_cast<Component&>(*match.now));
        if (match.before) type->visit(before, const_cast<Component&>(*match.before));
        const FieldContext context{nullptr, &Counterpart, &counterparts};
        bool isChanged = false;
        for (std::size_t i = 0; i < now.fields.size(); ++i) {
            const auto& [field, fieldType] = now.fields[i];
            // Fields are paired by index, so visit must list them in the same order for each
            // component of a type.
            if (match.before && fieldType->toText(field) == fieldType->toText(before.fields[i].field))
                continue;
            fieldType->copy(there.fields[i].field, field, context);
            isChanged = true;
        }
        // Called once, after the last field, so that the component doesn't react to a half-copied
        // state.
        if (isChanged) match.instance->OnFieldsSet();
    }

    // Turns a reference into the new prototype into one to the copy. What isn't in the map gives
    // null.
    static Referable* Counterpart(const void* map, Referable* original) {
        const auto& known = *static_cast<const std::unordered_map<const Referable*, Referable*>*>(map);
        const auto found = known.find(original);
        return found == known.end() ? nullptr : found->second;
    }

    std::unordered_map<const Referable*, Referable*> counterparts;  // from the new prototype to the copy
    std::vector<Match<Component>> components;
};

}  // namespace

void UpdateInstance(Object& instance, const Object& before, const Object& now) {
    Update(instance, before, now);
}
