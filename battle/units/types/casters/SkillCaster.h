#pragma once

#include "battle/units/Unit.h"

/// A unit whose skill loads with time. When the skill is ready and nothing hinders it, the unit plays
/// "skill", at whose event the skill takes effect, and walks on.
class SkillCaster : public Unit {
public:
    /// How far the skill has loaded when a life begins.
    enum class FirstLoad {
        Empty,
        FullWhenNew,  // empty in an object that had a life before
        Full,
        Kept  // as in the object's life before
    };

    void Init(const UnitSheet& sheet) override;
    void Inherit(const Unit& before) override;
    void OnFrame() override;

    float skillCDInterval = 0.0f;  // seconds
    float skillCoolDown = 0.0f;    // seconds loaded

protected:
    explicit SkillCaster(FirstLoad firstLoad) : firstLoad(firstLoad) {}

    virtual float SkillInterval() const;
    virtual void DetectionSkillRelease();
    /// Tells whether the kind itself wants to; asked only when the skill is ready and nothing hinders it.
    virtual bool WantsToRelease() { return true; }
    virtual void SkillTrigger() {}
    bool IsSkillCDLoad() const { return skillCoolDown < skillCDInterval; }

    void GetAnimation() override;
    void HandleEvent(std::string_view event) override;
    void SkillReleaseStateEnter() override;

    const PuppetClip* skill = nullptr;
    bool decidesLast = false;  // about its skill: after the frame's step, not before

private:
    FirstLoad firstLoad;
    bool isReused = false;
};
