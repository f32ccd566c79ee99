/*
 * Launch bites the one unit that FindUnit returns, and does nothing more if there is none. It does
 * not recycle: the end of the attack animation does, so the trap stays until its figure has played
 * out.
 */
#include "battle/units/skills/blasts/BeastTrap.h"

#include "battle/map/MapConstants.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/GameTypes.h"
#include "data/tables/HeroSheets.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"

void BeastTrap::SetLaunchAnimation() {
    GetObject().Get<ParticleSystem>("GameRoleSkills_1161").Play();
    Figure().Play("attack", PlayMode::Once, [this] { Recycle(); });
}

void BeastTrap::Launch() {
    PlaySound(SoundDefine::hit);
    if (Unit* unit = FindUnit(skillSheet->skillRange * MapConstants::TileSize, ActorDefine::TRAP_ATK_LAYER))
        Hit(*unit, Damage(), AttackType::Physic);
}
