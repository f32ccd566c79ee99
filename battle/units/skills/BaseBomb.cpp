/*
 * Runs the life of a skill lying on a tile and gives derived skills their tools for finding,
 * hitting and pushing. Cast makes the object and Drop fills in its row, level and tile, which
 * nearly everything else relies on. OnFrame then polls Scout while the state is Idle; SetLaunch
 * starts the delay, and LaunchWhenDue calls Launch when it has passed. The state only moves
 * forward, from Idle through Launch to Disable. Recycle ends the skill, either when its duration
 * runs out or when called directly.
 */
#include "battle/units/skills/BaseBomb.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "battle/map/MapConstants.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/Trap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/SkillNames.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Template.h"
#include "engine/time/FrameTime.h"

BaseBomb& BaseBomb::Cast(SkillType skill, TileBase& tile, Vec2 direction, int charges) {
    BaseBomb& bomb = Instantiate(SkillNameOf(skill)).Get<BaseBomb>();
    bomb.Drop(skill, tile, direction, charges);
    return bomb;
}

const Sprite* BaseBomb::PictureOf(SkillType skill) {
    // Reads the template itself, so no object is put into the scene.
    return LoadTemplate(SkillNameOf(skill)).Get<BaseBomb>().picture;
}

void BaseBomb::Drop(SkillType skill, TileBase& place, Vec2 direction, int charges) {
    const PlayerData& player = PlayerData::Instance();
    skillSheet = &NeededRow<GameRoleSkills>(static_cast<int>(skill));
    level = player.GetRoleSkillLv(player.GetCurRoleType(), skill);
    tile = &place;
    soDirection = direction;
    accumulatePower = charges;
    // A row without a duration leaves the value empty, and then time alone never ends the skill.
    if (skillSheet->skillDuration > 0.000001f) duration = skillSheet->skillDuration;
    // Marks the tile as taken until FreeTile clears it.
    place.IsLoadRoleSkill = true;
    GetObject().SetPosition(place.GetObject().Position());
    Figure().Play("create", PlayMode::Once);
    Figure().Queue("await");
    // Comes after the row, level, tile and position are set, so that overrides can use them.
    Init();
    if (setsLaunchAfter > 0.0f) DelayLaunch();
}

Routine BaseBomb::DelayLaunch() {
    co_await GameSeconds(setsLaunchAfter);
    // The skill may have ended during the wait. If it has merely launched, SetLaunch itself
    // ignores the call.
    if (!isOver) SetLaunch();
}

Puppet& BaseBomb::Figure() const {
    return GetObject().Get<Puppet>("figure");
}

void BaseBomb::OnFrame() {
    if (isOver) return;
    if (curState == State::Launch) {
        LaunchWhenDue();
    } else if (curState == State::Idle && Scout()) {
        SetLaunch();
    }
    // The time runs in every state, also while waiting and after the launch. A skill without a
    // duration must call Recycle itself, as nothing here does it after Launch.
    if (duration && (*duration -= Time().delta) <= 0.0f) Recycle();
}

void BaseBomb::OnLateFrame() {
    // Done late in the frame, to pick up a position that the tile has been given during it.
    if (bindingTile && tile) GetObject().SetPosition(tile->GetObject().Position());
}

void BaseBomb::FollowMap(const ShiftAt& shiftAt) {
    GetObject().SetPosition(Place() + shiftAt(Place()));
}

bool BaseBomb::Scout() {
    if (!GameManager::Instance().GameRunning()) return false;
    const int method = skillSheet->TriggeMethod;
    // Method 0 needs no target and launches as soon as the game runs. Method 2 looks on the enemy
    // layer, and other values on the wider trap layer. The range is the side of the square, not a
    // radius: 3 reaches one and a half tiles to each side.
    return method == 0 || FindUnit(skillSheet->skillRange * MapConstants::TileSize,
                                   method == 2 ? ActorDefine::ENEMY_LAYER : ActorDefine::TRAP_ATK_LAYER);
}

bool BaseBomb::ScoutCallBack(Unit& unit) const {
    return IsFoe(unit);
}

void BaseBomb::SetLaunch() {
    // A target and the timer can both ask for the launch. The second request must not restart the
    // delay or launch again.
    if (curState != State::Idle) return;
    curState = State::Launch;
    delayFlagTime = GameManager::Instance().gameTime;
    SetLaunchAnimation();
    // With a delay of 0 this launches at once, not in the next frame.
    LaunchWhenDue();
}

void BaseBomb::SetLaunchAnimation() {
    const PuppetClip* const attack = Figure().FindClip("attack");
    if (!attack) return;
    Figure().Play("create", PlayMode::Once);
    Figure().Queue(attack);
}

void BaseBomb::LaunchWhenDue() {
    if (GameManager::Instance().gameTime - delayFlagTime < static_cast<float>(skillSheet->EffectiveDelay))
        return;
    // Set before Launch, so that nothing called from there can launch a second time.
    curState = State::Disable;
    Launch();
}

void BaseBomb::Recycle() {
    // The flag is set first, so a LetGo that calls Recycle again doesn't loop. The tile and
    // whatever is held are given back before the object is destroyed.
    if (std::exchange(isOver, true)) return;
    FreeTile();
    LetGo();
    GetObject().Destroy();
}

void BaseBomb::FreeTile() {
    // Works once for each skill. If the tile was freed early and another skill lies there by now,
    // the later Recycle must not clear that skill's mark.
    if (std::exchange(holdsTile, false) && tile) tile->IsLoadRoleSkill = false;
}

void BaseBomb::PlaySound(int sound) const {
    SoundManager::Instance().PlaySound(Place(), sound);
}

void BaseBomb::PlayEffect(std::string_view name) const {
    EffectManager::Instance().PlayEffect(name, Place());
}

void BaseBomb::Beep(int sound, float intervalSeconds) {
    interTimer += Time().delta;
    if (interTimer < intervalSeconds) return;
    // The excess is dropped: with an interval of 0.5, a beep at 0.6 starts again from 0, not from
    // 0.1.
    interTimer = 0.0f;
    PlaySound(sound);
    Figure().Flash();
}

const SkillBreakthroughSheet& BaseBomb::Growth() const {
    return NeededRow<SkillBreakthroughSheet>(skillSheet->id);
}

float BaseBomb::Damage() const {
    const float share = Growth().DamageUpgradeCoefficient;
    // Level 1 adds nothing. A coefficient of 0.1 at level 4 passes on a growth of 0.3.
    return CalcUtility::CalculateRoleSkillDamage(static_cast<float>(skillSheet->damage),
                                                 share * static_cast<float>(level - 1));
}

float BaseBomb::Grown(float base) const {
    return base + Growth().param1 * static_cast<float>(level - 1);
}

void BaseBomb::Hit(IHittable& target, float value, AttackType type, UnitDeathReason reason) {
    // Filters by side here, so callers can pass whatever the skill's shape contains.
    if (IsFoe(target)) target.BeAttack(CalcUtility::GetDamage(target, value, type, -1), reason);
}

void BaseBomb::Push(Unit& unit, Vec2 direction, PushSource source) const {
    if (!unit.IsDie())
        unit.Knock(direction * static_cast<float>(skillSheet->force), source, std::nullopt, false,
                   PushMode::Impulse);
}

Unit* BaseBomb::FindUnit(float side, LayerMask layers) const {
    return Trap::GetEntityWithRectangle<Unit>(Place(), {side, side}, layers,
                                              [this](Unit& unit) { return ScoutCallBack(unit); });
}

void BaseBomb::HitUnitWithSkillRange(const std::function<void(IHittable&)>& hit) const {
    constexpr float Narrow = MapConstants::TileSize;
    // Only whole tiles count here: a range of 3.9 gives 3 tiles, while Scout uses the full 3.9.
    const float wide = static_cast<float>(Truncate(skillSheet->skillRange)) * Narrow;
    switch (static_cast<Field::GetRangeTileType>(skillSheet->skillRangeType)) {
        case Field::GetRangeTileType::None:
            return;
        case Field::GetRangeTileType::HorizontalOnce:
            return Trap::HitUnitWithRectangle<IHittable>(Place(), {wide, Narrow}, ActorDefine::TRAP_ATK_LAYER,
                                                         hit);
        case Field::GetRangeTileType::Sudoku:
            return Trap::HitUnitWithRectangle<IHittable>(Place(), {wide, wide}, ActorDefine::TRAP_ATK_LAYER,
                                                         hit);
        case Field::GetRangeTileType::Cross:
            break;
    }
    // The two arms of the cross overlap in the middle, where a target would be hit twice. With a
    // range of 3 they measure 3 by 1 and 1 by 3 tiles.
    std::vector<int> hitIds;
    for (const Vec2 arm : {Vec2{wide, Narrow}, Vec2{Narrow, wide}}) {
        Trap::HitUnitWithRectangle<IHittable>(Place(), arm, AllLayers, [&](IHittable& target) {
            if (std::ranges::count(hitIds, target.UniqueId()) > 0) return;
            // Noted before the call, so a target whose callback throws isn't tried again by the
            // second arm.
            hitIds.push_back(target.UniqueId());
            try {
                hit(target);
            } catch (const std::exception& problem) {  // so that the others are still hit
                LogWarning(std::string("角色技能回调出错") + problem.what());
            }
        });
    }
}

void BaseBomb::HitFoes(const std::function<void(Unit&)>& hit) const {
    HitUnitWithSkillRange([&hit](IHittable& target) {
        if (target.AsUnit() && IsFoe(target)) hit(*target.AsUnit());
    });
}

void BaseBomb::HurtFoes(float value) const {
    // Unlike HitFoes, this also damages foes that aren't units.
    HitUnitWithSkillRange([value](IHittable& target) { Hit(target, value, AttackType::Physic); });
}

void BaseBomb::AfflictFoes(StateType state, float value, float seconds) const {
    HitFoes([&](Unit& unit) { unit.AddFixedState(state, value, seconds, "AUTO"); });
}
