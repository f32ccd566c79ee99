#pragma once

#include <string_view>

#include "engine/scene/Component.h"

/// Fills the references of a component with the nodes of its object, by name.
namespace NodePath {

/// Fills each reference in the component's FIELDS that is still empty with the first node of its name, depth
/// first from the component's object. Missing nodes are logged, and replaced by empty ones. This may be
/// called early and repeatedly: list items, for example, may be filled before they were ever active.
void LinkNode(Component& component);
/// Does the same with the nodes below another object.
void LinkNode(Component& component, Object& root);
/// Fills references that begin with a mark: `ui_title` gets the node "title". Call it before `LinkNode`.
void AutoLinkUI(Component& component);
/// Returns the first object of that name, at or below `parent`; null when there is none.
Object* FindChild(Object& parent, std::string_view name);

}  // namespace NodePath
