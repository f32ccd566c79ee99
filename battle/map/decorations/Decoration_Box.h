#pragma once

#include <optional>

#include "battle/IHittable.h"
#include "battle/map/decorations/Decoration.h"
#include "battle/units/UnitHpBar.h"
#include "engine/base/CallBack.h"

class BoxCollider;
struct DecorationSheet;

/// A decoration that can be broken and belongs to neither side. Its child "Images" holds three looks: whole,
/// damaged, and nearly broken.
class Decoration_Box : public Decoration, public IHittable {
public:
    void Init(TileBase& tileBase, const DecorationData& data) override;

    Component& DependenceObject() override { return *this; }
    int UniqueId() const override { return uniqueId; }
    float CurrentHp() const override { return curDurable; }
    float MaxHp() const override { return levelDurable; }
    float DurableProgress() const { return curDurable / levelDurable; }
    bool IsDie() const override { return curDurable <= 0.0f || !IsActive(); }
    bool IsTargetable() const override { return isUnitATKTarget; }
    void SetTargetable(bool isTargetable) override;
    CampType GetCampType() const override { return CampType::Neutrality; }
    Vec2 RealPosition() const override { return GetObject().Position(); }
    Vec2 RootPosition() const override { return GetObject().Position(); }
    float BeAttackDisance() const override;
    void BeAttack(float damageValue, UnitDeathReason reason, IHittable* source = nullptr,
                  const TrapEntityIDAndAttackTime* trap = nullptr, bool overrideHitParticleRate = false,
                  float overrideRate = 0.0f) override;
    /// Only the first call does anything.
    void Die(UnitDeathReason reason) final;
    void DrawHpBar() override;

    CallBack<Decoration_Box&> OnDie;
    int type = 0;  // its row of `DecorationSheet`, counted from the first

protected:
    /// Does what the kind does when it breaks. Unless the remains stay, it must call `Vanish`, at once or
    /// later.
    virtual void Break() = 0;
    /// Reports the end and destroys the object. The tile must already be as it is to be afterwards.
    void Vanish();
    const DecorationSheet* FindSheet() const;

    Object* images = nullptr;

private:
    void ShowLook(std::size_t look);

    std::optional<UnitHpBar> hpBar;
    float levelDurable = 0.0f;
    float curDurable = 0.0f;
    int uniqueId = 0;
    bool isUnitATKTarget = false;
    bool hasDied = false;

    DERIVED_FIELDS(Decoration_Box, Decoration, type);
};
