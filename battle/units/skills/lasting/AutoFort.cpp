/*
 * Fires a beam in one fixed direction. Init starts the Fire routine, which runs the attack over
 * many frames and recycles the object at its end. The reach is measured once, before the beam
 * first shows, so a wall that appears later doesn't shorten it. While the beam grows and holds,
 * ShowBeam and HitUnitsWithCast get the same length, which keeps picture and damage together.
 */
#include "battle/units/skills/lasting/AutoFort.h"

#include <algorithm>
#include <cmath>

#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "battle/traps/Trap.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/GameTypes.h"
#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"
#include "engine/puppet/PuppetClip.h"
#include "engine/time/FrameTime.h"

void AutoFort::Init() {
    // The direction (1, 0) has the angle 0 and gives -90 degrees, which turns the local y axis,
    // along which ShowBeam stretches the beam, onto the direction.
    GetObject().SetLocalRotation(AngleOf(soDirection) - 90.0f);
    Fire();
}

Routine AutoFort::Fire() {
    constexpr float LingerSeconds = 0.5f, FadeSeconds = 1.0f / 3.0f;
    co_await GameSeconds(0.1f + Figure().FindClip("create")->seconds);
    Figure().Play("attack", PlayMode::Once);
    PlaySound(SoundDefine::RoleSkill1201);
    const float fireDistance = DistanceToWall();
    // With a reach of 6 at speed 2, the beam grows for 3 seconds and holds for 0.5. Enemies that
    // walk into the held beam are still hit, but the fade after it does no damage.
    for (float seconds = 0.0f; seconds < fireDistance / fireSpeed + LingerSeconds; seconds += Time().delta) {
        const float length = std::min(seconds * fireSpeed, fireDistance);
        ShowBeam(length, 1.0f + 0.12f * std::sin(seconds * 50.0f));
        HitUnitsWithCast(length);
        co_await NextFrame();
    }
    for (float seconds = FadeSeconds; seconds > 0.0f; seconds -= Time().delta) {
        ShowBeam(fireDistance, seconds / FadeSeconds);
        co_await NextFrame();
    }
    GetObject().GetChild("beam").SetActive(false);
    Figure().Play("recycle", PlayMode::Once, [this] { Recycle(); });
}

/// Returns how far the beam reaches. Barricades count as walls; without any wall, the map's edge ends the
/// beam.
float AutoFort::DistanceToWall() const {
    const float toEdge = DistanceToEdge();
    if (toEdge == 0.0f) return 0.0f;
    const PhysicsHits walls = Physics::CastRay(Place(), soDirection, toEdge, ActorDefine::WALL_LAYER);
    return walls.empty() ? toEdge : walls.begin()->distance;
}

float AutoFort::DistanceToEdge() const {
    constexpr float Step = 0.1f;
    Field& field = MapController::Instance().GetField();
    const auto isOnMap = [&field](Vec2 point) { return field.GetTile(point.x, point.y) != nullptr; };
    float distance = 0.0f;
    // A zero direction would never leave the map, so the check prevents an endless loop. The
    // result is the first sampled point off the map, up to one step past the edge.
    while (soDirection != Vec2{} && isOnMap(Place() + soDirection * distance))
        distance += Step;
    return distance;
}

void AutoFort::ShowBeam(float length, float strength) {
    Object& beam = GetObject().GetChild("beam");
    beam.SetActive(true);
    beam.SetLocalScale({strength, 1.0f});
    beam.GetChild("ray").SetLocalScale({1.0f, std::max(length, 0.01f)});
    beam.GetChild("endEffectPoint").SetLocalPosition({0.0f, length});
}

void AutoFort::HitUnitsWithCast(float length) {
    // The size below adds half a tile at both ends, so half a tile comes off here to keep the box
    // from reaching past the beam's tip.
    const Vec2 along = soDirection * std::max(length - MapConstants::TileHalfSize, 0.0f);
    const Vec2 size{std::abs(along.x) + MapConstants::TileSize, std::abs(along.y) + MapConstants::TileSize};
    Trap::HitUnitWithRectangle<IHittable>(Place() + along * 0.5f, size, ActorDefine::TRAP_ATK_LAYER,
                                          [this](IHittable& target) {
                                              if (std::ranges::count(hitIds, target.UniqueId()) > 0) return;
                                              hitIds.push_back(target.UniqueId());
                                              Hit(target, Damage(), AttackType::Magic);
                                          });
}
