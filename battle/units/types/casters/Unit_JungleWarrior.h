#pragma once

#include "battle/map/MapFollower.h"
#include "battle/units/types/casters/SkillCaster.h"

class LineRenderer;
class Tile;

/// Throws a vine at a wall and pulls itself there, if that saves a good part of the way. Its child
/// "skillNode" shows the vine.
class Unit_JungleWarrior final : public SkillCaster, public MapFollower {
public:
    Unit_JungleWarrior() : SkillCaster(FirstLoad::FullWhenNew) {}
    void OnCreate() override;
    void OnFixedStep() override;
    void FollowMap(const ShiftAt& shiftAt) override {
        skillTarget += shiftAt(skillTarget);
        foothold += shiftAt(foothold);
    }

    float detectSkillInterval = 0.25f;  // seconds between two looks for a leap

protected:
    float SkillInterval() const override;
    void DetectionSkillRelease() override;
    void SkillReleaseStateEnter() override;
    void SkillTrigger() override;
    void SkillReleaseStateHandle() override;
    void SkillReleaseStateExit() override;
    void LastDeed() override { PutVineAway(); }

private:
    const Tile* FindLeapTile() const;
    /// Returns how many steps of the way it saves by landing before that tile; nullopt when it can't.
    std::optional<int> GainOfLeap(const Tile& from, const Tile& to) const;
    bool HasClearThrow(const Tile& to) const;
    bool FindAnchor(const Tile& to);
    void LeanToAnchor();
    /// Pulls it along the vine; returns false when it has arrived.
    bool Pull();
    bool CanStandHere() const;
    void PutVineAway();

    Object* skillNode = nullptr;
    LineRenderer* rope = nullptr;
    Object* ropeEnd = nullptr;
    Vec2 skillTarget;  // where the vine holds
    Vec2 foothold;     // the last place on its way where it could stand
    float ropeLength = 0.0f;
    float curDSTick = 0.0f;
    bool startRope = false;
    bool startMove = false;

    DERIVED_FIELDS(Unit_JungleWarrior, Unit, detectSkillInterval);
};
REGISTER_COMPONENT(Unit_JungleWarrior);
