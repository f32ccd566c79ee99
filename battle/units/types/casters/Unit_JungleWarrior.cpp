/*
 * Several times a second the unit searches the tiles around it for a wall that would shorten its
 * route, and FindAnchor fixes the point where the vine will hold. In the skill state the clip's
 * event throws the vine, the vine grows until it reaches skillTarget, and from then on the unit is
 * pulled along it. Meanwhile foothold follows the last ground that would bear it, so a leap that
 * ends over bad ground can be taken back. Leaving the state restores the flags, the place and the
 * upright figure, however the leap ended.
 */
#include "battle/units/types/casters/Unit_JungleWarrior.h"

#include <algorithm>
#include <cmath>

#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/FlowField.h"
#include "battle/map/tiles/Tile.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/UnitSheets.h"
#include "engine/draw/LineRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void Unit_JungleWarrior::OnCreate() {
    SkillCaster::OnCreate();
    skillNode = GetObject().FindChild("skillNode");
    rope = skillNode->Find<LineRenderer>();
    ropeEnd = skillNode->FindChild("end");
}

float Unit_JungleWarrior::SkillInterval() const {
    constexpr int LeapRow = 3011;
    // The wait is one second longer than the table's number: 9 there gives 10 here.
    return static_cast<float>(NeededRow<UnitSkillSheet>(LeapRow).skillReleaseInterval + 1);
}

// ---- Choosing the leap

/// Decides about a leap. Unlike other skills, it is possible even while the unit is blown up.
void Unit_JungleWarrior::DetectionSkillRelease() {
    // One look can visit 81 tiles and cast rays, so it isn't done in each frame. The tick starts
    // again even when the look leads to nothing.
    curDSTick += Time().delta;
    if (curDSTick < detectSkillInterval) return;
    curDSTick = 0.0f;
    if (IsSkillCDLoad() || CurState() == UnitState::SkillRelease || disableSkillCapability ||
        stateSystem->DetectBlockSkill())
        return;
    const Tile* const to = FindLeapTile();
    // FindAnchor also stores skillTarget and stops the body, so it belongs right before the change
    // of state, which relies on both.
    if (to && FindAnchor(*to)) ChangeState(UnitState::SkillRelease);
}

/// Returns the tile to leap at, or null. A later tile wins when it is farther or saves more, so the order of
/// the search matters.
const Tile* Unit_JungleWarrior::FindLeapTile() const {
    // The square must hold the whole ring of allowed distances. The unit may stand half a tile off
    // the centre, so 3.3 tiles can reach 3.8 from it, and 4 is enough.
    constexpr int Reach = 4;
    constexpr float Nearest = 2.2f * MapConstants::TileSize, Farthest = 3.3f * MapConstants::TileSize;
    const Field& field = *MapController::Instance().field;
    const Vec2 place = RootPosition();
    const Tile* const here = field.GetTile(place.x, place.y);
    // GainOfLeap reads the route without asking whether there is one.
    if (!here || !pathFinder->OriginFlowFiled()) return nullptr;
    const Tile* best = nullptr;
    float bestDistance = 0.0f;
    int bestGain = 0;
    for (int row = here->Row() - Reach; row <= here->Row() + Reach; ++row) {
        for (int col = here->Col() - Reach; col <= here->Col() + Reach; ++col) {
            const float distance = Distance(Field::GetTilePosition(row, col), place);
            const Tile* const to =
                distance < Nearest || distance > Farthest ? nullptr : field.GetTile(row, col);
            const std::optional<int> gain = to ? GainOfLeap(*here, *to) : std::nullopt;
            // One better value is enough. After a tile at 2.5 tiles that saves 6 steps, one at 3
            // tiles that saves 3 takes its place, and then one at 2.5 that saves 4 takes it back.
            // The cast comes last because it costs the most.
            if (!gain || (distance <= bestDistance && *gain <= bestGain) || !HasClearThrow(*to)) continue;
            best = to;
            bestDistance = distance;
            bestGain = *gain;
        }
    }
    return best;
}

std::optional<int> Unit_JungleWarrior::GainOfLeap(const Tile& from, const Tile& to) const {
    constexpr float NearlyStraight = 0.9238795f;  // cosine of 22.5 degrees
    constexpr int LeastGain = 3;
    const Vec2 way = (to.LocalPosition() - RootPosition()).Normalized();
    // The larger part of the unit vector is the cosine of the angle to the nearer axis. Three
    // columns and one row give 0.95 and pass; two and two give 0.71 and fail.
    if (std::max(std::abs(way.x), std::abs(way.y)) < NearlyStraight) return {};
    if (MapController::Instance().DetectionTileType(MaskOf(TileType::Lava), to.LocalPosition())) return {};
    const Vec2 axis = std::abs(way.x) > std::abs(way.y) ? Vec2{way.x, 0.0f} : Vec2{0.0f, way.y};
    // It will hang in front of the wall, not in it, so the tile that counts is one step back along
    // the main axis.
    const Vec2 landing = to.LocalPosition() - axis.Normalized() * MapConstants::TileSize;
    const Tile* const before = to.field->GetTile(landing.x, landing.y);
    if (!before || !before->IsUnitPassable(false)) return {};
    const FlowField& route = *pathFinder->OriginFlowFiled();
    // The route's values fall towards its goal. With 12 here and 9 at the landing the leap saves
    // 3, which is just enough.
    const int gain = route.GetIntegrationValue(from.Row(), from.Col()) -
                     route.GetIntegrationValue(before->Row(), before->Col());
    return gain >= LeastGain ? std::optional(gain) : std::nullopt;
}

bool Unit_JungleWarrior::HasClearThrow(const Tile& to) const {
    constexpr float Thickness = 0.07f;
    const Vec2 way = to.LocalPosition() - RootPosition();
    // The circle starts one radius ahead, so its back edge touches the unit's place and it doesn't
    // reach behind it. The aimed tile may itself be the first hit, and that counts as clear.
    const PhysicsHits hits = Physics::CastCircle(RealPosition() + way.Normalized() * Thickness, Thickness,
                                                 way, way.Length(), ActorDefine::WALL_LAYER);
    return hits.empty() || &hits.front().collider->GetObject() == &to.GetObject();
}

bool Unit_JungleWarrior::FindAnchor(const Tile& to) {
    constexpr float TooNear = 2.0f;
    const Vec2 way = to.LocalPosition() - RealPosition();
    const PhysicsHits hits =
        Physics::CastRay(RealPosition(), way, way.Length() + MapConstants::TileSize, ActorDefine::WALL_LAYER);
    // The ray runs one tile past the centre of the aimed tile, so that it can meet a wall there. A
    // hold within 2 units isn't worth the throw, and barricades don't serve as one.
    if (hits.empty() || hits.front().distance <= TooNear ||
        hits.front().collider->GetObject().HasTag(ActorDefine::BARRICADE_TAG))
        return false;
    skillTarget = hits.front().point;
    m_rigidbody2D->velocity = {};
    const Tile* const there = to.field->GetTile(skillTarget.x, skillTarget.y);
    return there && !there->IsLava();
}

// ---- The leap

void Unit_JungleWarrior::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    isPassedThrough = IgnoreLava = ignoreExceptionDetect =
        true;  // in mid-air it doesn't matter what is below
    // With the start as first foothold there is a place to go back to even if the leap is broken
    // off at once. The timer is emptied here too, so a broken leap costs the full wait.
    foothold = RootPosition();
    skillCoolDown = 0.0f;
    SetTargetHittable(nullptr);
    SetSpineAnimation(skill, false, {}, true);
    Face(skillTarget);
}

void Unit_JungleWarrior::SkillTrigger() {
    // The event may arrive when the state is already over; then no vine must fly.
    startRope = CurState() == UnitState::SkillRelease;
    ropeLength = 0.0f;
    SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::swoosh);
}

void Unit_JungleWarrior::SkillReleaseStateHandle() {
    constexpr float ThrowSpeed = 9.5f, Unlimited = 100.0f;
    // Pull steps by the fixed delta, so without the test of the frame's delta the unit would go on
    // moving while time stands still.
    if (!startRope || Time().delta <= 0.0f) return;
    const PhysicsHits hits =
        Physics::CastRay(RealPosition(), skillTarget - RealPosition(), Unlimited, ActorDefine::WALL_LAYER);
    if (!hits.empty()) skillTarget = hits.front().point;  // something has come between
    if (CanStandHere()) foothold = RootPosition();
    // The return matters: the lines below would show the vine again after the leap has ended.
    if (startMove && !Pull()) return ChangeState(UnitState::Idle);
    ropeLength += ThrowSpeed * Time().delta;
    const Vec2 hand = skillNode->Position();
    // MoveTowards stops exactly at the target, which is why the plain comparison below works. At
    // 9.5 units a second a hold 3 units away is reached after about 0.32 seconds. Once the vine
    // holds, startMove stays set, even if the target shifts.
    const Vec2 end = MoveTowards(hand, skillTarget, ropeLength);
    startMove = startMove || end == skillTarget;
    skillNode->SetActive(true);
    rope->SetEnds(hand, end);
    ropeEnd->SetPosition(end);
    ropeEnd->SetRotation(AngleOf(end - hand));
}

bool Unit_JungleWarrior::Pull() {
    const float step = 8.5f * Time().fixedDelta;
    m_rigidbody2D->velocity = {};
    // It arrives when the next step would bring it closer to the hold than twice BeAttackDisance.
    if (step >= Distance(RootPosition(), skillTarget) - 2.0f * BeAttackDisance()) return false;
    GetObject().SetPosition(MoveTowards(RootPosition(), skillTarget, step));
    LeanToAnchor();
    return true;
}

void Unit_JungleWarrior::OnFixedStep() {
    const float step = 4.5f * Time().fixedDelta;
    // This movement is added to that of Pull, and ends when PutVineAway clears startMove.
    if (startMove)
        GetObject().SetPosition(RootPosition() + (skillTarget - RealPosition()).Normalized() * step);
}

void Unit_JungleWarrior::LeanToAnchor() {
    constexpr float ArmDegrees = 50.0f;  // where the arm points when the figure stands upright
    Face(skillTarget);
    const float arm = skeletonAnimation->isMirrored ? 180.0f - ArmDegrees : ArmDegrees;
    // The figure turns by the angle that is left after the arm's own. For a hold straight above,
    // at 90 degrees, that is 40, or -40 when mirrored, where the arm points to 130.
    skeletonAnimation->GetObject().SetLocalRotation(AngleOf(skillTarget - RealPosition()) - arm);
}

void Unit_JungleWarrior::SkillReleaseStateExit() {
    SkillCaster::SkillReleaseStateExit();
    isPassedThrough = IgnoreLava = ignoreExceptionDetect = false;
    // The leap may have been cut short over lava or a wall, where the unit couldn't go on now that
    // the flags are off.
    if (!CanStandHere()) GetObject().SetPosition(foothold);
    PutVineAway();
}

/// Tells whether the ground below would bear it.
bool Unit_JungleWarrior::CanStandHere() const {
    const Field& field = *MapController::Instance().field;
    const Vec2 place = RootPosition();
    const Tile* const below = field.GetTile(place.x, place.y);
    const TileBase* const moving = field.GetMovingTile(place.x, place.y);
    // A moving wall can lie over passable ground, so both layers are asked.
    return below && below->IsUnitPassable(false) && !(moving && moving->IsWall());
}

// LastDeed calls this as well as the state's exit, so it must do no harm when there is no vine
// out.
void Unit_JungleWarrior::PutVineAway() {
    startRope = startMove = false;
    skillNode->SetActive(false);
    skeletonAnimation->GetObject().SetLocalRotation(0.0f);
}
