/*
 * Gives the unit one roar, set off by low health. OnFrame enters SkillRelease, and the skill event
 * calls SkillTrigger, which silences the traps around and starts BeginRecoverHp. That routine
 * heals a little in each frame, then leaves the state and makes the unit faster.
 */
#include "battle/units/types/changers/Unit_Yeti.h"

#include <algorithm>
#include <limits>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/traps/Trap.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "engine/base/WorkList.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void Unit_Yeti::OnFrame() {
    // By default, 40 of 100 health is low enough. The flag is set by the roar and not here, so a
    // skill that is broken off before its event can start again.
    if (!isLaunchSkill && launchSkillHpRatio >= curHp / MaxHp() && !DetectBlockSkill())
        ChangeState(UnitState::SkillRelease);
    Unit::OnFrame();
}

void Unit_Yeti::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    SetSpineAnimation(skeletonAnimation->FindClip("change"), false, {}, true);
    isPassedThrough = true;
}

void Unit_Yeti::SkillReleaseStateExit() {
    Unit::SkillReleaseStateExit();
    isPassedThrough = false;
}

void Unit_Yeti::HandleEvent(std::string_view event) {
    Unit::HandleEvent(event);
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_SKILL) SkillTrigger();
}

void Unit_Yeti::SkillTrigger() {
    const Field& field = *MapController::Instance().field;
    WorkList<TileBase*> skillTiles;
    field.FindRangeTile(field.GetTileOrMovingTile(RootPosition().x, RootPosition().y), silenceRange,
                        Field::GetRangeTileType::Sudoku, skillTiles);
    for (const TileBase* near : skillTiles) {
        // Many tiles carry no trap, and those are passed over.
        if (!near->InstalledTrap) continue;
        near->InstalledTrap->SetSilence(silenceDuration);
        near->InstalledTrap->BanOperation(banOperationDuration);
    }
    EffectManager::Instance().PlayEffect(EffectDefine::EF_YETI_ROAR, RealPosition());
    SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::demongrowl);
    isLaunchSkill = true;
    TakeSecondForm();
    SetSpineAnimation(skeletonAnimation->FindClip(ActorDefine::ANIMATION_NAME_UNIT_SKILL), true);
    BeginRecoverHp();
}

Routine Unit_Yeti::BeginRecoverHp() {
    // A share of the full health, not of what is missing: with 100 in all, 30 points spread over
    // 2.4 seconds.
    const float total = MaxHp() * recoverHpRatio;
    for (float left = total; left > 0.0f;) {
        co_await NextFrame();
        // The unit may have died during the wait; it then gets neither more health nor the speed.
        if (IsDie()) co_return;
        // The last step is cut to what is left, so a long frame can't heal more than the total.
        const float step = std::min(total * Time().delta / recoverDuration, left);
        left -= step;
        curHp += step;
        DrawHpBar();
    }
    SkillExit();
    // The longest time a float can hold, so in effect it never runs out.
    AddFixedState(StateType::Excitement, speedUpValue, std::numeric_limits<float>::max(), "AUTO");
}
