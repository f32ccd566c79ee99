#pragma once

#include "battle/units/Unit.h"

/// A kind whose skill loads with time. When it is ready and nothing hinders, the unit plays "skill", at whose
/// event the skill takes effect, and walks on.
class SkillCaster : public Unit {
public:
    /// How far the skill has loaded when a life begins.
    enum class FirstLoad {
        Empty,
        FullWhenNew,  // empty in an object that had a life before
        Full,
        Kept  // from the object's life before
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
    /// The kind's own condition; asked only when it could.
    virtual bool WantsToRelease() { return true; }
    virtual void SkillTrigger() {}
    bool IsSkillCDLoad() const { return skillCoolDown < skillCDInterval; }

    void GetAnimation() override;
    void HandleEvent(std::string_view event) override;
    void SkillReleaseStateEnter() override;

    const PuppetClip* skill = nullptr;
    bool decidesLast = false;  // after the frame's step, not before

private:
    FirstLoad firstLoad;
    bool isReused = false;
};
