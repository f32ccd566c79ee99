#pragma once

#include "battle/units/Unit.h"

/// A unit that fights for the player, never far from the place where it was put. It heals by itself.
class Minion : public Unit {
public:
    /// Sets health and attack to those of its row and these shares more, and heals it fully.
    void UpdateAbility(float hpMultiplier, float atkMultiplier);
    /// Returns the place where it was put, which moves with the map.
    Vec2 GenPoint() const;
    /// Returns false when its figure has no such skin.
    bool SetSkin(std::string_view skinName);

    void OnFrame() override;

protected:
    /// Must be called in place of `Init`. `recoverShare`: the share of its health that it recovers in a
    /// second.
    void InitMinion(const UnitSheet& sheet, Vec2 position, float hpMultiplier, float atkMultiplier,
                    float recoverShare);
    /// Makes one step after a target that is out of reach; returns false when it gives the target up.
    virtual bool Chase() = 0;
    /// Takes one foe after the other as its target, none farther than `leash` from its place, until
    /// `isGoodEnough`.
    void ScoutAroundHome(float leash, const std::function<bool(IHittable&)>& isGoodEnough);
    void StepTowards(Vec2 goal);

    void SetInitAnimation() override;
    void IdleStateEnter() override;
    void IdleStateHandle() override;
    void MoveStateEnter() override;
    void MoveStateHandle() override;
    void HandleEvent(std::string_view event) override;

private:
    void WalkHome();

    Ref<TileBase> genTile;
    Vec2 genTileOffset;
    float recoverMultiplier = 0.0f;
};
