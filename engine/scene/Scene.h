#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// The tree of everything that is there, and the callbacks of its components. The frame loop calls the Run
/// functions; their order is written there, once.
class Scene {
public:
    /// A storage never runs and is never the current scene; templates sleep in one.
    enum class Use { Play, Storage };

    explicit Scene(Use use = Use::Play);
    ~Scene();
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;

    /// A new root object.
    Object& Create(std::string name);
    std::size_t RootCount() const { return roots.size(); }
    Object& Root(std::size_t index) const { return *roots[index]; }
    /// The first object of that name, depth first; active ones only unless asked otherwise.
    Object* FindObject(std::string_view name, bool inactiveToo = false) const;
    template <class T>
    T* FindComponent() const {
        for (const auto& root : roots) {
            if (T* found = root->FindInChildren<T>()) return found;
        }
        return nullptr;
    }
    /// Ends everything but the persistent objects; the next scene is then built in the emptied tree.
    void Clear();

    /// Grows whenever an object comes or moves within the tree, so that painters know when to sort again.
    std::uint64_t TreeChanges() const { return treeChanges; }
    /// Gives all objects their `PlaceInTree`.
    void NumberTree();

    void RunFixedStep();
    void RunStarts();
    void RunFrame();
    void RunLateFrame();
    void RunDestructions();

private:
    friend class Object;
    friend class Component;

    /// Components in the order in which they became active. One that leaves while the list is walked leaves a
    /// hole.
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
    // Destroyed within a callback that may still be running; freed at the end of the frame.
    std::vector<std::unique_ptr<Object>> graveyard;
    std::vector<std::unique_ptr<Component>> componentGraveyard;
};

/// The scene that runs now: the youngest one alive.
Scene& CurrentScene();
/// None before the first and after the last.
Scene* FindCurrentScene();
