/*
 * Runs a pooled cart cell by cell along a rail and knocks aside the units that it meets. Send
 * takes the object from the pool and calls Init, which must reset the state of the run because the
 * object may have run before. OnFrame then advances the cursor, places and turns the cart, and
 * passes touched units to Hit, which explodes or throws them. The cart goes back to the pool at
 * the rail's end, when a tile is gone, or when Hp reaches 0.
 */
#include "battle/map/moving/MineCart.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/map/MapConstants.h"
#include "battle/map/tiles/Tile.h"
#include "battle/traps/Trap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/pools/SimplePool.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/tables/FieldSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Random.h"
#include "engine/physics/CircleCollider.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

MineCart::Kind MineCart::DrawKind() {
    // 1 to 10 gives Gold, 11 to 30 Bomb, and what is above 30 Plain.
    const int draw = GameRandom().Range(1, 100);
    return draw < 11 ? Kind::Gold : draw < 31 ? Kind::Bomb : Kind::Plain;
}

MineCart* MineCart::Send(const std::vector<Tile*>& route, Kind kind, Object& parent) {
    Object* const object = SimplePool::Spawn("MineCart", route.front()->LocalPosition());
    if (!object) return nullptr;
    object->SetParent(&parent);
    MineCart* const cart = object->Find<MineCart>();
    cart->Init(route, kind);
    return cart;
}

void MineCart::Init(const std::vector<Tile*>& rail, Kind kind) {
    constexpr int FirstRow = 9001;
    route.assign(rail.begin(), rail.end());
    type = kind;
    // Gold reads row 9001, Bomb 9002 and Plain 9003, so the order of Kind is tied to the table.
    row = &NeededRow<NeutralUnit>(FirstRow + static_cast<int>(kind));
    Hp = row->HP;
    hitUnit.clear();
    routeCursor = 0;
    movingTimer = rotationMomentum = 0.0f;
    // With lastRotation set first, Sway sees a turn of 0 and the cart starts without a swing.
    // Heading needs the route and the cursor to be set already.
    lastRotation = Heading(0.0f);
    Sway(lastRotation);
    GoldImage->SetEnabled(kind == Kind::Gold);
    BombImage->SetEnabled(kind == Kind::Bomb);
    NormalImage->SetEnabled(kind == Kind::Plain);
}

// ---- Its run

void MineCart::OnFrame() {
    if (!row || Time().delta <= 0.0f) return;
    const float movingTime = MapConstants::TileSize / row->speed;
    movingTimer += Time().delta;
    if (movingTimer >= movingTime) {
        // What is left over counts towards the next cell; a frame advances by one cell at most.
        movingTimer -= movingTime;
        ++routeCursor;
    }
    const bool isRailWhole =
        std::ranges::all_of(route, [](const Ref<Tile>& tile) { return static_cast<bool>(tile); });
    // This must come before PlaceOf, which needs both tiles of the step. With 5 cells the run ends
    // when the cursor reaches 4.
    if (routeCursor + 1 >= route.size() || !isRailWhole) return SimplePool::Despawn(GetObject());

    const float share = Clamp01(movingTimer / movingTime);
    GetObject().SetPosition(Lerp(PlaceOf(routeCursor), PlaceOf(routeCursor + 1), share));
    Sway(Heading(share));
    Trap::HitUnitWithCirle<Unit>(GetObject().Position(), radius,
                                 ActorDefine::ENEMY_LAYER | ActorDefine::PLAYER_LAYER,
                                 [this](Unit& unit) { Hit(unit); });
}

/// The battle stands still meanwhile, so it wouldn't find its rail again before the player has chosen a
/// piece.
void MineCart::FollowMap(const ShiftAt& shiftAt) {
    const Vec2 place = GetObject().Position();
    GetObject().SetPosition(place + shiftAt(place));
}

Vec2 MineCart::PlaceOf(std::size_t index) const {
    return route[index]->LocalPosition();
}

float MineCart::Heading(float share) const {
    // A bend at a cell is spread from half a cell before it to half a cell after. With the cursor
    // at 3, share 0.3 blends the steps into cells 3 and 4 by 0.8, and share 0.7 blends those into
    // 4 and 5 by 0.2.
    const std::size_t nearest = share > 0.5f ? routeCursor + 1 : routeCursor;
    const auto stepInto = [this](std::size_t index) {
        return (PlaceOf(index) - PlaceOf(index - 1)).Normalized();
    };
    // The first cell and the last two use a plain step; max keeps index - 1 from wrapping below 0.
    if (nearest == 0 || nearest + 2 >= route.size())
        return AngleOf(stepInto(std::max<std::size_t>(nearest, 1)));
    return AngleOf(
        Lerp(stepInto(nearest), stepInto(nearest + 1), share > 0.5f ? share - 0.5f : share + 0.5f));
}

/// Lets the cart swing out in a bend and settle again.
void MineCart::Sway(float heading) {
    constexpr float Swing = 20.0f, Damping = 7.0f;
    // The remainder takes the short way round: from 350 to 10 degrees is 20, not -340.
    rotationMomentum +=
        std::remainder(heading - std::exchange(lastRotation, heading), 360.0f) * Swing * Time().delta;
    GetObject().SetRotation(heading + rotationMomentum + 90.0f);
    rotationMomentum -= Time().delta * Damping * rotationMomentum;
}

// ---- Collisions

void MineCart::Hit(Unit& unit) {
    // Once a hit has ended the run, the rest of the same sweep does nothing.
    if (!IsActive() || std::ranges::count(hitUnit, unit.uniqueId) > 0) return;
    hitUnit.push_back(unit.uniqueId);
    // Taken first, since the blow may move the unit.
    const Vec2 touch = unit.m_Collider->NearestPoint(GetObject().Position());
    if (type == Kind::Bomb) {
        Explode(unit);
    } else {
        BlowUp(unit);
        unit.BeAttack(DamageTo(unit), UnitDeathReason::Damage);
    }
    if (row->collisionDropGold > 0) PayBloodStones(row->collisionDropGold, touch);
    // With Hp 3 the third unit ends the run.
    if (--Hp == 0.0f) SimplePool::Despawn(GetObject());
}

void MineCart::Explode(Unit& touching) {
    constexpr float Side = 2.0f * MapConstants::TileSize;
    const Vec2 place = GetObject().Position();
    EffectManager::Instance().PlayEffect(EffectDefine::EF_EXPLODE, place);
    SoundManager::Instance().PlaySound(place, SoundDefine::explosion);
    Trap::HitUnitWithRectangle<IHittable>(place, {Side, Side}, ActorDefine::ALL_HITTABLE_LAYER,
                                          [&](IHittable& target) {
                                              target.BeAttack(DamageTo(target), UnitDeathReason::MineCraft);
                                              if (!touching.IsDie()) BlowUp(touching);
                                          });
}

void MineCart::BlowUp(Unit& unit) const {
    constexpr float Strengths[] = {0.5f, 0.65f, 0.8f, 0.9f, 1.0f, 1.25f};
    constexpr float ForceFactor = 40.0f, UntilItLands = 1000000.0f;
    unit.AddFixedState(StateType::BlowUp, 0.0f, UntilItLands, "AUTO");
    AchievementSystem::ReportTrapEffect(AchievementSystem::TrapLogicEffect::blowup, 0, 0, unit);
    // A MaxVerticalForce of 10 gives a push between 200 and 500.
    const float force = static_cast<float>(row->MaxVerticalForce) * ForceFactor *
                        Strengths[GameRandom().Range(0, static_cast<int>(std::size(Strengths)))];
    unit.Knock((unit.RootPosition() - GetObject().Position()).Normalized() * force,
               PushSource::Neutral_MineCart, {}, false, PushMode::Impulse);
}

float MineCart::DamageTo(IHittable& target) const {
    return CalcUtility::GetDamage(target,
                                  CalcUtility::CalculateMineCartDamage(row->attack, Globality::difficulty),
                                  AttackType::Physic, -1);
}
