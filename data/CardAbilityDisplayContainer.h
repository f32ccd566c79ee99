#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

/// One line in a card's list of abilities. Its name is in the `AbilityIcon` row 4001 + abilityId.
struct AbilityItem {
    int abilityId = 0;
    bool isUp = false;  // grows with the card's level

    FIELDS(AbilityItem, abilityId, isUp);
};
struct AbilityContainer {
    std::string desc;  // names the trap, for people who read the file
    std::vector<AbilityItem> abilityItems;

    FIELDS(AbilityContainer, desc, abilityItems);
};
/// The lists of abilities that the trap cards show, from content/cards/abilities.json.
struct CardAbilityDisplayContainer {
    std::vector<AbilityContainer> Containers;  // in the order of TrapType

    /// Reads the file at the first call.
    static const CardAbilityDisplayContainer& Game();
};
