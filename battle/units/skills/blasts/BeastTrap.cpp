#include "battle/units/skills/blasts/BeastTrap.h"

#include "battle/map/MapConstants.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/GameTypes.h"
#include "data/tables/HeroSheets.h"

void BeastTrap::Launch() {
    PlaySound(SoundDefine::hit);
    PlayEffect("explode_rocket_small");
    if (Unit* unit = FindUnit(skillSheet->skillRange * MapConstants::TileSize, ActorDefine::TRAP_ATK_LAYER))
        Hit(*unit, Damage(), AttackType::Physic);
    Figure().SetLocalScale({0.5f, 1.2f});
    duration = 0.4f;  // it is seen shut
}
