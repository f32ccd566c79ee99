#pragma once

#include "battle/traps/types/lightning/ILightningLauncher.h"
#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

/// An orb that follows the nearest enemy and strikes around itself.
class CircleLightning final : public BaseBomb, public ILightningLauncher {
public:
    // A bolt strikes one enemy and never leaps on to another.
    Component& DependenceObject() override { return *this; }
    int LaunchCount() const override { return 0; }
    void SetLaunchCount(int) override {}
    Unit* FindAttackObject(int, Vec2) override { return nullptr; }
    void EndLightning() override {}
    void ClearRecord() override {}

    void OnFrame() override;
    void OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) override;

private:
    Unit* FindNearest() const;

    Ref<Unit> destination;
    float sinceStrike = 0.0f;  // seconds
};
REGISTER_COMPONENT(CircleLightning);
