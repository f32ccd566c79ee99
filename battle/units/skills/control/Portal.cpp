/*
 * A portal that works in rounds: SetLaunch plays the attack, its "fire" event throws one unit
 * back, and ArmAgain returns to Idle for the next. It recycles after portalCount throws.
 */
#include "battle/units/skills/control/Portal.h"

#include "battle/traps/shared/TrapEffects.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Numbers.h"
#include "engine/puppet/Puppet.h"

void Portal::Init() {
    portalCount = Truncate(skillSheet->param1);
    Figure().onEvent.Listen(*this, [this](std::string_view event) {
        if (event == "fire") ThrowBack();
    });
}

bool Portal::ScoutCallBack(Unit& unit) const {
    return IsFoe(unit) && !unit.IsBoss();
}

void Portal::SetLaunch() {
    PlaySound(SoundDefine::role02_portal_start);
    // Not Idle while the animation runs; ArmAgain restores that at its end.
    curState = State::Disable;
    Figure().Play("attack", PlayMode::Once, [this] { ArmAgain(); });
}

void Portal::ThrowBack() {
    Unit* const unit = FindUnit(skillSheet->skillRange, ActorDefine::TRAP_ATK_LAYER);
    // The unit may have left before the event came. Such a miss costs no throw.
    if (!unit) return;
    PlayEffect(EffectDefine::EF_PORTAL_GULP);
    unit->PortalOriginPos();
    // Played after the move, so it shows where the unit arrives.
    EffectManager::Instance().PlayEffect(EffectDefine::EF_TELEPORT, unit->RealPosition());
    if (--portalCount <= 0) Recycle();
}

void Portal::ArmAgain() {
    PlaySound(SoundDefine::role02_portal_end);
    curState = State::Idle;
    Figure().Play("await");
}
