#pragma once

#include "engine/base/EnumNames.h"

/// What a unit does at present.
enum class UnitState {
    Idle,
    Move,
    Knock,  // pushed, until it has come to rest
    Attack,
    Fall,  // into lava or water; counts as dead
    BlowUp,
    Cooldown,
    Dizziness,
    Freeze,
    SkillRelease,
    Fear,
    Invincible,
    BeControll  // a skill holds the unit and moves it
};
template <>
inline constexpr auto EnumNames<UnitState> = std::to_array<EnumName<UnitState>>({
    {UnitState::Idle, "Idle"},
    {UnitState::Move, "Move"},
    {UnitState::Knock, "Knock"},
    {UnitState::Attack, "Attack"},
    {UnitState::Fall, "Fall"},
    {UnitState::BlowUp, "BlowUp"},
    {UnitState::Cooldown, "Cooldown"},
    {UnitState::Dizziness, "Dizziness"},
    {UnitState::Freeze, "Freeze"},
    {UnitState::SkillRelease, "SkillRelease"},
    {UnitState::Fear, "Fear"},
    {UnitState::Invincible, "Invincible"},
    {UnitState::BeControll, "BeControll"},
});
