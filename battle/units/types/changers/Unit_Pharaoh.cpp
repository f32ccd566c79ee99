/*
 * Turns a deadly blow into a pause and a partial recovery until the lives are used up. MayDie
 * refuses the death and starts the routine Revive, which plays the clips, refills the health and
 * then gives the unit back its collider and its states. While `recovering` is set, IsDie reports
 * true, although the unit is still there.
 */
#include "battle/units/types/changers/Unit_Pharaoh.h"

#include <algorithm>

#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

bool Unit_Pharaoh::MayDie(UnitDeathReason reason) {
    // These ends take the unit off the map, so no life can save it from them.
    const bool isGone = reason == UnitDeathReason::EnterPortal || reason == UnitDeathReason::DieMapRemove ||
                        reason == UnitDeathReason::Fall || CurState() == UnitState::Fall || !IsActive();
    if (isGone) return true;
    if (recovering) return false;
    // With three lives, the deaths at 0 and 1 lives lost are refused, and the one at 2 goes
    // through.
    if (reviveProcess >= reviveCount - 1) return true;
    revival = Revive();
    return false;
}

Routine Unit_Pharaoh::Revive() {
    constexpr float Overlap = 0.1f;  // seconds
    recovering = true;
    curHp = 0.0f;
    m_Collider->SetEnabled(false);
    m_rigidbody2D->velocity = {};
    pathFinder->ClearnDynamicObstacle();
    stateSystem->OnReset();
    skeletonAnimation->timeScale = 1.0f;  // it may have been frozen
    // The life is counted off inside the sum: of three lives, the first revival fills two thirds
    // of the health and the second one third.
    const float goal =
        static_cast<float>(reviveCount - ++reviveProcess) / static_cast<float>(reviveCount) * MaxHp();
    co_await GameSeconds(Play("skill", false));
    co_await GameSeconds(Play("change", false));

    Play("await2", true);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_SANDSTORM, RootPosition());
    while (curHp < goal) {
        curHp = std::min(curHp + Time().delta * recoverPerSecond * MaxHp(), goal);
        DrawHpBar();
        co_await NextFrame();
    }
    // Control comes back a tenth of a second before the clip's first round ends.
    co_await GameSeconds(Play("change2", true) - Overlap);
    recovering = false;
    m_Collider->SetEnabled(true);
    stateSystem->LetGo();
}

float Unit_Pharaoh::Play(std::string_view name, bool isLoop) {
    const PuppetClip* const clip = skeletonAnimation->FindClip(name);
    SetSpineAnimation(clip, isLoop, {}, true);
    return clip ? clip->seconds : 0.0f;
}
