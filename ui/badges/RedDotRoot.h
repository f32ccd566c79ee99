#pragma once

#include <string_view>

#include "core/SingletonComponent.h"
#include "engine/base/Describe.h"

/// Base of a group of badges, which adds its nodes to the `RedDotSystem`. A group needs its line
/// REGISTER_COMPONENT(RedDot_Store_Root), and a place in the order that RedDotRoot.cpp lists.
class RedDotGroup : public Component {
public:
    virtual void Init() = 0;

    FIELDS(RedDotGroup);
};

/// Holds all groups of badges, and refreshes the badges that depend on gold, gems, cards, gears and talent
/// points.
class RedDotRoot final : public SingletonComponent<RedDotRoot> {
public:
    void Init();
    /// Refreshes a badge and all above it. Features usually call this.
    void UpdateRedDotState(std::string_view key);

    void UpdateTrapAndRole();
    void UpdateGearNode();
    void UpdateTalent();
    void UpdateGemNode();

private:
    bool isListening = false;
};
