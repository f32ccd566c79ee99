#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Registration.h"

/// The pages that open by themselves when players get further: level-ups, unlocked features, the newcomer
/// packs. A script plays without them unless it asks for them, so that it doesn't depend on what a level pays
/// or unlocks.
struct Notices {
    static inline bool areShown = true;

    static Notices* FindInstance() {
        static Notices notices;
        return &notices;
    }
};

template <class Visitor>
void Describe(Visitor& visitor, Notices&) {
    visitor("areShown", Notices::areShown);
}
REGISTER_ROOT(Notices);
