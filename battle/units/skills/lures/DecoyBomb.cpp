/*
 * Adds a ticking sound and its own blow to the lure, while LureBomb handles luring, health and the
 * moment of the blast.
 */
#include "battle/units/skills/lures/DecoyBomb.h"

#include "core/sound/SoundDefine.h"
#include "data/formulas/CalcUtility.h"
#include "engine/base/Numbers.h"

int DecoyBomb::AllureValue() const {
    return Truncate(skillSheet->param2);
}

void DecoyBomb::Init() {
    LureBomb::Init();
    BaseBomb::PlaySound(SoundDefine::role01_decoy_tick);
}

void DecoyBomb::OnFrame() {
    LureBomb::OnFrame();
    // The base frame may have set off the blast, so the check comes after it and keeps a finished
    // bomb silent.
    if (!IsOver()) Beep(SoundDefine::role01_decoy_tick, 0.3f);
}

void DecoyBomb::OnHit(IHittable& target) {
    target.BeAttack(CalcUtility::GetDamage(target, Damage(), AttackType::Physic, -1), UnitDeathReason::Damage,
                    this);
    if (Unit* unit = target.AsUnit())
        Push(*unit, unit->RealPosition() - Place(), PushSource::Skill_DecoyBomb);
}
