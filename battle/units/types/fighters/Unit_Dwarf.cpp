/*
 * Seeks barricades alone and dies on attacking one. Scout sets the target and, if that is still
 * out of reach, plays the caution clip in SkillRelease; entering the attack calls Die, and
 * LastDeed sets off the blast.
 */
#include "battle/units/types/fighters/Unit_Dwarf.h"

#include "battle/map/tiles/Tile.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/ActorDefine.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"

void Unit_Dwarf::Init(const UnitSheet& sheet) {
    Unit::Init(sheet);
    PaceBlowsBySkill();
}

void Unit_Dwarf::Scout() {
    if (!IsLookingForTarget()) return;
    SetTargetHittable(Tricks::FindBarricade(RealPosition(), 2.0f * scoutRadius));
    if (!IsDie() && HasTarget() && !IsTargetInReach()) CautionEnter();
}

void Unit_Dwarf::CautionEnter() {
    ChangeState(UnitState::SkillRelease);
    SetSpineAnimation(
        skeletonAnimation->FindClip(ActorDefine::ANIMATION_NAME_UNIT_CAUTION), false, [this] { SkillExit(); },
        true);
}

void Unit_Dwarf::AttackStateEnter() {
    Unit::AttackStateEnter();
    // Unit's entry may already have moved on to another state, and then the unit must live.
    if (CurState() == UnitState::Attack) Die(UnitDeathReason::Count);
}

void Unit_Dwarf::LastDeed() {
    // No blast at a portal, nor for a unit without a tile.
    if (tile && tile->tileType != TileType::Portal) Tricks::Explode(*this, ActorDefine::ALL_HITTABLE_LAYER);
}
