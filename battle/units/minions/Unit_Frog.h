#pragma once

#include "battle/units/Unit.h"
#include "engine/base/Curve.h"

/// The frog that a hexed unit becomes. It sits, hops in any direction, sits again, and fights nobody.
class Unit_Frog final : public Unit {
public:
    /// Frogs that aren't normal die after five seconds. The trap that made them decides what happens then.
    enum class FrogType { Normal, Explode, Ice };

    void Init(const UnitSheet& sheet) override;
    /// Changes the type. The frog's lifetime starts again, and so does its rest between two jumps.
    void SetFrogType(FrogType type);
    FrogType m_FrogType() const { return frogType; }
    bool IsNeglected() const override { return true; }
    void OnContactEnter(Collider& other) override;

    Curve moveCurve;  // its speed, by the share of the hop that is left

protected:
    void SetInitAnimation() override { ChangeState(UnitState::Idle); }
    void UpdateState() override;
    void Scout() override {}
    void HandleEvent(std::string_view event) override;
    void IdleStateEnter() override;
    void IdleStateHandle() override;
    void MoveStateEnter() override;
    void MoveStateHandle() override;
    void MoveStateExit() override { SetInTheAir(false); }
    void FallStateEnter() override;

private:
    void SetInTheAir(bool isInTheAir) { isRun = IgnoreLava = isInTheAir; }
    void PlayOnceAndRest(const PuppetClip* clip);

    const PuppetClip* cuation = nullptr;
    FrogType frogType = FrogType::Normal;
    float move_duration = 0.833f;  // seconds in the air
    float dieTimer = 0.0f;
    float idleFlagTime = 0.0f;  // game time of the next hop
    float moveFlagTime = 0.0f;  // game time at which this hop ends
    Vec2 targetDirection;
    bool isRun = false;
    bool collisionWall = false;  // has touched something since its last rest

    DERIVED_FIELDS(Unit_Frog, Unit, moveCurve);
};
REGISTER_COMPONENT(Unit_Frog);
