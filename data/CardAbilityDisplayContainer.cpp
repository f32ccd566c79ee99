#include "data/CardAbilityDisplayContainer.h"

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"

const CardAbilityDisplayContainer& CardAbilityDisplayContainer::Game() {
    static const CardAbilityDisplayContainer container = {
        FromJson<std::vector<AbilityContainer>>(LoadText("cards/abilities.json"))};
    return container;
}
