#pragma once

#include <string_view>

#include "engine/scene/Component.h"

class RecycleParticle;
class Unit;

/// Something that equipment has left on a unit. It is a component of the unit's object until it is switched
/// off or the unit leaves the field, and takes its effect along.
class UnitAffliction : public Component {
public:
    void OnCreate() override;
    void OnDisable() override;

protected:
    /// Shows an effect that stays on the unit.
    void Show(std::string_view effectName);

    Unit* unit = nullptr;

private:
    Ref<RecycleParticle> effect;
};
