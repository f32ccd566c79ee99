/*
 * Keeps a scene's root objects and walks the lists of components that want callbacks. Components
 * come and go through Enter and Leave, also in the middle of a walk, so a list is read by index,
 * and a leaver is replaced by null until the walk is over. Destroyed objects are freed last, in
 * RunDestructions, because one of their callbacks may still be on the stack.
 */
#include "engine/scene/Scene.h"

#include <algorithm>
#include <cassert>

#include "engine/scene/Guarded.h"

using namespace object_detail;

namespace {
// A stack of the playing scenes; the last one is current.
std::vector<Scene*> scenes;
}

Scene& CurrentScene() {
    assert(!scenes.empty());
    return *scenes.back();
}
Scene* FindCurrentScene() {
    return scenes.empty() ? nullptr : scenes.back();
}

Scene::Scene(Use use) {
    if (use == Use::Play) scenes.push_back(this);
}

Scene::~Scene() {
    // The scene stays listed until its roots are gone, so code that runs during their destruction
    // can still call CurrentScene. The loop counts on DestroyNow to take the root out of `roots`.
    while (!roots.empty())
        roots.back()->DestroyNow();
    std::erase(scenes, this);
}

Object& Scene::Create(std::string name) {
    roots.push_back(std::unique_ptr<Object>(new Object(*this, std::move(name))));
    roots.back()->isActiveInTree = true;
    ++treeChanges;
    return *roots.back();
}

Object* Scene::FindObject(std::string_view name, bool inactiveToo) const {
    const auto find = [&](const auto& self, Object& object) -> Object* {
        if (!inactiveToo && !object.IsActive()) return nullptr;
        if (object.name == name) return &object;
        for (std::size_t i = 0; i < object.ChildCount(); ++i) {
            if (Object* found = self(self, object.Child(i))) return found;
        }
        return nullptr;
    };
    for (const auto& root : roots) {
        if (Object* found = find(find, *root)) return found;
    }
    return nullptr;
}

void Scene::NumberTree() {
    std::uint32_t next = 0;
    for (const auto& root : roots)
        next = root->NumberFrom(next);
}

void Scene::Clear() {
    // DestroyNow changes `roots`, and destroying one root may take another with it, so the roots
    // are gathered first, as Refs, which turn null.
    std::vector<Ref<Object>> leaving;
    for (const auto& root : roots) {
        if (!root->isPersistent) leaving.push_back(root.get());
    }
    for (const Ref<Object>& root : leaving) {
        if (root) root->DestroyNow();
    }
    RunDestructions();
}

void Scene::CallbackList::Remove(Component& component) {
    const auto found = std::find(members.rbegin(), members.rend(), &component);
    if (found == members.rend()) return;
    *found = nullptr;
    hasHoles = true;
}

template <class Call>
void Scene::CallbackList::Run(Call call) {
    // At i = 0 component 6 is fetched; at i = 3 its object's address is read from it and the
    // object is fetched; at i = 6 it runs.
    constexpr std::size_t Ahead = 3;  // a crowd doesn't fit into the processor's cache
    // Components that join during this walk wait for the next one.
    const std::size_t count = members.size();
    for (std::size_t i = 0; i < count; ++i) {
        if (i + 2 * Ahead < count) __builtin_prefetch(members[i + 2 * Ahead]);
        if (i + Ahead < count && members[i + Ahead]) __builtin_prefetch(&members[i + Ahead]->GetObject());
        if (Component* member = members[i]) CallGuarded(*member, [&] { call(*member); });
    }
    if (!hasHoles) return;
    std::erase(members, nullptr);
    hasHoles = false;
}

void Scene::Enter(Component& component) {
    if ((component.callbacks & CallsStart) && !component.isStarted) starts.members.push_back(&component);
    if (component.callbacks & CallsFrame) frames.members.push_back(&component);
    if (component.callbacks & CallsFixedStep) fixedSteps.members.push_back(&component);
    if (component.callbacks & CallsLateFrame) lateFrames[component.latePhase].members.push_back(&component);
}

void Scene::Leave(Component& component) {
    if ((component.callbacks & CallsStart) && !component.isStarted) starts.Remove(component);
    if (component.callbacks & CallsFrame) frames.Remove(component);
    if (component.callbacks & CallsFixedStep) fixedSteps.Remove(component);
    if (component.callbacks & CallsLateFrame) lateFrames[component.latePhase].Remove(component);
}

void Scene::RunStarts() {
    // An OnStart may create further objects, which start before the same frame, too.
    for (std::size_t i = 0; i < starts.members.size(); ++i) {
        Component* component = starts.members[i];
        if (!component) continue;
        // Set before the call: should OnStart deactivate the component, Leave and Enter then don't
        // touch the start list for it.
        component->isStarted = true;
        CallGuarded(*component, [&] { component->OnStart(); });
    }
    starts.members.clear();
    starts.hasHoles = false;
}

void Scene::RunFixedStep() {
    fixedSteps.Run([](Component& component) { component.OnFixedStep(); });
}

void Scene::RunFrame() {
    frames.Run([](Component& component) { component.OnFrame(); });
}

void Scene::RunLateFrame() {
    for (CallbackList& phase : lateFrames) {
        phase.Run([](Component& component) { component.OnLateFrame(); });
    }
}

void Scene::RunDestructions() {
    // Counted by index, as a destruction may queue further objects, which then go in the same
    // walk.
    for (std::size_t i = 0; i < toDestroy.size(); ++i) {
        if (toDestroy[i]) toDestroy[i]->DestroyNow();
    }
    toDestroy.clear();
    graveyard.clear();
    componentGraveyard.clear();
}
