#pragma once

#include "battle/map/MapFollower.h"
#include "battle/units/types/casters/SkillCaster.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Recycled.h"

class Tile;

/// Digs straight on under traps and barricades, and ruins them. Underground nothing hits it; its child
/// "sneakNode" shows where it is.
class Unit_MoleMiner final : public SkillCaster, public MapFollower {
public:
    Unit_MoleMiner() : SkillCaster(FirstLoad::Kept) { decidesLast = true; }
    void FollowMap(const ShiftAt& shiftAt) override { beginSneakPos += shiftAt(beginSneakPos); }

    float sneakMoveSpeed = 1.5f;  // world units a second

protected:
    float SkillInterval() const override {
        return unitSheet->skill == 0 ? 2.5f : SkillCaster::SkillInterval();
    }
    bool WantsToRelease() override { return BePullCount() == 0 && CanSneak(); }
    void AttackStateEnter() override;
    void SkillReleaseStateEnter() override;
    void SkillReleaseStateHandle() override;
    void SkillReleaseStateExit() override;
    void LastDeed() override { SetSneaking(false); }

private:
    static constexpr int LongestDig = 5;  // tiles

    Tile* TileAt(Vec2 place) const;
    bool CanSneak();
    bool DetectionPath(const Tile& cur) const;
    /// Aims the dig at that tile; returns false when the unit stands on it.
    bool AimAt(const Tile* goal);
    void EnterGrandCallback();
    void Undermine(Tile& tile);
    void ExitSneak(Tile* tile);
    void SetSneaking(bool isUnderground);

    RecycledVector<int> hitBarricadeIdSet;  // barricades that this dig has hit
    Vec2 beginSneakPos;
    int rowStep = 0;
    int colStep = 0;
    bool sneaking = false;

    DERIVED_FIELDS(Unit_MoleMiner, Unit, sneakMoveSpeed);
};
REGISTER_COMPONENT(Unit_MoleMiner);
