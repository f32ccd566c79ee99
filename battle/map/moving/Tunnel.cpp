/*
 * Runs both ends of a tunnel on one cycle: OnFrame lets a timer run up, Play starts a clip, and
 * the clip's event triggers Swallow at an entrance or Release at an exit. Swallow gathers what is
 * in front, switches it off and queues it as a Load at the target end; the exit hands out its
 * loads one at a time, oldest first. From Play until the event, isPlay holds the timer. Init comes
 * first, for OnFrame does nothing without a tile.
 */
#include "battle/map/moving/Tunnel.h"

#include <algorithm>
#include <utility>

#include "battle/map/MapConstants.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "battle/traps/Trap.h"
#include "battle/traps/types/barrel/Projectile_5024_Barrel.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {
constexpr Vec2 SearchSquare{MapConstants::TileHalfSize, MapConstants::TileHalfSize};
}

Tile* Tunnel::FindFront(const TileBase& tile, int direction) {
    if (direction < 0 || direction > 3) return nullptr;
    // The offset tables list corners between the sides, so direction 3, down, is entry 6.
    const std::size_t side = 2 * static_cast<std::size_t>(direction);
    return tile.field->GetTile(tile.Row() + MapConstants::DIRECTION_ROWOFFSET[side],
                               tile.Col() + MapConstants::DIRECTION_COLOFFSET[side]);
}

void Tunnel::Init(TileBase& end, int direction) {
    constexpr std::string_view SkinNames[] = {"blue", "green", "orange", "purple"};
    constexpr float EnterSeconds = 3.0f, ExitSeconds = 1.0f;
    tile = &end;
    facing = direction;
    isEntrance = end.railTileType == RailTileType::Enter;
    duration = !isEntrance ? ExitSeconds : end.RailInterval > 0.0f ? end.RailInterval : EnterSeconds;
    // An entrance starts with its wait already over and can gulp at once; an exit has to count
    // first.
    timer = isEntrance ? duration : 0.0f;
    spine = GetObject().FindInChildren<Puppet>();
    spine->SetFigure(figure + (direction == 1 ? "Up" : direction == 3 ? "Down" : "Side"));
    spine->SetSkin(SkinNames[std::clamp(end.RailColor, 0, 3)]);
    spine->isMirrored = direction == 0;
    spine->Play(isEntrance ? "await" : "await_tail");
    // Whatever the event is called, it counts as the moment to act. Nothing else here clears
    // isPlay, so a clip without an event would stop this end for good.
    spine->onEvent.Listen(*this, [this](std::string_view) {
        isPlay = false;
        isEntrance ? Swallow() : Release();
    });
}

void Tunnel::Collapse() {
    // The queue is emptied before the first unit dies, so nothing that a death sets off finds
    // these loads still waiting.
    for (const Load& load : std::exchange(loads, {})) {
        for (const Ref<Unit>& unit : load.units) {
            if (unit) unit->Die(UnitDeathReason::DieMapRemove);
        }
        for (const Ref<Projectile_5024_Barrel>& barrel : load.projectiles) {
            if (!barrel) continue;
            barrel->GetObject().SetActive(true);  // else its pool would think that it is back already
            barrel->Recycle();
        }
    }
}

Tunnel* Tunnel::TargetTunnel() const {
    return tile->RailTargetTile ? tile->RailTargetTile->tunnel.Get() : nullptr;
}

Vec2 Tunnel::FireDir() const {
    return (PointTile()->LocalPosition() - tile->LocalPosition()).Normalized();
}

void Tunnel::OnFrame() {
    if (!tile || isPlay || GameManager::Instance().GameState() != GameStateStruct::Gaming) return;
    // An idle exit's timer stands still, so a load that arrives there waits its time rather than
    // coming out at once.
    if (!isEntrance && loads.empty()) return;
    timer += Time().delta;
    // With nobody in front, an entrance's timer runs on past the duration, so the next comer is
    // taken without delay.
    if (timer < duration || !PointTile()) return;
    if (!isEntrance) return Play("vomit", "await_tail", SoundDefine::tunnel_out);
    if (TargetTunnel() && IsAnybodyInFront()) Play("attack", "await", SoundDefine::tunnel_in);
}

void Tunnel::Play(std::string_view clip, std::string_view rest, int sound) {
    // Counting resumes only after the clip's event, so the time up to that event adds to the pause
    // between two gulps.
    timer = 0.0f;
    isPlay = true;
    spine->Play(clip, PlayMode::Once);
    spine->Queue(rest);
    SoundManager::Instance().PlayUISound(sound);
}

// ---- Entrance

bool Tunnel::IsAnybodyInFront() const {
    return PointTile()->IsBarricade() || !FindBarrels().empty() ||
           !Physics::OverlapBox(PointTile()->LocalPosition(), SearchSquare, 0.0f, ActorDefine::ENEMY_LAYER)
                .empty();
}

std::vector<Ref<Projectile_5024_Barrel>> Tunnel::FindBarrels() const {
    std::vector<Ref<Projectile_5024_Barrel>> barrels;
    Trap::HitUnitWithRectangle<Projectile_5024_Barrel>(
        PointTile()->LocalPosition(), SearchSquare, MaskOf(ObjectLayer::Default),
        [&](Projectile_5024_Barrel& barrel) { barrels.emplace_back(barrel); });
    return barrels;
}

void Tunnel::Swallow() {
    constexpr int Glutton = 4206;
    if (!PointTile()) return;
    // Comes before the look for an exit, so a barricade breaks even when the tunnel leads nowhere.
    BreakBarricade();
    Tunnel* const exit = TargetTunnel();
    if (!exit) return;
    Load load{{}, FindBarrels()};
    int inFront = 0;
    // Twice the size of the box that IsAnybodyInFront tests, so a unit that moved a little during
    // the clip is still caught.
    Trap::HitUnitWithRectangle<Unit>(PointTile()->LocalPosition(), SearchSquare * 2.0f,
                                     ActorDefine::ENEMY_LAYER, [&](Unit& unit) {
                                         ++inFront;
                                         if (unit.IsBoss()) return;
                                         unit.ChangeState(UnitState::Idle, true);
                                         // Tested after the forced change to Idle, so a unit that
                                         // is dead by then is left outside rather than stored.
                                         if (unit.IsDie()) return;
                                         unit.GetObject().SetActive(false);
                                         load.units.emplace_back(unit);
                                     });
    for (const Ref<Projectile_5024_Barrel>& barrel : load.projectiles)
        barrel->GetObject().SetActive(false);
    if (inFront == 0 && load.projectiles.empty()) return;
    exit->AddExit(std::move(load));
    AchievementSystem::ReportReached(Glutton, inFront);
}

// ---- Exit

void Tunnel::Release() {
    Tile* const front = PointTile();
    if (!front || loads.empty()) return;
    const Load load = std::move(loads.front());
    loads.pop_front();
    BreakBarricade();
    front->InitStartPointSpawnDirection();
    const auto [right, up, left, down] = front->clampSpawnPos;
    for (const Ref<Unit>& unit : load.units) {
        if (!unit) continue;
        const float x = GameRandom().Range(left, right);
        // Placed while still inactive, so that it doesn't show up for a moment at the entrance
        // where it vanished.
        unit->GetObject().SetPosition(front->LocalPosition() + Vec2{x, GameRandom().Range(down, up)});
        unit->GetObject().SetActive(true);
        unit->pathFinder->MatchTile();
        unit->stateSystem->LetGo();
    }
    for (const Ref<Projectile_5024_Barrel>& barrel : load.projectiles) {
        if (!barrel) continue;
        barrel->GetObject().SetPosition(front->LocalPosition());
        barrel->GetObject().SetActive(true);
        barrel->ResetFireDir(FireDir(), front->LocalPosition());
    }
}

void Tunnel::BreakBarricade() const {
    // Callers have made sure that there is a cell in front. The named Ref gives the span of one
    // element something to point at.
    const Ref<Tile> front = PointTile();
    if (front->IsBarricade()) tile->field->ReportOverlappedTiles({&front, 1});
}
