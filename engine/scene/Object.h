#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

class RectTransform;
class Scene;
class Sequence;

/// Told about the changes of an object. The physics use it to follow the object.
class ObjectListener {
public:
    /// The object, or a parent, was moved, turned or scaled. Not called again until somebody has read the
    /// object's place.
    virtual void OnMoved() = 0;
    /// The object's layer has changed, or it has begun to listen to contacts.
    virtual void OnKindChanged() = 0;

protected:
    ~ObjectListener() = default;
};

enum class KeepPlace { Local, World };

/// The layers by which physics queries and contacts choose objects.
enum class ObjectLayer {
    Default = 0,
    Water = 4,
    UI = 5,
    Wall = 10,
    Enemy = 11,
    Player = 12,
    Neutrality = 14
};

/// The number of an object in its tree, counted depth first, and the last number below it.
struct TreePlace {
    std::uint32_t first = 0;
    std::uint32_t last = 0;
};

/// A node of the scene's tree: a name, a place, and components that make it something. It is made by
/// `Scene::Create`, `AddChild`, `Clone` or a template, and owned by its parent. Others hold a `Ref<Object>`.
class Object final : public Referable {
public:
    ~Object() override;

    std::string name;

    // The tree
    Object& AddChild(std::string name);
    Object* Parent() const { return parent; }
    /// Null makes it a root of its scene.
    void SetParent(Object* newParent, KeepPlace keep = KeepPlace::World);
    std::size_t ChildCount() const { return children.size(); }
    Object& Child(std::size_t index) const { return *children[index]; }
    /// Follows a path of names from this object down: "panel/btn_close". Returns null when there is no such
    /// node. An empty path is the object itself.
    Object* FindChild(std::string_view path) const;
    /// Does the same for a node that must be there. Throws, naming the path, when it isn't.
    Object& GetChild(std::string_view path) const;
    /// Returns the component of the node at that path, or of this one without a path:
    /// row.Get<Text>("price/amount"). Throws when there is none.
    template <class T>
    T& Get(std::string_view path = {}) const;
    /// Returns the first object of that name below this one, depth first; null when there is none.
    Object* FindBelow(std::string_view name) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsLastSibling();
    bool IsBelow(const Object& ancestor) const;
    /// The place as of the scene's last `NumberTree`.
    TreePlace PlaceInTree() const { return placeInTree; }

    // Activating, destroying, copying
    void SetActive(bool active);
    /// Returns the object's own switch. The object is active only when all its parents are, too.
    bool IsActiveSelf() const { return isActiveSelf; }
    bool IsActive() const { return isActiveInTree; }
    /// Destroys the object at the end of the frame.
    void Destroy();
    void DestroyNow();
    /// Makes a copy below `newParent`; null makes it a root of the scene. References inside the original
    /// point inside the copy.
    Object& Clone(Object* newParent) const;
    /// Makes a copy that is a root of another scene.
    Object& CloneInto(Scene& otherScene) const;
    /// Makes the object a root that stays when another scene is loaded.
    void MakePersistent();
    Scene& GetScene() const { return *scene; }

    // Place: world units, and degrees anticlockwise
    Vec2 LocalPosition() const { return localPosition; }
    void SetLocalPosition(Vec2 position);
    float LocalRotation() const { return localRotation; }
    void SetLocalRotation(float degrees);
    Vec2 LocalScale() const { return localScale; }
    void SetLocalScale(Vec2 scale);
    Vec2 Position() const { return ToWorld().offset; }
    void SetPosition(Vec2 position);
    float Rotation() const;
    void SetRotation(float degrees);
    const Affine& ToWorld() const;
    /// Returns the rectangle of an interface element; null for other objects. It is added like a component:
    /// Add<RectTransform>().
    RectTransform* Rect() const { return rect; }
    void SetListener(ObjectListener* newListener) { listener = newListener; }

    // Layers and tags
    ObjectLayer Layer() const { return layer; }
    void SetLayer(ObjectLayer newLayer, bool withChildren = true);
    bool HasTag(std::string_view tag) const;
    void AddTag(std::string tag);

    // Components
    /// Adds a component. A type with `using Needs = Other;` gets an Other first, when there is none.
    template <std::derived_from<Component> T>
    T& Add();
    /// Returns null when the object has no component of this type, or of one derived from it.
    template <class T>
    T* Find() const;
    /// Searches the object's own components first, then those below it, depth first, inactive ones too.
    template <class T>
    T* FindInChildren() const;
    template <class T>
    RecycledVector<T*> FindAllInChildren() const;
    template <class T>
    T* FindInParents() const;
    void Remove(Component& component);
    /// Returns whether it has ever had a component with a contact callback.
    bool HearsContacts() const { return hearsContacts; }
    const RecycledVector<std::unique_ptr<Component>>& Components() const { return components; }

private:
    friend class Component;
    friend class RectTransform;
    friend class Scene;
    friend class Sequence;
    friend void EndRoutinesOf(Object& owner);

    Object(Scene& scene, std::string name);
    void Attach(std::unique_ptr<Component> component);
    [[noreturn]] void ThrowNoComponent(const std::type_info& type) const;
    void RefreshActive();
    void CollectBecomingActive(std::vector<Ref<Component>>& found);
    void CollectBecomingInactive(std::vector<Ref<Component>>& found);
    void MarkMoved();
    std::uint32_t NumberFrom(std::uint32_t first);
    void CopyInto(Object& copy) const;
    void CopyTree(Object& copy, struct CopyMap& copies) const;

    Scene* scene;
    Object* parent = nullptr;
    RecycledVector<std::unique_ptr<Object>> children;
    RecycledVector<std::unique_ptr<Component>> components;
    RecycledVector<std::string> tags;
    RectTransform* rect = nullptr;
    ObjectListener* listener = nullptr;
    Sequence* firstRoutine = nullptr;

    Vec2 localPosition;
    Vec2 localScale{1.0f, 1.0f};
    float localRotation = 0.0f;
    mutable Affine toWorld;
    mutable bool isToWorldValid = false;

    TreePlace placeInTree;
    ObjectLayer layer = ObjectLayer::Default;
    bool isActiveSelf = true;
    bool isActiveInTree = false;
    bool isDestroyed = false;
    bool isPersistent = false;
    bool hearsContacts = false;
};

#include "engine/scene/ObjectTemplates.inl"
