/*
 * Pulls units towards its middle for a set time, then gives them a last swirl and lets its traits
 * act on those it caught. AttackStateHandle measures the time, OnFixedStep applies the forces, and
 * AttackStateExit runs the closing effects. They share lastMonsters: each step of the pull refills
 * it, the exit replaces it with the units in the middle, and it is emptied once listeners and
 * traits have read it. The drawn hole follows the state through holeSize.
 */
#include "battle/traps/types/blackhole/Trap_5016_Blackhole.h"

#include <algorithm>

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr float FramesPerStep = 1.2f;  // its force is meant for 60 frames a second; there are 50 steps
constexpr Color GrownHole{1.0f, 0.45f, 0.95f};

}  // namespace

void Trap_5016_Blackhole::Init(const TrapSheet& sheet, Vec2 facing) {
    // SetParColor reaches into this object, so it has to be found before a trait can be learned.
    hole = GetObject().FindChild("hole_lootFx");
    Trap::Init(sheet, facing);
    attract = CardValue(sheet.param1);
}

// ---- Its pull

bool Trap_5016_Blackhole::SightDetect() {
    return GameManager::Instance().GameState() == GameStateStruct::Gaming &&
           FindEntity<Unit>(Sight(), [this](Unit& unit) { return Reaches(unit) && !IgnoreUnit(unit); });
}

void Trap_5016_Blackhole::AttackStateEnter() {
    attractTimer = 0.0f;
    // The first unit of the next pull decides the turn anew; until then the hole counts as
    // clockwise.
    clockwise.reset();
    skeletonAnimation->Play(attack);
    PlaySound(SoundDefine::blackhole_attack);
}

void Trap_5016_Blackhole::AttackStateHandle() {
    attractTimer += Time().delta;
    if (attractTimer >= attract) ChangeState(TrapState::CoolDown);
}

void Trap_5016_Blackhole::OnFixedStep() {
    const bool isOver = GameManager::Instance().GameState() == GameStateStruct::Over;
    if (CurState() == TrapState::Attack && !isOver) AttractFiexdProess();
    // Depends on no state, so this weak pull works between attacks and adds to the strong one
    // during them.
    if (GetTier(4, 2)) AlwaysLittleAttracProess();
}

void Trap_5016_Blackhole::AttractFiexdProess() {
    const PhysicsHits hits = Sight(GetKnockLayer());
    // Starting afresh at each step drops the units that have died or left the range since.
    lastMonsters.clear();
    HitEntities<Unit>(hits, [&](Unit& unit) {
        if (unit.IsDie()) return;
        AchievementSystem::ReportTrapEffect(TrapLogicEffect::holeAttraction, entityID, attackTime, unit);
        if (!Reaches(unit)) return;
        if (!clockwise) clockwise = unit.RealPosition().x <= AttackOrigin().x;
        Push(unit, SwirlOf(unit, hits.size()) * (GetForce() * FramesPerStep), PushMode::Force);
        lastMonsters.emplace_back(unit);
    });
}

/// Returns the direction of the pull: a unit alone is drawn straight in, a crowd goes round.
Vec2 Trap_5016_Blackhole::SwirlOf(const Unit& unit, std::size_t crowd) const {
    // The sideways part grows with the crowd: 1 hit gives 0, 3 give 0.04, and from 6 on it stays
    // at 0.1. Its sign sets the sense of the turn.
    const float aside = std::min(0.02f * static_cast<float>(crowd - 1), 0.1f);
    return SwirlDirection(AttackOrigin() - unit.RealPosition(), clockwise.value_or(true) ? aside : -aside);
}

void Trap_5016_Blackhole::AlwaysLittleAttracProess() {
    // The bonus counts for a tenth here: a forceBonus of 1.5 gives 0.15 + 0.3, or 0.45 of the
    // force. The crowd of 1 passed below makes the pull go straight in.
    const float force = GetForce() * (0.1f * forceBonus + 0.3f) * FramesPerStep;
    HitEntities<Unit>(Sight(GetKnockLayer()), [&](Unit& unit) {
        if (!unit.IsDie() && Reaches(unit)) Push(unit, SwirlOf(unit, 1) * force, PushMode::Force);
    });
}

// ---- Its end

void Trap_5016_Blackhole::AttackStateExit() {
    // Goes first, since everything after it reads the list that it fills. The listeners follow
    // before the traits, so that they still see units alive which Swallow is about to kill.
    AttractFiexdExitProess();
    OnAttractOver();
    if (GetTier(2, 2)) HastenNeighbours();
    if (GetTier(3, 1)) Swallow();
    if (GetTier(3, 2)) Squeeze();
    if (GetTier(4, 1)) SpitOut();
    lastMonsters.clear();
}

/// Gives one strong swirl to the units on the middle tile, and remembers them.
void Trap_5016_Blackhole::AttractFiexdExitProess() {
    constexpr float Strength = 9.0f;
    const PhysicsHits hits = Physics::OverlapBox(
        AttackOrigin(), {MapConstants::TileSize, MapConstants::TileSize}, 0.0f, GetKnockLayer());
    lastMonsters.clear();
    HitEntities<Unit>(hits, [&](Unit& unit) {
        if (unit.IsDie() || !Reaches(unit)) return;
        // Varies from unit to unit: a force of 10 becomes something between 72 and 108.
        const float force = trapData.force * GameRandom().Range(0.8f, 1.2f) * Strength;
        Push(unit, SwirlOf(unit, hits.size()) * force, PushMode::Force);
        lastMonsters.emplace_back(unit);
    });
}

void Trap_5016_Blackhole::HastenNeighbours() const {
    // At 0.05 a unit and a limit of 0.2, 3 units give 0.15 and 6 give 0.2. A neighbour with a
    // cool-down of 10 seconds gains 1.5 or 2 of them.
    const float share =
        std::min(cc_2_2_onceReduceCD * static_cast<float>(lastMonsters.size()), cc_2_2_MaxReduceCDRatio);
    for (const int side : MapConstants::AROUND_4_RULER) {
        const TileBase* const tile = tileBase->ConnectedTiles[static_cast<std::size_t>(side)];
        Trap* const other = tile ? tile->InstalledTrap.Get() : nullptr;
        if (other && other->CurState() == TrapState::CoolDown)
            other->curCoolDown += share * other->trapData.coolDown;
    }
}

void Trap_5016_Blackhole::Swallow() {
    int room = cc_3_1_killMonsterNum;
    for (const Ref<Unit>& unit : lastMonsters) {
        // Bosses and units that do not match are passed over without using up room, so the next
        // ones in the list take their place.
        if (room == 0 || !unit || !MatchUnit(*unit) || unit->IsBoss()) continue;
        --room;
        unit->curHp = 0.0f;
        unit->Die(UnitDeathReason::FallToBlackHole);
    }
}

void Trap_5016_Blackhole::Squeeze() {
    for (const Ref<Unit>& unit : lastMonsters) {
        // Takes a share of the health that is left, up to a limit that depends on the level: 0.1
        // of 500 would be 50, but a limit of 40 makes it 40.
        if (unit && MatchUnit(*unit))
            Strike(*unit, std::min(cc_3_2_monsterHpRatio * unit->curHp, GainByLevel(*this, 1.0f)));
    }
}

void Trap_5016_Blackhole::SpitOut() {
    holeSize = 1.6f;  // it belches
    for (const Ref<Unit>& unit : lastMonsters) {
        if (!unit || unit->IsDie()) continue;
        const float force = GetForce() * GameRandom().Range(cc_4_1_minPowerRatio, cc_4_1_maxPowerRatio);
        // Points from the middle to the unit, the reverse of the pull.
        Push(*unit, (unit->RealPosition() - AttackOrigin()).Normalized() * force, PushMode::Impulse);
    }
}

void Trap_5016_Blackhole::CoolDownStateEnter() {
    Trap::CoolDownStateEnter();
    OnBeginCoolDown();
}

// ---- Its look

void Trap_5016_Blackhole::OnFrame() {
    Trap::OnFrame();
    AnimateHole();
}

void Trap_5016_Blackhole::AnimateHole() {
    constexpr float OpensInSeconds = 0.2f, DrawnWidth = 3.6f;
    const float wanted = CurState() == TrapState::Attack ? 1.0f : GetTier(4, 2) ? 0.5f : 0.0f;
    const float step = Time().delta / OpensInSeconds;
    // Moves by at most 5 a second, so opening from 0 to 1 takes 0.2 seconds, and the 1.6 left by
    // SpitOut closes to 0 in 0.32.
    holeSize += std::clamp(wanted - holeSize, -step, step);
    hole->SetActive(holeSize > 0.0f);
    if (holeSize <= 0.0f) return;
    const float scale = holeSize * Range().width / DrawnWidth;
    // The art is 3.6 wide at scale 1, so a range of 7.2 doubles it. A negative x mirrors the whirl
    // to match the turn of the pull.
    hole->SetLocalScale({clockwise.value_or(true) ? scale : -scale, scale});
}

void Trap_5016_Blackhole::SetParColor(Color color) {
    for (ParticleSystem* glow : hole->GetChild("swirl").FindAllInChildren<ParticleSystem>())
        glow->startColor = color;
}

void Trap_5016_Blackhole::LearnTrait(int trait, const TrapCharacter& row) {
    if (trait >= Trait(2, 1)) SetParColor(GrownHole);
    switch (trait) {
        case Trait(1, 1):
            UniversalForceChange(row.forceUP);
            break;
        case Trait(1, 2):  // in world units, though the row counts tiles
            SetRange(Range().Grown(trapSheet->attackRangeWidth * row.param1,
                                   trapSheet->attackRangeLength * row.param1));
            CalcAttackRangeByFloor();
            break;
        case Trait(2, 1):
            attract += row.param1;
            break;
        case Trait(2, 2):
            cc_2_2_onceReduceCD = row.param1;
            cc_2_2_MaxReduceCDRatio = row.param2;
            break;
        case Trait(3, 1):
            cc_3_1_killMonsterNum = Truncate(row.param1);
            break;
        case Trait(3, 2):
            cc_3_2_monsterHpRatio = row.param1;
            break;
        case Trait(4, 1):
            // The row gives the upper bound first.
            cc_4_1_maxPowerRatio = row.param1;
            cc_4_1_minPowerRatio = row.param2;
            break;
    }
}
