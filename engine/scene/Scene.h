#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// The tree of all objects, and the callbacks of their components. The frame loop calls the Run functions;
/// their order is written there and nowhere else.
class Scene {
public:
    /// A storage never runs and is never the current scene. Templates are kept in one.
    enum class Use { Play, Storage };

    explicit Scene(Use use = Use::Play);
    ~Scene();
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;

    /// Makes a new root object.
    Object& Create(std::string name);
    std::size_t RootCount() const { return roots.size(); }
    Object& Root(std::size_t index) const { return *roots[index]; }
    /// Returns the first object of that name, depth first; null when there is none. Inactive ones count only
    /// when asked for.
    Object* FindObject(std::string_view name, bool inactiveToo = false) const;
    template <class T>
    T* FindComponent() const {
        for (const auto& root : roots) {
            if (T* found = root->FindInChildren<T>()) return found;
        }
        return nullptr;
    }
    /// Destroys everything but the persistent objects. The next scene is then built in the emptied tree.
    void Clear();

    /// Grows whenever an object is added or moved within the tree, so that painters know when to sort again.
    std::uint64_t TreeChanges() const { return treeChanges; }
    /// Gives every object its `PlaceInTree`.
    void NumberTree();

    void RunFixedStep();
    void RunStarts();
    void RunFrame();
    void RunLateFrame();
    void RunDestructions();

private:
    friend class Object;
    friend class Component;

    /// Components in the order in which they became active. One that leaves becomes null until the next walk
    /// of the list has ended.
    struct CallbackList {
        std::vector<Component*> members;
        bool hasHoles = false;

        void Remove(Component& component);
        template <class Call>
        void Run(Call call);
    };

    void Enter(Component& component);
    void Leave(Component& component);
    void Bury(std::unique_ptr<Object> object) { graveyard.push_back(std::move(object)); }
    void Bury(std::unique_ptr<Component> component) { componentGraveyard.push_back(std::move(component)); }

    RecycledVector<std::unique_ptr<Object>> roots;
    std::uint64_t treeChanges = 0;
    CallbackList starts;
    CallbackList frames;
    CallbackList fixedSteps;
    std::array<CallbackList, static_cast<std::size_t>(LatePhase::Count)> lateFrames;
    std::vector<Ref<Object>> toDestroy;
    // Objects that were destroyed in this frame. One of their callbacks may still be running, so they are
    // freed at its end.
    std::vector<std::unique_ptr<Object>> graveyard;
    std::vector<std::unique_ptr<Component>> componentGraveyard;
};

/// Returns the scene that runs now: the one that was made last.
Scene& CurrentScene();
/// Returns null before the first scene was made and after the last one was destroyed.
Scene* FindCurrentScene();
