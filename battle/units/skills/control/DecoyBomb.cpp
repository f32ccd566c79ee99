/*
 * A bomb that can itself be attacked. It starts its launch already in Init, draws units to itself
 * while it ticks, and blows up early if its health runs out. Both that death and the normal end go
 * through Launch, which therefore has to bear being called twice.
 */
#include "battle/units/skills/control/DecoyBomb.h"

#include "battle/BattleContext.h"
#include "battle/PushSource.h"
#include "battle/traps/Trap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/GameTypes.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/HeroSheets.h"

void DecoyBomb::Init() {
    uniqueId = BattleContext::Current().NextUniqueId();
    curHp = maxHp = Grown(skillSheet->param3);
    hpBar.emplace(GetObject().GetChild("HpBar"), UnitHpBar::BarStyle::Normal);
    hpBar->ApplyCampColor(CampType::Player);
    hpBar->Hide();
    BaseBomb::PlaySound(SoundDefine::role01_decoy_tick);
    SetLaunch();
}

void DecoyBomb::OnFrame() {
    constexpr int FramesBetweenLures = 7;
    if (IsOver()) return;
    // Luring is a search through an area, so it is done only on each seventh count; the pace thus
    // follows the frame rate.
    if (++findCount % FramesBetweenLures == 0)
        Trap::HitUnitWithCirle<Unit>(Place(), skillSheet->param1, ActorDefine::TRAP_ATK_LAYER,
                                     [this](Unit& unit) { unit.BeAllure(*this); });
    Beep(SoundDefine::role01_decoy_tick, 0.3f);
    BaseBomb::OnFrame();
}

void DecoyBomb::BeAttack(float damageValue, UnitDeathReason reason, IHittable*,
                         const TrapEntityIDAndAttackTime*, bool, float) {
    // Health stops at zero: a hit of 50 on 30 left gives 0, not -20. That last hit goes straight
    // to Die, with no bar or hit sound.
    curHp = std::max(curHp - damageValue, 0.0f);
    if (curHp <= 0.0f) return Die(reason);
    DrawHpBar();
    SoundManager::Instance().PlayRandomSound(Place(), SoundDefine::hit);
}

void DecoyBomb::Die(UnitDeathReason) {
    Launch();
}

void DecoyBomb::DrawHpBar() {
    hpBar->Show();
    hpBar->SetProgress(curHp / maxHp);
}

void DecoyBomb::Launch() {
    // A counterblow during the explosion can lead through BeAttack and Die back to here, and must
    // not start a second one.
    if (IsOver()) return;
    Recycle();  // first: a victim's last deed may strike back
    BaseBomb::PlaySound(SoundDefine::explosion);
    PlayEffect("explode_big");
    HitUnitWithSkillRange([this](IHittable& target) {
        // This reaches foes of every hittable kind, while the push below is for units alone.
        if (IsFoe(target))
            target.BeAttack(CalcUtility::GetDamage(target, Damage(), AttackType::Physic, -1),
                            UnitDeathReason::Damage, this);
    });
    HitFoes([this](Unit& unit) { Push(unit, unit.RealPosition() - Place(), PushSource::Skill_DecoyBomb); });
}
