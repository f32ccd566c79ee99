#pragma once

#include <span>

#include "data/GameTypes.h"
#include "engine/base/Describe.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

struct Sprite;

/// An icon with a clock, from the template `SpecialOfferMenu`. It opens the card-assist pack of one trap.
class SpecialOfferMenu final : public Component {
public:
    /// Chooses the icon by the card's grade, from 1 on. For any other grade the icon stays the same.
    void SetSprite(std::span<const Sprite* const> specialOfferIcons);
    void OnCreate() override;

    TrapType cardType = TrapType::Dart;

private:
    void OnBtnClick();

    FIELDS(SpecialOfferMenu, cardType);
};
REGISTER_COMPONENT(SpecialOfferMenu);
