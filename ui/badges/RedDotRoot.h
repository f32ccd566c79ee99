#pragma once

#include <string_view>

#include "core/SingletonComponent.h"

/// One group of badges: registers its nodes with the `RedDotSystem`. It becomes part of the tree by its line
/// REGISTER_COMPONENT(RedDot_Store_Root), in the order that RedDotRoot.cpp lists.
class RedDotGroup : public Component {
public:
    virtual void Init() = 0;

    template <class Visitor>
    friend void Describe(Visitor&, RedDotGroup&) {}
};

/// Holds all groups of badges, and refreshes those that follow from gold, cards, gears and talents.
class RedDotRoot final : public SingletonComponent<RedDotRoot> {
public:
    void Init();
    /// The usual way for features: the badge and all above it.
    void UpdateRedDotState(std::string_view key);
    /// None while the group isn't there.
    template <class Group>
    Group* FindGroup() const {
        return GetObject().Find<Group>();
    }

    void UpdateTrapAndRole();
    void UpdateGearNode();
    void UpdateTalent();

    void OnDestroy() override;

private:
    bool isListening = false;
};
