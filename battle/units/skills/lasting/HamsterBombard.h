#pragma once

#include "battle/units/skills/BaseBomb.h"
#include "engine/time/Tasks.h"

/// Shells the first enemy in its area; without one, random tiles of it.
class HamsterBombard final : public BaseBomb {
private:
    void Launch() override;
    Routine Bombard();
    void Shoot();
    Vec2 DrawTilePlace() const;
};
REGISTER_COMPONENT(HamsterBombard);
