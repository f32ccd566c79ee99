#pragma once

#include "battle/units/skills/lures/LureBomb.h"

/// A ticking doll whose blast hurts and pushes.
class DecoyBomb final : public LureBomb {
public:
    int AllureValue() const override;
    void OnFrame() override;

private:
    void Init() override;
    void OnHit(IHittable& target) override;
};
REGISTER_COMPONENT(DecoyBomb);
