#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "battle/IHittable.h"
#include "battle/PushSource.h"
#include "battle/UnitDeathReason.h"
#include "battle/map/MapFollower.h"
#include "battle/units/Unit.h"
#include "data/GameTypes.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"

class Puppet;
class TileBase;

/// A hero's skill that was dropped on a tile: it waits for a target, sets its launch, and acts after its
/// delay. Each cast makes one anew from the template of the skill's name, so nothing is reset.
class BaseBomb : public Component, public MapFollower {
public:
    static BaseBomb& Cast(SkillType skill, TileBase& tile, Vec2 direction = {}, int charges = 0);
    /// Returns the picture that hangs on the finger while the skill is dragged.
    static const Sprite* PictureOf(SkillType skill);

    /// Puts a new object onto its tile, to act by that skill's row.
    void Drop(SkillType skill, TileBase& place, Vec2 direction = {}, int charges = 0);
    /// Ends the skill; a second call does nothing.
    void Recycle();

    void OnFrame() override;
    void OnLateFrame() override;
    void FollowMap(const ShiftAt& shiftAt) override;

protected:
    enum class State { Idle, Launch, Disable };

    /// Called when it lies on its tile and knows its row.
    virtual void Init() {}
    virtual bool Scout();
    virtual bool ScoutCallBack(Unit& unit) const;
    virtual void SetLaunch();
    virtual void SetLaunchAnimation();
    /// Does what the skill is for; called once for each cast.
    virtual void Launch() {}
    /// Gives back what the skill holds, when it ends.
    virtual void LetGo() {}

    bool IsOver() const { return isOver; }
    Vec2 Place() const { return GetObject().Position(); }
    Puppet& Figure() const;
    /// Lets another skill be dropped on the tile.
    void FreeTile();
    void PlaySound(int sound) const;
    void PlayEffect(std::string_view name) const;
    /// Plays the sound and flashes whenever that many seconds have passed. Must be called in every frame.
    void Beep(int sound, float intervalSeconds);

    // At the hero's level of the skill
    float Damage() const;
    /// Returns `base` and the growth row's `param1` for each level above the first.
    float Grown(float base) const;
    const SkillBreakthroughSheet& Growth() const;

    static void Hit(IHittable& target, float value, AttackType type,
                    UnitDeathReason reason = UnitDeathReason::Damage);
    void Push(Unit& unit, Vec2 direction, PushSource source) const;
    /// Returns the first unit in a square of that side that `ScoutCallBack` accepts, or null.
    Unit* FindUnit(float side, LayerMask layers) const;
    /// Calls `hit` for everything in the skill's shape, once each.
    void HitUnitWithSkillRange(const std::function<void(IHittable&)>& hit) const;
    /// Calls `hit` for the living units among those that aren't the player's.
    void HitFoes(const std::function<void(Unit&)>& hit) const;
    void HurtFoes(float value) const;
    void AfflictFoes(StateType state, float value, float seconds) const;

    const GameRoleSkills* skillSheet = nullptr;
    Ref<TileBase> tile;
    Vec2 soDirection;
    int accumulatePower = 0;
    int level = 1;
    State curState = State::Idle;
    float delayFlagTime = 0.0f;     // game time at which the launch was set
    std::optional<float> duration;  // seconds left; empty for no limit
    bool bindingTile = true;        // it moves with its tile

private:
    Routine DelayLaunch();
    void LaunchWhenDue();

    const Sprite* picture = nullptr;
    float setsLaunchAfter = 0.0f;  // seconds after which it launches without a target, too; 0 for never
    float interTimer = 0.0f;
    bool holdsTile = true;
    bool isOver = false;

    FIELDS(BaseBomb, bindingTile, picture, setsLaunchAfter);
};
