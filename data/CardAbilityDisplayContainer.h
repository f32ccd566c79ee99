#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

/// One line of a card's abilities; `AbilityIcon` 4001 + abilityId has its name.
struct AbilityItem {
    int abilityId = 0;
    bool isUp = false;  // grows with the card's level

    FIELDS(AbilityItem, abilityId, isUp);
};
struct AbilityContainer {
    std::string desc;  // whose it is, for the reader of the file
    std::vector<AbilityItem> abilityItems;

    FIELDS(AbilityContainer, desc, abilityItems);
};
/// What the cards tell of their traps: content/cards/abilities.json.
struct CardAbilityDisplayContainer {
    std::vector<AbilityContainer> Containers;  // in the order of TrapType

    /// Read on first use.
    static const CardAbilityDisplayContainer& Game();
};
