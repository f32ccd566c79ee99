#pragma once

#include <optional>

#include "battle/IHittable.h"
#include "battle/map/tiles/Tile.h"
#include "battle/units/UnitHpBar.h"
#include "core/pools/IRecycle.h"
#include "engine/time/Tasks.h"

/// A wall or floor that can be broken. A broken wall becomes floor, a broken floor a hole.
class Tile_Destroyable final : public Tile, public IHittable, public IRecycle {
public:
    /// Must be called after the tile has got its type.
    void Init();

    Component& DependenceObject() override { return *this; }
    int UniqueId() const override { return uniqueId; }
    float CurrentHp() const override { return curDurable; }
    float MaxHp() const override { return levelDurable; }
    float DurableProgress() const { return curDurable / levelDurable; }
    bool IsDie() const override { return curDurable <= 0.0f || !GetObject().IsActive(); }
    bool IsTargetable() const override { return isUnitATKTarget; }
    void SetTargetable(bool isTargetable) override;
    CampType GetCampType() const override { return CampType::Player; }
    Vec2 RealPosition() const override { return GetObject().Position(); }
    Vec2 RootPosition() const override { return GetObject().Position(); }
    float BeAttackDisance() const override { return MapConstants::TileHalfSize; }
    void BeAttack(float damageValue, UnitDeathReason reason, IHittable* source = nullptr,
                  const TrapEntityIDAndAttackTime* trap = nullptr, bool overrideHitParticleRate = false,
                  float overrideRate = 0.0f) override;
    void Die(UnitDeathReason reason) override;
    void DrawHpBar() override;
    void Recycle() override;

    CallBack<Tile_Destroyable&> OnDie;

private:
    Routine FadeHpBar();

    float levelDurable = 0.0f;
    float curDurable = 0.0f;
    int uniqueId = 0;
    int barShown = 0;  // how often the bar was shown, so that an older fade knows that it is over
    bool isUnitATKTarget = false;
    std::optional<UnitHpBar> hpBar;
};
