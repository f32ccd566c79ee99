/*
 * The dig starts either from the usual skill check, through CanSneak, or from an attack on a
 * barricade; both set its direction with AimAt. The first clip takes the unit underground, where
 * the state's handler moves it tile by tile and Undermine damages what stands above. ExitSneak
 * brings it up with a second clip, whose end leaves the state. The flag sneaking tells the handler
 * whether to move, and SetSneaking keeps it in step with what is shown.
 */
#include "battle/units/types/casters/Unit_MoleMiner.h"

#include <algorithm>
#include <utility>

#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "battle/map/tiles/Tile_Destroyable.h"
#include "battle/traps/Trap.h"
#include "battle/traps/types/barricade/Trap_Barricade.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

Tile* Unit_MoleMiner::TileAt(Vec2 place) const {
    return MapController::Instance().field->GetTile(place.x, place.y);
}

// ---- Whether it digs

bool Unit_MoleMiner::CanSneak() {
    const Tile* const here = TileAt(RootPosition());
    const Tile* const ahead = pathFinder->GetNextNumberTile(here, 1);
    // A trap on the next tile is reason enough; otherwise the longer look has to find closed
    // ground. AimAt comes last because it changes the direction.
    return ahead && (ahead->InstalledTrap || DetectionPath(*here)) && AimAt(ahead);
}

/// Tells whether nothing can be walked on between here and the open tile at the end of the longest dig.
bool Unit_MoleMiner::DetectionPath(const Tile& cur) const {
    const Tile* const end = pathFinder->GetNextNumberTile(&cur, LongestDig);
    if (!end || end == &cur || !end->IsPassable) return false;
    const bool isInRow = end->Row() == cur.Row();
    const int from = isInRow ? cur.Col() : cur.Row();
    const int to = isInRow ? end->Col() : end->Row();
    // Both ends are left out. From column 3 to column 8 it looks at 4 to 7, and one passable tile
    // among them makes the dig needless.
    for (int i = std::min(from, to) + 1; i < std::max(from, to); ++i) {
        if ((isInRow ? cur.field->GetTile(cur.Row(), i) : cur.field->GetTile(i, cur.Col()))->IsPassable)
            return false;
    }
    return true;
}

bool Unit_MoleMiner::AimAt(const Tile* goal) {
    const Tile* const here = TileAt(RootPosition());
    if (!here || !goal || goal == here) return false;
    // The difference is used as the step from tile to tile, so a goal next to the unit gives a dig
    // without gaps: from row 4, column 6 to row 4, column 7 it is 0 and 1.
    rowStep = goal->Row() - here->Row();
    colStep = goal->Col() - here->Col();
    return true;
}

void Unit_MoleMiner::AttackStateEnter() {
    SkillCaster::AttackStateEnter();
    // This way into the skill goes past the usual check, so it has to ask for the timer and the
    // hindrances itself.
    if (IsSkillCDLoad() || BePullCount() > 0 || DetectBlockSkill() || !HasTarget()) return;
    if (Tricks::IsBarricade(*Target()) && AimAt(TileAt(Target()->RootPosition())))
        ChangeState(UnitState::SkillRelease);
}

// ---- The dig

void Unit_MoleMiner::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    SetSpineAnimation(
        skill, false, [this] { EnterGrandCallback(); }, true);
    skillCoolDown = 0.0f;
    // The set belongs to one dig; if it were kept, a barricade hit before would be spared in the
    // next.
    hitBarricadeIdSet.clear();
    pathFinder->ClearnDynamicObstacle();
}

void Unit_MoleMiner::EnterGrandCallback() {
    // The clip's end may come after the unit has been torn out of the state, and then it must not
    // vanish.
    if (CurState() != UnitState::SkillRelease) return;
    hpBar->Hide();
    stateSystem->OnReset();
    // Without its collider it can't be hit from here until SkillReleaseStateExit turns it on
    // again, which is after the clip of coming up.
    m_Collider->SetEnabled(false);
    beginSneakPos = RootPosition();
    SetSneaking(true);
}

void Unit_MoleMiner::SkillReleaseStateHandle() {
    // The state also covers the two clips, in which the unit stays where it is.
    if (!sneaking) return;
    Tile* const here = TileAt(RootPosition());
    const Tile* const next =
        here ? here->field->GetTile(here->Row() + rowStep, here->Col() + colStep) : nullptr;
    // The dig has come to the edge of the field.
    if (!next) return ExitSneak(here);
    GetObject().SetPosition(
        MoveTowards(RootPosition(), next->LocalPosition(), sneakMoveSpeed * Time().delta));
    Undermine(*here);
    const bool isBlocked =
        !next->IsPassable && Distance(RootPosition(), next->LocalPosition()) < MapConstants::TileSize;
    if (!IsDie() &&
        (isBlocked || Distance(RootPosition(), beginSneakPos) >= LongestDig * MapConstants::TileSize))
        ExitSneak(here);
}

void Unit_MoleMiner::Undermine(Tile& under) {
    if (auto* barricade = dynamic_cast<Trap_Barricade*>(under.InstalledTrap.Get())) {
        // The handler comes here in each frame that the unit is below the same barricade, and
        // without the set the damage would add up. So one dig takes half of levelDurable: 100 of
        // 200.
        if (std::ranges::find(hitBarricadeIdSet, barricade->UniqueId()) != hitBarricadeIdSet.end()) return;
        hitBarricadeIdSet.push_back(barricade->UniqueId());
        barricade->BeAttack(barricade->levelDurable * 0.5f, UnitDeathReason::Damage);
    } else if (Trap* trap = under.InstalledTrap.Get()) {
        EffectManager::Instance().PlayEffect(EffectDefine::EF_BROKEN, under.LocalPosition());
        MapController::Instance().OnTarpDestroy(&under, *trap);
    }
    // The tile's type is what makes the cast below valid, so it must be tested first.
    if (under.tileType == TileType::DestroyableWall && under.IsWall())
        static_cast<Tile_Destroyable&>(under).BeAttack(Tricks::CrushingBlow, UnitDeathReason::Damage);
}

void Unit_MoleMiner::ExitSneak(Tile* under) {
    SetSneaking(false);
    SetSpineAnimation(
        skeletonAnimation->FindClip("skill2"), false, [this] { SkillExit(); }, true);
    auto* const barricade = under ? dynamic_cast<Trap_Barricade*>(under->InstalledTrap.Get()) : nullptr;
    // A barricade that still stands where the unit comes up is destroyed, whatever it had left.
    if (barricade && !barricade->IsDie()) barricade->Die(UnitDeathReason::Damage);
}

void Unit_MoleMiner::SkillReleaseStateExit() {
    SkillCaster::SkillReleaseStateExit();
    // A dig that was interrupted ends here without ExitSneak. After a normal one this call does
    // nothing.
    SetSneaking(false);
    DrawHpBar();
    m_Collider->SetEnabled(true);
}

void Unit_MoleMiner::SetSneaking(bool isUnderground) {
    // Several ways out lead here, and the effect should play only when the state really changes.
    if (std::exchange(sneaking, isUnderground) == isUnderground) return;
    GetObject().GetChild("sneakNode").SetActive(isUnderground);
    skeletonAnimation->GetObject().SetActive(!isUnderground);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_DIGGING, RootPosition());
}
