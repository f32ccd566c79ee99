/*
 * Runs a bomb that draws enemies to itself and can be attacked by them. Init registers it as a
 * target, fills its health and sets the launch; OnFrame then renews the lure at intervals. Running
 * out of health leads through Die to the same Launch as the delay does, and subclasses decide in
 * OnHit what the blast does to each foe.
 */
#include "battle/units/skills/lures/LureBomb.h"

#include <algorithm>

#include "battle/BattleContext.h"
#include "battle/traps/Trap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/tables/HeroSheets.h"
#include "engine/puppet/Puppet.h"

void LureBomb::Init() {
    uniqueId = BattleContext::Current().NextUniqueId();
    BattleContext::Current().crowd.AddTarget(*this);  // for units that aren't lured, but come by
    curHp = maxHp = Grown(skillSheet->param3);
    hpBar.emplace(GetObject().GetChild("HpBar"), UnitHpBar::BarStyle::Normal);
    hpBar->ApplyCampColor(CampType::Player);
    hpBar->Hide();
    SetLaunch();
}

void LureBomb::OnFrame() {
    constexpr int FramesBetweenLures = 7;
    if (IsOver()) return;
    // Lures on the first frame and then on every seventh, which also catches enemies that come
    // into range later.
    if (findCount++ % FramesBetweenLures == 0)
        Trap::HitUnitWithCirle<Unit>(Place(), skillSheet->param1, ActorDefine::TRAP_ATK_LAYER,
                                     [this](Unit& unit) { unit.BeAllure(*this); });
    BaseBomb::OnFrame();
}

void LureBomb::BeAttack(float damageValue, UnitDeathReason reason, IHittable*,
                        const TrapEntityIDAndAttackTime*, bool, float) {
    // Stopping at zero keeps the bar's progress from going negative: 5 damage to 3 health leaves
    // 0, and the bomb blows up instead of flashing.
    curHp = std::max(curHp - damageValue, 0.0f);
    if (curHp <= 0.0f) return Die(reason);
    Figure().Flash();
    DrawHpBar();
    SoundManager::Instance().PlayRandomSound(Place(), SoundDefine::hit);
}

void LureBomb::Die(UnitDeathReason) {
    Launch();
}

void LureBomb::DrawHpBar() {
    hpBar->Show();
    hpBar->SetProgress(curHp / maxHp);
}

void LureBomb::Launch() {
    // Both the delay and a fatal blow can lead here, so this lets the bomb blow up only once.
    if (IsOver()) return;
    Recycle();  // first, since a victim's last deed may strike back
    BaseBomb::PlaySound(SoundDefine::explosion);
    PlayEffect(EffectDefine::EF_EXPLODE_BIG);
    HitUnitWithSkillRange([this](IHittable& target) {
        if (IsFoe(target)) OnHit(target);
    });
}
