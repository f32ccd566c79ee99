#pragma once

#include <string_view>

#include "engine/scene/Component.h"

/// Fills the references of a component from the nodes of its object, by name.
namespace NodePath {

/// Every reference in the component's Describe list that is still empty takes the first node of its name,
/// depth first from the component's object. Missing nodes are logged, and empty ones stand in for them. May
/// be called early and again: list items, for instance, may be filled before they were ever active.
void LinkNode(Component& component);
/// The same below another object.
void LinkNode(Component& component, Object& root);
/// For references that say what they are: `ui_title` takes the node "title". Call it before `LinkNode`.
void AutoLinkUI(Component& component);
/// The first object of that name, `parent` included.
Object* FindChild(Object& parent, std::string_view name);

}  // namespace NodePath
