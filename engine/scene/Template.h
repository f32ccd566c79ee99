#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/time/Tasks.h"

// Templates of objects: content/pages/*.xml and content/objects/*.xml, described in docs/architecture.md and
// docs/pages.md. An address is the file's name ("ConfirmView"), or its path below content/ without ".xml".

/// Returns the template's prototype, which never runs and is read on first use. Faults are logged with file
/// and line. Throws std::runtime_error when there is no such template, or it can't be read at all: whatever
/// stood in for it would lack what its callers count on.
const Object& LoadTemplate(std::string_view address);
/// Tells whether there is such a template and it can be read, for callers that go on without it.
bool HasTemplate(std::string_view address);

/// Makes a copy below `parent`, or at the top of the current scene. All its components are created, then
/// enabled, before this returns; they start before their first frame.
Object& Instantiate(std::string_view address, Object* parent = nullptr);
/// Makes the copy in the next frame. The result is null when `parent` is gone by then.
Task<Ref<Object>> InstantiateLater(std::string address, Ref<Object> parent = {});

template <class T>
T* InstantiateAs(std::string_view address, Object* parent = nullptr) {
    return Instantiate(address, parent).template FindInChildren<T>();
}

/// Forgets the templates that can't be read, so that their next use tries again. Returns the files at fault,
/// without those that only include one of them.
std::vector<std::string> ForgetUnreadableTemplates();
/// Forgets all prototypes. They are read again on their next use.
void ForgetTemplates();
/// Reads templates again whose files have changed, and updates their copies in the scene. Does nothing unless
/// the game runs from its sources. Cheap enough for every frame.
void ReloadChangedTemplates();
