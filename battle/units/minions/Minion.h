#pragma once

#include "battle/units/Unit.h"

/// Fights for the player, and never far from the place where it was put. It heals by itself.
class Minion : public Unit {
public:
    /// Shares on top of its row's health and attack; it is whole afterwards.
    void UpdateAbility(float hpMultiplier, float atkMultiplier);
    /// Its place; it moves with the map.
    Vec2 GenPoint() const;
    /// False when its figure has no such skin.
    bool SetSkin(std::string_view skinName);

    void OnFrame() override;

protected:
    /// In place of `Init`. `recoverShare`: of its health, a second.
    void InitMinion(const UnitSheet& sheet, Vec2 position, float hpMultiplier, float atkMultiplier,
                    float recoverShare);
    /// One step after a target that is out of reach; false when it gives that up.
    virtual bool Chase() = 0;
    /// Takes one foe after the other for its target, at most `leash` from its place, until `isGoodEnough`.
    void ScoutAroundHome(float leash, const std::function<bool(const IHittable&)>& isGoodEnough);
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
