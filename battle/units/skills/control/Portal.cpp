#include "battle/units/skills/control/Portal.h"

#include "battle/traps/shared/TrapEffects.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Numbers.h"

void Portal::Init() {
    portalCount = Truncate(skillSheet->param1);
}

bool Portal::ScoutCallBack(Unit& unit) const {
    return IsFoe(unit) && !unit.IsBoss();
}

void Portal::Launch() {
    Throw();
}

Routine Portal::Throw() {
    PlaySound(SoundDefine::role02_portal_start);
    co_await GameSeconds(0.15f);
    if (Unit* unit = FindUnit(skillSheet->skillRange, ActorDefine::TRAP_ATK_LAYER)) {
        PlayEffect("teleport");
        unit->PortalOriginPos();
        if (--portalCount <= 0) Recycle();
    }

    co_await GameSeconds(0.25f);
    PlaySound(SoundDefine::role02_portal_end);
    curState = State::Idle;
}
