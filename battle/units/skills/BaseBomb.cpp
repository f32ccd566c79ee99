#include "battle/units/skills/BaseBomb.h"

#include <algorithm>
#include <utility>
#include <vector>
#include "data/tables/HeroSheets.h"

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
#include "data/tables/NeededRow.h"
#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tween.h"

BaseBomb& BaseBomb::Cast(SkillType skill, TileBase& tile, Vec2 direction, int charges) {
    const PlayerData& player = PlayerData::Instance();
    BaseBomb& bomb = Instantiate(SkillNameOf(skill), nullptr).Get<BaseBomb>();
    bomb.skillSheet = &NeededRow<GameRoleSkills>(static_cast<int>(skill));
    bomb.level = player.GetRoleSkillLv(player.GetCurRoleType(), skill);
    bomb.tile = &tile;
    bomb.soDirection = direction;
    bomb.accumulatePower = charges;
    if (bomb.skillSheet->skillDuration > 0.000001f) bomb.duration = bomb.skillSheet->skillDuration;
    tile.IsLoadRoleSkill = true;
    bomb.GetObject().SetPosition(tile.GetObject().Position());
    const Vec2 size = bomb.Figure().LocalScale();
    bomb.Figure().SetLocalScale(size * 0.3f);
    ScaleTo(bomb.Figure(), size.x, 0.25f).Ease(Easing::OutBack);
    bomb.Init();
    return bomb;
}

void BaseBomb::OnFrame() {
    if (curState == State::Launch) {
        LaunchWhenDue();
    } else if (curState == State::Idle && Scout()) {
        SetLaunch();
    }
    if (duration && (*duration -= Time().delta) <= 0.0f) Recycle();
}

void BaseBomb::OnLateFrame() {
    if (bindingTile && tile) GetObject().SetPosition(tile->GetObject().Position());
}

bool BaseBomb::Scout() {
    if (!GameManager::Instance().GameRunning()) return false;
    const int method = skillSheet->TriggeMethod;
    return method == 0 || FindUnit(skillSheet->skillRange * MapConstants::TileSize,
                                   method == 2 ? ActorDefine::ENEMY_LAYER : ActorDefine::TRAP_ATK_LAYER);
}

bool BaseBomb::ScoutCallBack(Unit& unit) const {
    return IsFoe(unit);
}

void BaseBomb::SetLaunch() {
    if (curState != State::Idle) return;
    curState = State::Launch;
    delayFlagTime = GameManager::Instance().gameTime;
    LaunchWhenDue();
}

void BaseBomb::LaunchWhenDue() {
    if (GameManager::Instance().gameTime - delayFlagTime < static_cast<float>(skillSheet->EffectiveDelay))
        return;
    curState = State::Disable;
    Launch();
}

void BaseBomb::Recycle() {
    if (std::exchange(isOver, true)) return;
    FreeTile();
    LetGo();
    GetObject().Destroy();
}

void BaseBomb::FreeTile() {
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
    if (interTimer >= intervalSeconds) {
        interTimer = 0.0f;
        PlaySound(sound);
    }
    Figure().Get<SpriteRenderer>().flash = 0.7f * (1.0f - interTimer / intervalSeconds);
}

float BaseBomb::Damage() const {
    const float share = NeededRow<SkillBreakthroughSheet>(skillSheet->id).DamageUpgradeCoefficient;
    return CalcUtility::CalculateRoleSkillDamage(static_cast<float>(skillSheet->damage),
                                                 share * static_cast<float>(level - 1));
}

float BaseBomb::Grown(float base) const {
    return base + NeededRow<SkillBreakthroughSheet>(skillSheet->id).param1 * static_cast<float>(level - 1);
}

void BaseBomb::Hit(IHittable& target, float value, AttackType type, UnitDeathReason reason) {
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
    std::vector<int> hitIds;
    for (const Vec2 arm : {Vec2{wide, Narrow}, Vec2{Narrow, wide}}) {
        Trap::HitUnitWithRectangle<IHittable>(Place(), arm, AllLayers, [&](IHittable& target) {
            if (std::ranges::count(hitIds, target.UniqueId()) > 0) return;
            hitIds.push_back(target.UniqueId());
            hit(target);
        });
    }
}

void BaseBomb::HitFoes(const std::function<void(Unit&)>& hit) const {
    HitUnitWithSkillRange([&hit](IHittable& target) {
        if (target.AsUnit() && IsFoe(target)) hit(*target.AsUnit());
    });
}

void BaseBomb::HurtFoes(float value) const {
    HitUnitWithSkillRange([value](IHittable& target) { Hit(target, value, AttackType::Physic); });
}

void BaseBomb::AfflictFoes(StateType state, float value, float seconds) const {
    HitFoes([&](Unit& unit) { unit.AddFixedState(state, value, seconds, "AUTO"); });
}
