/*
 * Ticks at an even pace while in the Launch state, then freezes foes for param1 and pushes them
 * away from its centre.
 */
#include "battle/units/skills/blasts/FrozenBomb.h"

#include "battle/PushSource.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"

void FrozenBomb::OnFrame() {
    BaseBomb::OnFrame();
    // The state is read after the base has had its frame, so if that step changes it, the ticking
    // follows at once.
    if (curState == State::Launch) Beep(SoundDefine::role01_delayed_tick, 0.2f);
}

void FrozenBomb::SetLaunch() {
    PlaySound(SoundDefine::role01_delayed_tick);
    BaseBomb::SetLaunch();
}

void FrozenBomb::Launch() {
    PlaySound(SoundDefine::role01_frozen_bomb);
    PlayEffect(EffectDefine::EF_EXPLODE_ICE);
    PlayEffect(EffectDefine::EF_FROST_NOVA);
    HitFoes([this](Unit& unit) {
        unit.AddFixedState(StateType::Freeze, 0.0f, skillSheet->param1, "AUTO");
        Push(unit, unit.RealPosition() - Place(), PushSource::Skill_FrozenBomb);
    });
    Recycle();
}
