#pragma once

#include <array>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "battle/IHittable.h"
#include "battle/traps/TrapBlow.h"
#include "battle/traps/TrapData.h"
#include "battle/traps/TrapRange.h"
#include "battle/traps/TrapState.h"
#include "core/pools/IRecycle.h"
#include "engine/base/CallBack.h"
#include "engine/base/Describe.h"
#include "engine/physics/Physics.h"

class Projectile;
class Puppet;
class Rectangle;
class TileBase;
class Unit;
enum class PushMode;
struct PuppetClip;
struct StateSheet;
struct TrapCharacter;
struct TrapSheet;
struct TrapUpgradeSheet;

/// What the player builds against the enemies. It looks out over the rectangle in front of it, winds up when
/// an enemy is there, strikes at the event "fire" of its attack, and cools down. Kinds derive from it and
/// override what they do differently. `ActorManager` makes one anew for each build, so a kind never resets
/// anything: its fields begin at their defaults.
class Trap : public Component, public IRecycle {
public:
    // ---- Its life. The battlefield calls the first three in this order, when it has placed the trap.

    virtual void BuildingByDir(Direction dir) { direction = dir; }
    virtual void Init(const TrapSheet& sheet, Vec2 facing);
    /// Loads what the player's equipment does for this kind.
    void LoadEquipment();
    /// Learns a trait: tier 1 to 4, branch 1 or 2. `paid` is what the caller has paid for it, 0 for a free
    /// one; it counts when the trap is sold.
    void UpGradeTier(int tier, int branch, int paid);
    /// Does the same, but the trait counts as `logicTier`, `logicBranch`. No listener is called, and the kind
    /// learns nothing.
    void UpLogicGradeTier(int tier, int branch, int logicTier, int logicBranch);
    /// Takes the trap off the field without leaving its state. A kind overrides this only to give back what
    /// it holds elsewhere: sounds, effects, minions.
    void Recycle() override;

    // ---- What it does

    /// Changes the state. A change to the same state leaves it and enters it again.
    void ChangeState(TrapState state, bool skipExit = false);
    TrapState CurState() const { return curState; }
    bool IsIdle() const { return curState == TrapState::Idle; }
    bool IsCoolDone() const { return curCoolDown >= trapData.coolDown; }
    /// Returns how much of the cool-down is over, 0 to 1.
    float ReLoadProgess() const;
    /// Makes the trap do nothing for that many game seconds.
    virtual void SetSilence(float duration);
    /// Keeps the trap from being sold or upgraded for that many game seconds.
    void BanOperation(float duration);
    void RecoverSell() { BanOperation(0.0f); }

    // ---- Its traits

    /// Returns how many traits it has learnt, 0 to 4.
    int Tier() const { return tier; }
    bool GetTier(int ofTier, int branch) const { return tiers[Place(ofTier)][Place(branch)]; }
    /// Returns the row of a trait; null when this kind has no such trait.
    const TrapCharacter* GetTrapCharacter(int ofTier, int branch) const;

    // ---- Its strength

    virtual float GetATK() const;
    virtual float GetForce() const;
    float CalcAtkGain(float damage) const;
    // Shares to add; negative ones take back what was added.
    virtual void UniversalAttackChange(float share) { attackBonus += share; }
    virtual void UniversalCoolDownChange(float share) { trapData.AddReloadBonus(share); }
    virtual void UniversalForceChange(float share) { forceBonus += share; }

    // ---- Its range

    const TrapRange& Range() const { return range; }
    /// For kinds and equipment. Measures the range at once, so `length` need not be set.
    void SetRange(const TrapRange& newRange);
    /// The first puts the middle of its range on the trap; the second half a tile ahead, which is on a wall
    /// trap's tile.
    void CalcAttackRangeByFloor() { CenterRange(0.0f); }
    void CalculateAttackRangeTrapCenter();
    void ShowRectangle();
    void HideRectangle();
    /// Returns the middle of what it reaches.
    Vec2 AttackOrigin() const { return attackOrigin; }
    /// Returns the place around which things surround the trap: the middle of its tile.
    Vec2 TrapCenter() const;
    virtual void UpdateSortingOrder();

    // ---- Where a spawner's units appear, or a teleporter's come out

    /// Returns null when there is no such tile.
    TileBase* GeneratePoint() const;
    /// Also calls `OnGenPointChange`, even for the same tile.
    void SetGeneratePoint(TileBase* tile);
    void ChangeGeneratePointWithoutDoCall(TileBase* tile);

    // ---- Its blows; also for its projectiles and its equipment

    /// Called when one of its projectiles has reached a target.
    virtual void Hit(Projectile& projectile, IHittable& target);
    /// Returns a blow of that value, with the trap's kind of attack and the record of its running attack.
    TrapBlow Blow(float value) const;
    TrapEntityIDAndAttackTime Record() const;
    /// Hurts the target by that value, from which its defence still takes. Returns true when the target has
    /// died. Others, and even this trap, may have ended meanwhile.
    bool Strike(IHittable& target, float value) const { return Blow(value).Deal(target); }
    /// `source` as for `CalcUtility::GetDamage`.
    bool Strike(IHittable& target, float value, AttackType type, int source,
                UnitDeathReason reason = UnitDeathReason::Damage) const;
    /// Knocks the unit in this trap's name. A `PushMode::Force` belongs into `OnFixedStep`.
    void Push(Unit& unit, Vec2 force, PushMode mode, bool isChangeState = false) const;
    /// Tells whether the trap can hit it: a unit may fly too high, or crawl too low.
    bool Reaches(IHittable& hittable) const;
    bool IsEnemy(IHittable& hittable) const;
    /// Tells whether it is alive, an enemy, and within the trap's reach.
    bool MatchUnit(IHittable& hittable) const;
    /// Returns the layers of what it hits, and of the player's own units.
    static LayerMask GetKnockLayer();
    /// Returns the column's value at the player's card.
    float CardValue(const std::vector<float>& column) const;
    int PlaySound(int sound, bool isLoop = false) const;
    Puppet& Figure() const { return *skeletonAnimation; }

    // These return an enemy that the trap can hit, in an upright box; null when there is none.

    /// Returns the enemy whose body is nearest to the middle.
    Unit* GetSingleUnit(Vec2 origin, Vec2 size, std::span<const int> ignoredIds = {}) const;
    /// Returns an enemy that is at least two tiles away from the middle or, if there is none, the farthest.
    Unit* GetSingleUnitWithLongDistance(Vec2 origin, Vec2 size, std::span<const int> ignoredIds = {}) const;
    /// Returns an enemy that is within 1 of the middle or, if there is none, the nearest.
    Unit* GetSingleUnitWithShortDistance(Vec2 origin, Vec2 size, std::span<const int> ignoredIds = {}) const;

    // ---- What an area contains, the nearest first; for everybody to use. T is a component or an interface
    // of one, such as Unit or IHittable. A hit may end others: those that are gone when their turn comes are
    // passed over.

    template <class T, class Match>
    static T* GetEntityWithCircle(Vec2 origin, float radius, LayerMask layers, Match match) {
        return FindEntity<T>(Physics::OverlapCircle(origin, radius, layers), match);
    }
    template <class T, class Match>
    static T* GetEntityWithRectangle(Vec2 origin, Vec2 size, LayerMask layers, Match match) {
        return FindEntity<T>(Physics::OverlapBox(origin, size, 0.0f, layers), match);
    }
    template <class T, class Hit>
    static void HitUnitWithCirle(Vec2 origin, float radius, LayerMask layers, Hit hit) {
        HitEntities<T>(Physics::OverlapCircle(origin, radius, layers), hit);
    }
    template <class T, class Hit>
    static void HitUnitWithRectangle(Vec2 origin, Vec2 size, LayerMask layers, Hit hit) {
        HitEntities<T>(Physics::OverlapBox(origin, size, 0.0f, layers), hit);
    }

    TrapData trapData;
    const TrapSheet* trapSheet = nullptr;
    TileBase* tileBase = nullptr;
    int generatePointIndex = -1;              // which neighbour of its tile `GeneratePoint` is
    Direction dataDirection = Direction::Up;  // as the player chose
    Vec2 trapOrientation{0.0f, 1.0f};         // where it looks; a unit vector
    int entityID = 0;                         // another one for each life
    int attackTime = 0;                       // attacks so far
    float curCoolDown = 0.0f;                 // seconds since the last attack
    float tally = 0.0f;  // counts towards its kind's achievement; the kind's next trap goes on with it

    std::string aimBone;       // bone that turns towards the target; empty: the figure is only mirrored
    float aimDegrees = 90.0f;  // how far the bone turns at most, up and down

    CallBack<IHittable&> OnHit;
    CallBack<IHittable&> OnHitExit;
    CallBack<TileBase*> OnGenPointChange;
    CallBack<TileBase*> OnTrapDisable;    // called when it was switched off otherwise than by `Recycle`
    CallBack<Trap&, int> OnTierUpAction;  // called with the blood stones paid
    int tierUpRefund = 0;                 // how many of them its listeners have paid back so far
    CallBack<Trap&> OnRecycle;

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

protected:
    // What a kind may do differently: entering a state, each frame in it, leaving it.
    virtual void IdleStateEnter();
    virtual void IdleStateHandle();
    virtual void IdleStateExit() {}
    virtual void AttackReadyStateEnter();
    virtual void AttackReadyStateHandle();
    virtual void AttackReadyStateExit() {}
    virtual void AttackStateEnter();
    virtual void AttackStateHandle() {}
    virtual void AttackStateExit() {}
    virtual void CoolDownStateEnter();
    virtual void CoolDownStateHandle();
    virtual void CoolDownStateExit() {}
    virtual void ReloadStateEnter();
    virtual void ReloadStateHandle() {}
    virtual void ReloadStateExit() {}
    virtual void SilenceStateEnter();
    virtual void SilenceStateHandle();
    virtual void SilenceStateExit();

    /// Called at the moment at which its attack strikes.
    virtual void AttackTrigger() {}
    virtual void AttackAnimationComplete();
    /// Does what a new trait changes; `trait` is one of `Trait(tier, branch)`.
    virtual void LearnTrait(int /*trait*/, const TrapCharacter& /*row*/) {}
    static constexpr int Trait(int ofTier, int branch) { return 10 * ofTier + branch; }
    /// Finds the figure's animations; called once.
    virtual void GetAnimation();
    /// Plays its attack once without counting it; `AttackAnimationComplete` follows.
    void PlayAttack();
    /// For a kind's `ReloadStateEnter`: the trap is ready only when its figure has reloaded.
    void ReloadThenIdle();
    /// Returns what the card's levels add by that column of its kind's growth.
    float LevelBonus(std::vector<float> TrapUpgradeSheet::*column) const;
    /// Returns the row of the state table; an empty one when there is none.
    static const StateSheet& StateRow(int id);

    // ---- Whom it sees

    /// Gets ready for an attack when it sees enough enemies.
    void SightHandle();
    /// Tells whether it sees as many as it waits for.
    virtual bool SightDetect();
    /// Returns the nearest of them; null when there are too few.
    IHittable* SightDetect_ihittable() const;
    /// Returns the farthest of them that no wall hides, units before things; null when there is none.
    IHittable* SightDetect_ihittable_wall() const;
    /// Does the same around that place and as seen from there; its own wall hides nothing.
    IHittable* SightDetect_ihittable_wall_OnWall(Vec2 origionPos) const;
    /// Returns everything in its range, whether it can hit it or not.
    PhysicsHits Sight() const;
    PhysicsHits Sight(LayerMask layers) const;
    /// Calls `hit(Unit&)` for every unit in its range that it fights.
    template <class Hit>
    void HitEnemiesInRange(const Hit& hit) const {
        for (const PhysicsHit& found : Sight()) {
            if (Unit* const unit = EnemyBehind(found, {})) hit(*unit);
        }
    }
    /// Tells whether the trap never fights it.
    virtual bool IgnoreUnit(IHittable& hittable) const;
    /// Tells whether it is a rolling thing, which isn't worth an attack.
    virtual bool IgnoreDecoration(const Object& object) const;

    /// Returns `hit.collider` as a T; null when it is something else, or gone by now.
    template <class T>
    static T* EntityOf(const PhysicsHit& hit) {
        if (!hit.collider) return nullptr;
        if constexpr (std::is_same_v<T, IHittable>) {
            return FindHittable(*hit.collider);
        } else if constexpr (std::is_same_v<T, Unit>) {
            IHittable* const hittable = FindHittable(*hit.collider);
            return hittable ? hittable->AsUnit() : nullptr;
        } else {
            return hit.collider->GetObject().template Find<T>();
        }
    }
    template <class T, class Match>
    static T* FindEntity(PhysicsHits hits, const Match& match) {
        for (const PhysicsHit& hit : hits) {
            T* const entity = EntityOf<T>(hit);
            if (entity && match(*entity)) return entity;
        }
        return nullptr;
    }
    template <class T, class Hit>
    static void HitEntities(PhysicsHits hits, const Hit& strike) {
        for (const PhysicsHit& hit : hits) {
            if (T* const entity = EntityOf<T>(hit)) strike(*entity);
        }
    }

    /// Returns null unless it is an enemy that the trap reaches and that isn't ignored.
    Unit* EnemyBehind(const PhysicsHit& hit, std::span<const int> ignoredIds) const;

    /// Turns the figure towards that place.
    virtual void LookAt(Vec2 target);

    Puppet* skeletonAnimation = nullptr;
    const PuppetClip* create = nullptr;  // played when it is built
    const PuppetClip* await = nullptr;
    const PuppetClip* attack = nullptr;
    const PuppetClip* cooldown = nullptr;
    const PuppetClip* reload = nullptr;
    Direction direction = Direction::Up;
    int damageSource = 0;  // its `TrapType`
    int SightCount = 1;    // how many enemies it waits for
    float attackBonus = 0.0f;
    float forceBonus = 0.0f;

private:
    struct StateHandlers;
    static const StateHandlers& HandlersOf(TrapState state);
    static std::size_t Place(int number) { return static_cast<std::size_t>(number - 1); }

    void PlaceFigure();
    void InitRange();
    void CenterRange(float ahead);
    void DetectRealAttackRange();
    void CalculateAttackRange();
    void FollowTile();
    PhysicsHits SightAround(Vec2 middle, LayerMask layers) const;
    IHittable* NearestOfEnough(PhysicsHits hits) const;
    IHittable* FarthestInTheOpen(PhysicsHits hits, Vec2 eye, const Object* ownWall) const;
    void MarkTrait(const TrapCharacter& trait, int cost, int logicTier, int logicBranch);
    void SetTrapSkin(int ofTier, int branch);
    void HandleEvent(std::string_view event);

    void LoadTalentBuff();
    void TalentBuffUpdate();
    void RefreshKindBonuses();
    void RefreshKindBonus();
    bool HasNeighbourOfItsKind() const;

    TrapState curState = TrapState::Idle;
    int tier = 0;
    std::array<std::array<bool, 2>, 4> tiers = {};
    float flagTime = 0.0f;         // game time when it saw an enemy
    float silenceDuration = 0.0f;  // seconds left

    TrapRange range;
    Vec2 rectangleBottom;
    Vec2 attackOrigin;
    Ref<Rectangle> rectangle;
    Ref<TileBase> genPointTile;
    Vec2 tilePlace;    // where its tile was in the last frame
    Vec2 figurePlace;  // from the tile's middle to the figure's feet

    // What talents give at present
    float kindBonus = 0.0f;         // for being the only one of its kind, or beside another one
    float overLoadBonus = 0.0f;     // for having just been built
    float overLoadDuration = 0.0f;  // seconds left
    bool isCornerBonus = false;     // for many blood stones

    FIELDS(Trap, aimBone, aimDegrees);
};
