#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

/// One line of a card's abilities; `AbilityIcon` 4001 + abilityId has its name.
struct AbilityItem {
    int abilityId = 0;
    bool isUp = false;  // grows with the card's level
};
template <class Visitor>
void Describe(Visitor& visitor, AbilityItem& item) {
    visitor("abilityId", item.abilityId);
    visitor("isUp", item.isUp);
}

struct AbilityContainer {
    std::string desc;  // whose it is, for the reader of the file
    std::vector<AbilityItem> abilityItems;
};
template <class Visitor>
void Describe(Visitor& visitor, AbilityContainer& container) {
    visitor("desc", container.desc);
    visitor("abilityItems", container.abilityItems);
}

/// What the cards tell of their traps: content/cards/abilities.json.
struct CardAbilityDisplayContainer {
    std::vector<AbilityContainer> Containers;  // in the order of TrapType

    /// Read on first use.
    static const CardAbilityDisplayContainer& Game();
};
