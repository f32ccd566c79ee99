#pragma once

#include <string>
#include <string_view>

#include "engine/time/Tasks.h"

// Object templates: content/pages/*.xml and content/objects/*.xml, described in docs/architecture.md and
// docs/pages.md. An address is the file's name ("ConfirmView"), or its path below content/ without ".xml".

/// The template's sleeping prototype, read on first use. Faults are logged with file and line; a template
/// that can't be read, or isn't there, gives a visible stand-in.
const Object& LoadTemplate(std::string_view address);
bool HasTemplate(std::string_view address);

/// A copy below `parent`, or at the top of the current scene. All its components are created, then enabled,
/// before this returns; they start before their first frame.
Object& Instantiate(std::string_view address, Object* parent = nullptr);
/// The same on the next frame; none when `parent` has gone meanwhile.
Task<Ref<Object>> InstantiateLater(std::string address, Ref<Object> parent = {});

template <class T>
T* InstantiateAs(std::string_view address, Object* parent = nullptr) {
    return Instantiate(address, parent).template FindInChildren<T>();
}

/// Forgets all prototypes; they are read again on their next use.
void ForgetTemplates();
/// While the game runs from its sources: reads changed templates again and brings what stands in the scene up
/// to date. Cheap enough for every frame.
void ReloadChangedTemplates();
