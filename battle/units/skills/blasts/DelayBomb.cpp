/*
 * Ticks while its fuse burns, then hurts foes and pushes them away from its centre. OnFrame adds
 * only the ticking; the rest of each frame is left to the base.
 */
#include "battle/units/skills/blasts/DelayBomb.h"

#include "battle/PushSource.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/HeroSheets.h"

void DelayBomb::OnFrame() {
    BaseBomb::OnFrame();
    if (curState != State::Launch) return;
    const float burnt = GameManager::Instance().gameTime - delayFlagTime;
    const auto fuse = static_cast<float>(skillSheet->EffectiveDelay);
    // The pause shrinks by thirds of the fuse: with 3 seconds it is 0.4 until 1 second has burnt,
    // 0.2 until 2, then 0.1.
    Beep(SoundDefine::role01_delayed_tick, burnt >= fuse / 1.5f ? 0.1f : burnt >= fuse / 3.0f ? 0.2f : 0.4f);
}

void DelayBomb::SetLaunch() {
    PlaySound(SoundDefine::role01_delayed_tick);
    BaseBomb::SetLaunch();
}

void DelayBomb::Launch() {
    PlaySound(SoundDefine::role01_delayed_bomb);
    PlayEffect(EffectDefine::EF_EXPLODE);
    PlayEffect(EffectDefine::EF_EXPLODE_BIG);
    HurtFoes(Damage());
    HitFoes([this](Unit& unit) {
        Push(unit, (unit.RealPosition() - Place()).Normalized(), PushSource::Skill_DelayBomb);
    });
    Recycle();
}
