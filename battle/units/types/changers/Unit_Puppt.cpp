/*
 * Holds a new unit in its clip "create" with the collider off, and lets it into its usual states
 * once the clip has run out.
 */
#include "battle/units/types/changers/Unit_Puppt.h"

#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"

void Unit_Puppt::GetAnimation() {
    Unit::GetAnimation();
    create = skeletonAnimation->FindClip("create");
}

void Unit_Puppt::Init(const UnitSheet& sheet) {
    Unit::Init(sheet);
    m_Collider->SetEnabled(false);
    SetSpineAnimation(create, false, {}, true);
}

void Unit_Puppt::UpdateState() {
    if (IsDie() || hasComeDown) return Unit::UpdateState();
    // Another clip in its place ends the wait too, so the unit can't hang here.
    if (skeletonAnimation->Clip() == create && skeletonAnimation->ClipTime() < create->seconds) return;
    hasComeDown = true;
    m_Collider->SetEnabled(true);
    ChangeState(UnitState::Idle);
}
