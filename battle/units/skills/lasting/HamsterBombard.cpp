/*
 * Fires a fixed number of shells, one after another, from a routine that Launch starts. Each shell
 * looks for its target anew, so a dead or departed enemy doesn't hold up the rest. The object
 * recycles itself after the last shell, or earlier if its tile is gone.
 */
#include "battle/units/skills/lasting/HamsterBombard.h"

#include <vector>

#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/units/Unit.h"
#include "battle/units/skills/HamsterSkillAbility.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/GameTypes.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Numbers.h"
#include "engine/puppet/Puppet.h"

void HamsterBombard::Launch() {
    Bombard();
}

Routine HamsterBombard::Bombard() {
    // A count of 3.7 gives 3 shells. The tile is checked before each one because DrawTilePlace
    // searches from it.
    for (int shell = Truncate(skillSheet->param1); shell > 0 && tile; --shell) {
        Shoot();
        // An interval of 0.1 seconds or less is replaced by 0.2, so a row without one doesn't fire
        // all shells at once.
        co_await GameSeconds(skillSheet->param3 > 0.1f ? skillSheet->param3 : 0.2f);
    }
    Recycle();
}

void HamsterBombard::Shoot() {
    Unit* const unit = FindUnit(MapConstants::TileSize * skillSheet->skillRange, ActorDefine::ENEMY_LAYER);
    Figure().Play("shoot", PlayMode::Once);
    const Vec2 landing = unit ? unit->RootPosition() : DrawTilePlace();
    // A multiplier of 0.5 gives 1.5 times the damage. A shell without a target only shows its
    // effect and hurts nobody.
    if (unit) Hit(*unit, Damage() * (HamsterSkillAbility::GetTotalMultiplier() + 1.0f), AttackType::Explode);
    SoundManager::Instance().PlaySound(landing, SoundDefine::RoleSkill1224);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_GAMEROLESKILLS_1224, landing);
}

Vec2 HamsterBombard::DrawTilePlace() const {
    std::vector<TileBase*> area;
    MapController::Instance().GetField().FindRangeTile(
        tile.Get(), Truncate(skillSheet->skillRange),
        static_cast<Field::GetRangeTileType>(skillSheet->skillRangeType), area);
    return area.empty() ? Place() : RandomUtility::AnyOf(area)->GetObject().Position();
}
