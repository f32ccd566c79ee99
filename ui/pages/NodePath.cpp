#include "ui/pages/NodePath.h"

#include "engine/base/Log.h"
#include "engine/base/Registration.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Guarded.h"
#include "engine/ui/Image.h"

namespace {

class NodeLinker final : public FieldVisitor {
public:
    NodeLinker(Component& component, Object& root) : component(component), context{&root} {}

    void Field(std::string_view name, void* field, const FieldType& type) override {
        if (!type.isReference || type.toText(field) != Unset) return;
        Object* first = name.find('/') == name.npos ? NodePath::FindChild(*context.root, name)
                                                    : context.root->FindChild(name);
        if (first && type.fromText(field, ".", FieldContext{first})) return;
        LogError(TypeName(typeid(component)) + " finds no node \"" + std::string(name) + "\" in " +
                 context.root->name);
        AddStandIn(name, field, type);
    }

private:
    /// Makes an empty node with the wanted component, so that a page with a misspelt name still works.
    void AddStandIn(std::string_view name, void* field, const FieldType& type) {
        constexpr std::string_view Before = "Ref<", After = ">";
        std::string wanted = TypeName(*type.info);
        wanted = wanted.substr(Before.size(), wanted.size() - Before.size() - After.size());
        if (wanted == TypeName(typeid(component))) return;  // it would need one itself, without end
        Object* node = NodePath::FindChild(*context.root, name);
        if (!node) node = &context.root->AddChild(std::string(name));
        if (!node->Rect()) node->Add<RectTransform>();
        if (wanted == "Button" && !node->Find<Image>()) node->Add<Image>();
        // A component of the game may lack its own nodes here, and then rests.
        if (const ComponentType* known = FindComponentType(wanted))
            CallGuarded(wanted, [&] { known->add(*node); });
        type.fromText(field, name, context);
    }

    static constexpr std::string_view Unset = "none";  // how templates write an empty reference

    Component& component;
    FieldContext context;
};

class PrefixLinker final : public FieldVisitor {
public:
    explicit PrefixLinker(Component& component) : component(component) {}

    void Field(std::string_view name, void* field, const FieldType& type) override {
        constexpr std::string_view Mark = "ui_";
        if (!type.isReference || name.find(Mark) == name.npos) return;
        std::string wanted(name);
        for (std::size_t at = wanted.find(Mark); at != wanted.npos; at = wanted.find(Mark, at))
            wanted.erase(at, Mark.size());
        Object* const node = NodePath::FindChild(component.GetObject(), wanted);
        if (!node || !type.fromText(field, ".", FieldContext{node}))
            LogWarning("window " + TypeName(typeid(component)) + ",can not find：" + wanted);
    }

private:
    Component& component;
};

}  // namespace

void NodePath::LinkNode(Component& component) {
    LinkNode(component, component.GetObject());
}

void NodePath::LinkNode(Component& component, Object& root) {
    const ComponentType* type = TypeOf(component);
    if (!type)
        return LogError(TypeName(typeid(component)) +
                        " has no REGISTER_COMPONENT line: its nodes stay unbound");
    NodeLinker linker(component, root);
    type->visit(linker, component);
}

void NodePath::AutoLinkUI(Component& component) {
    PrefixLinker linker(component);
    if (const ComponentType* type = TypeOf(component)) type->visit(linker, component);
}

Object* NodePath::FindChild(Object& parent, std::string_view name) {
    return parent.name == name ? &parent : parent.FindBelow(name);
}
