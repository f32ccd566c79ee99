/*
 * Lets a dying slime leave smaller ones behind, and keeps the battle's count of splits that are
 * still going on. LastDeed raises the count, the clip event "die" brings the young, and EndSplit
 * lowers the count and has the victory checked. Recycle ends a split whose event never came.
 */
#include "battle/units/types/changers/SplittingSlime.h"

#include <utility>

#include "battle/BattleContext.h"
#include "battle/map/controller/MapController.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"
#include "engine/puppet/Puppet.h"

SplittingSlime::Young Unit_KingSlime::YoungOnes() const {
    return {Tricks::TypeOfRow(SkillRow().summonMonsterID), SkillRow().MaximumNumberOfSummonedMonsters};
}

SplittingSlime::Young Unit_KingSlimeChild::YoungOnes() const {
    // The young are of the row with the next id: a slime of row 7 with a `param1` of 2.9 gives two
    // units of row 8.
    return {Tricks::TypeOfRow(unitSheet->id + 1), Truncate(unitSheet->param1)};
}

const PuppetClip* SplittingSlime::DeathClip(UnitDeathReason reason) const {
    return Unit::DeathClip(reason) ? skeletonAnimation->FindClip(SplitClip()) : nullptr;
}

void SplittingSlime::LastDeed() {
    // Without a clip to bring the event, or without young to come, there is nothing to wait for.
    genProcess = IsActive() && DeathClip(deathReason) && YoungOnes().maximumCount > 0;
    if (genProcess) ++BattleContext::Current().splittingUnits;
}

void SplittingSlime::HandleEvent(std::string_view event) {
    Unit::HandleEvent(event);
    if (event != "die") return;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_DIE_SLIME, RealPosition());
    if (genProcess) GenChild();
}

void SplittingSlime::GenChild() {
    SoundManager::Instance().PlaySound(RealPosition(), SoundDefine::king_slime_skill);
    const auto [type, count] = YoungOnes();
    for (int i = 0; i < count; ++i) {
        const Vec2 place = Tricks::RingPoint(*this, i, count);
        Tricks::ShareProgress(*this, Tricks::SummonGuarded(type, place, place));
    }
    // Comes after the loop, so that the victory check finds the young already summoned.
    EndSplit();
}

void SplittingSlime::Recycle() {
    Unit::Recycle();
    EndSplit();
}

void SplittingSlime::EndSplit() {
    // Reading the flag clears it, so the count falls once for a split, though GenChild and Recycle
    // both end here.
    if (!std::exchange(genProcess, false)) return;
    --BattleContext::Current().splittingUnits;
    MapController::Instance().CheckVictory();
}
