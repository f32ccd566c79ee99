/*
 * Adds raising and folding animations around a trap's attack, and settles when its cool-down
 * starts to count. Leaving the attack starts the folding; its end calls `CoolDownProcess`, and
 * from then on the base class handles the cool-down. `isRecycleAni` marks the time between.
 */
#include "battle/traps/shared/FoldingTrap.h"

#include "core/pools/ActorDefine.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void FoldingTrap::GetAnimation() {
    Trap::GetAnimation();
    raise = skeletonAnimation->FindClip(ActorDefine::ANIMATION_EVENT_TRAP_RAISE);
    recycle = skeletonAnimation->FindClip(ActorDefine::ANIMATION_EVENT_TRAP_RECYCLE);
}

void FoldingTrap::AttackReadyStateEnter() {
    skeletonAnimation->Play(raise, PlayMode::Once, [this] { OnRaised(); });
}

void FoldingTrap::AttackStateHandle() {
    // If an attack takes 2 seconds and the folding 1, `SinceTheAttackBegan` gains 3 before the
    // base class takes over, while `AfterFolding` starts from 0.
    if (counting != Counting::AfterFolding) curCoolDown += Time().delta;
}

void FoldingTrap::AttackStateExit() {
    isRecycleAni = true;
    skeletonAnimation->timeScale = 1.0f;
    skeletonAnimation->Play(recycle, PlayMode::Once, [this] { CoolDownProcess(); });
}

void FoldingTrap::CoolDownStateEnter() {
    // While the trap still folds, the clip's callback does this instead; calling it now would cut
    // the folding short.
    if (!isRecycleAni) CoolDownProcess();
}

void FoldingTrap::CoolDownProcess() {
    isRecycleAni = false;
    if (counting == Counting::AfterFolding) curCoolDown = 0.0f;
    skeletonAnimation->Play(cooldown);
}

void FoldingTrap::CoolDownStateHandle() {
    if (!isRecycleAni) return Trap::CoolDownStateHandle();
    if (counting == Counting::SinceTheAttackBegan) curCoolDown += Time().delta;
}

void FoldingTrap::SilenceStateEnter() {
    isRecycleAni = false;  // the folding is cut short and will never report its end
    Trap::SilenceStateEnter();
}
