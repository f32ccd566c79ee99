#include "battle/units/skills/lasting/AutoFort.h"

#include <algorithm>

#include "battle/IHittable.h"
#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/Tile.h"
#include "battle/traps/Trap.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "data/GameTypes.h"
#include "engine/draw/LineRenderer.h"
#include "engine/time/FrameTime.h"

void AutoFort::Init() {
    constexpr float Step = 0.1f;
    const Field& field = MapController::Instance().GetField();
    const auto isOpen = [&field](Vec2 point) {
        const Tile* const ground = field.GetTile(point.x, point.y);
        return ground && !ground->IsWall();
    };
    while (soDirection != Vec2{} && isOpen(Place() + soDirection * fireDistance))
        fireDistance += Step;
    Figure().SetLocalRotation(AngleOf(soDirection) - 90.0f);
}

void AutoFort::OnFrame() {
    constexpr float SetUpSeconds = 0.4f, LingerSeconds = 0.5f, FadeSeconds = 1.0f / 3.0f, FireSpeed = 12.0f;
    const bool wasFiring = age >= SetUpSeconds;
    age += Time().delta;
    if (age < SetUpSeconds) return;
    if (!wasFiring) PlaySound(SoundDefine::RoleSkill1201);
    const float length = std::min((age - SetUpSeconds) * FireSpeed, fireDistance);
    const float fading = (age - SetUpSeconds - fireDistance / FireSpeed - LingerSeconds) / FadeSeconds;
    auto& beam = GetObject().Get<LineRenderer>("beam");
    beam.SetEnds(Place(), Place() + soDirection * length);
    beam.width = 0.7f * Clamp01(1.0f - fading);
    if (fading < 0.0f) HitUnitsWithCast(length);
    if (fading >= 1.0f) Recycle();
}

void AutoFort::HitUnitsWithCast(float length) {
    const Vec2 along = soDirection * std::max(length - MapConstants::TileHalfSize, 0.0f);
    const Vec2 size{std::abs(along.x) + MapConstants::TileSize, std::abs(along.y) + MapConstants::TileSize};
    Trap::HitUnitWithRectangle<IHittable>(Place() + along * 0.5f, size, ActorDefine::TRAP_ATK_LAYER,
                                          [this](IHittable& target) {
                                              if (std::ranges::count(hitIds, target.UniqueId()) > 0) return;
                                              hitIds.push_back(target.UniqueId());
                                              Hit(target, Damage(), AttackType::Magic);
                                          });
}
