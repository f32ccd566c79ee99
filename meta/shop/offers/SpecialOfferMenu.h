#pragma once

#include <span>

#include "data/GameTypes.h"
#include "engine/base/Describe.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

struct Sprite;

/// An icon with a clock that opens the card-assist pack of one trap: the template `SpecialOfferMenu`.
class SpecialOfferMenu final : public Component {
public:
    /// By the card's grade, from 1 on; for another grade the icon stays.
    void SetSprite(std::span<const Sprite* const> specialOfferIcons);
    void OnCreate() override;

    TrapType cardType = TrapType::Dart;

private:
    void OnBtnClick();

    FIELDS(SpecialOfferMenu, cardType);
};
REGISTER_COMPONENT(SpecialOfferMenu);
