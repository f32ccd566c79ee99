#pragma once

#include <optional>
#include <span>

#include "battle/IBuffHolder.h"
#include "battle/IHittable.h"
#include "battle/PushSource.h"
#include "battle/RageStatuType.h"
#include "battle/units/UnitData.h"
#include "battle/units/UnitHpBar.h"
#include "battle/units/UnitState.h"
#include "battle/units/UnitTraits.h"
#include "core/pools/RecycleParticle.h"
#include "engine/base/CallBack.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Physics.h"
#include "engine/time/Tasks.h"

class Body;
class CircleCollider;
class FlowField;
class Puppet;
struct PuppetClip;
class TileBase;
class UnitMove;
class UnitStateSystem;
struct UnitSheet;
struct UnitSkillSheet;

enum class PushMode { Force, Impulse };

/// A figure that walks over the battlefield: an enemy, one of the player's own, or a neutral one. Kinds
/// derive from it and override what they do differently. Units are lent by `ActorManager`: hold one by
/// `Ref<Unit>`, which turns false when it goes back, and ask `IsDie` as well, since dead units stay for a
/// moment. The object is used again, but this component is made anew for each life, so no field needs a
/// reset.
class Unit : public Component,
             public IHittable,
             public IBuffHolder,
             public IEffectCarrier,
             public IRecycle,
             public UnitTraits {
public:
    struct Push {
        PushSource source = PushSource::None;
        std::optional<TrapPushData> trap;
    };

    // ---- Its life

    /// Makes it a fresh unit of that row; then `UnitMove::Init` sets it on its way.
    virtual void Init(const UnitSheet& sheet);
    /// Called before `Init` when the object had a life before. A kind can keep something of that life here.
    virtual void Inherit(const Unit&) {}
    void Recycle() override;
    bool IsDie() const override { return curHp <= 0.0f || !IsActive() || curState == UnitState::Fall; }

    // ---- What it does

    /// Dead units refuse the change, and so do locked ones (except into Fall) and those that can't be pushed
    /// about now. `force` breaks the lock.
    void ChangeState(UnitState unitState, bool force = false);
    UnitState CurState() const { return curState; }
    /// A locked unit stays in its state.
    bool LockState() const { return lockState; }
    void SetLockState(bool isLocked) { lockState = isLocked; }
    void SetToInvicibleState(float duration);
    /// Pushes it by `dir` x 0.05; an impulse is remembered in `lastPush`.
    void Knock(Vec2 dir, PushSource pushSource, std::optional<TrapPushData> pushData, bool isChangeState,
               PushMode mode2D);
    /// Makes it walk to the right, in scenes without a battlefield.
    void TestSceneMove();
    /// Puts it back to a start of its route.
    virtual void PortalOriginPos();
    /// Tells whether it may not use its skill now.
    bool DetectBlockSkill() const;

    // ---- What happens to it

    void BeAttack(float damageValue, UnitDeathReason reason, IHittable* source = nullptr,
                  const TrapEntityIDAndAttackTime* trap = nullptr, bool overrideHitParticleRate = false,
                  float overrideRate = 0.0f) override;
    void Die(UnitDeathReason reason) override;
    void AddSuperpoState(StateType type, float value, float duration, bool isSticky) override;
    void AddFixedState(StateType type, float value, float duration, std::string_view effectName) override;
    int StateCount() const override;
    /// Called by a lure, which the unit may then attack.
    virtual void BeAllure(IHittable& lure);
    /// Gives it what the anger of its wave brings; `waveRageLevel` must be set.
    void SetRageStatus(std::span<const RageStatuType> rageStatus);
    /// Makes a boss small, for maps without a way for bosses.
    void SetSamllBoss();
    void ChangeCampType(CampType campType);

    // ---- Its target

    bool HasTarget() const;
    IHittable* Target() const { return targetHittable.Get(); }
    virtual void SetTargetHittable(IHittable* hittable);
    bool DetectDistance(const IHittable& hittable) const;
    void ChangeAttackState(IHittable& hittable);
    /// With the first it looks for targets of all other camps; with the second, when it is bewitched, of its
    /// own.
    void SetTargetLayer();
    void DefectAttackLayer();

    // ---- What others see

    Component& DependenceObject() override { return *this; }
    Unit* AsUnit() override { return this; }
    UnitDefence* FindDefence() override { return &unitData; }
    void ShowEagleEye() override;
    int UniqueId() const override { return uniqueId; }
    float CurrentHp() const override { return curHp; }
    float MaxHp() const override { return unitData.hp; }
    bool IsTargetable() const override { return isUnitATKTarget; }
    void SetTargetable(bool isTargetable) override;
    CampType GetCampType() const override { return unitData.campType; }
    IBuffHolder* BuffHolder() override { return this; }
    Vec2 RealPosition() const override;
    Vec2 RootPosition() const override;
    float BeAttackDisance() const override;
    void DrawHpBar() override;
    Vec2 EffectPosition(RelativeUnitPosition place) const override;
    float EffectScale() const override { return originScale.x * GetObject().LocalScale().x; }
    bool IsDead() const override { return IsDie(); }
    bool IsBoss() const;
    /// Tells whether traps, the player's minions and the portal ignore it.
    virtual bool IsNeglected() const { return false; }
    static bool IsNeglectfulUnit(IHittable& hittable);
    virtual bool IsDemon() const { return false; }
    bool HasAttackAnimation() const { return attack != nullptr; }
    UnitType Type() const { return unitData.unitType; }
    bool CoolDone() const { return curCoolDown >= unitData.attackCoolDown * coolDownMulti; }

    float MoveSpeed() const { return unitData.moveSpeed; }
    /// Sets the speed, but keeps it between a tenth and ten times the unit's own.
    void SetMoveSpeed(float speed);
    /// Tells whether it walks through others.
    bool IgnoreAvoid() const { return isIgnoreAcoid; }
    /// With false, the unit does again what is usual for its kind.
    void SetIgnoreAvoid(bool ignores);
    /// The number of ropes that hold it.
    int BePullCount() const { return bePullCount; }
    void SetBePullCount(int count);
    virtual int RenderOrder() const;
    virtual void SetRenderOrder(int order);
    virtual void SetRenderLayer(SortingLayer layer);

    CallBack<Unit&> OnDie;
    CallBack<Unit&> OnBeAttack;
    CallBack<Unit&> OnBurnDie;
    CallBack<Unit&> OnBlowUpEndOnce;  // listeners are removed when they have been called

    // ---- Its parts, there from the beginning

    UnitData unitData;
    const UnitSheet* unitSheet = nullptr;
    Body* m_rigidbody2D = nullptr;
    CircleCollider* m_Collider = nullptr;
    Puppet* skeletonAnimation = nullptr;
    UnitStateSystem* stateSystem = nullptr;
    UnitMove* pathFinder = nullptr;
    std::optional<UnitHpBar> hpBar;

    // ---- The state of this life

    float curHp = 0.0f;
    float curHpRecoverPercent = 0.0f;  // of the present health, a second
    float coolDownMulti = 1.0f;
    float curCoolDown = 0.0f;
    int uniqueId = 0;
    int entityID = 0;
    int waveRageLevel = 0;
    int curTick = 0;  // frames since it last looked at its tile; it looks at every third
    int beAttackByBarrelCount = 0;
    int resistanceAllure = 1;
    float scoutRadius = 0.0f;
    TileBase* tile = nullptr;  // the one under it when it last looked
    Vec2 chaosDir;             // where it staggers while confused
    Vec2 moveDir;
    std::int64_t carriedFrame = -1;  // the last frame in which a platform moved it
    std::optional<Push> lastPush;
    std::optional<TrapEntityIDAndAttackTime> killedBy;    // set when a trap's own attack took the last health
    UnitDeathReason deathReason = UnitDeathReason::none;  // set before anybody is told of the death
    bool invincible = false;
    bool IgnoreLava = false;
    bool IsImmuneToBarricadeStrike = false;
    bool IsSmallBoss = false;
    bool isPassedThrough = false;        // others don't give way to it
    bool ignoreExceptionDetect = false;  // a skill carries it, so its tile doesn't matter
    bool disableSkillCapability = false;

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

protected:
    // What a kind may do differently: entering a state, each frame in it, leaving it.
    virtual void UpdateState();
    virtual void IdleStateEnter();
    virtual void IdleStateHandle();
    virtual void IdleStateExit() {}
    virtual void MoveStateEnter();
    virtual void MoveStateHandle();
    virtual void MoveStateExit() {}
    virtual void KnockStateEnter() {}
    virtual void KnockStateHandle();
    virtual void KnockStateExit() {}
    virtual void AttackStateEnter();
    virtual void AttackStateHandle();
    virtual void AttackStateExit();
    virtual void FallStateEnter();
    virtual void FallStateHandle() {}
    virtual void FallStateExit() {}
    virtual void BlowUpStateEnter();
    virtual void BlowUpStateHandle() {}
    virtual void BlowUpStateExit();
    virtual void CoolDownStateEnter();
    virtual void CoolDownStateHandle();
    virtual void CoolDownStateExit() {}
    virtual void DizzinessStateEnter();
    virtual void DizzinessStateHandle() {}
    virtual void DizzinessStateExit() {}
    virtual void FrezzStateEnter();
    virtual void FreezeStateHandle() {}
    virtual void FreezeStateExit();
    virtual void SkillReleaseStateEnter();
    virtual void SkillReleaseStateHandle() {}
    virtual void SkillReleaseStateExit();
    virtual void FearStateEnter() {}
    virtual void FearStateHandle();
    virtual void FearStateExit();
    virtual void InvincibleStateEnter();
    virtual void InvincibleStateHandle();
    virtual void InvincibleStateExit();

    /// Looks for a target.
    virtual void Scout();
    /// Called when the blow of its attack lands.
    virtual void AttackTrigger();
    virtual void AttackAnimationComplete();
    /// Asked before it dies. A kind that returns false must set the health itself.
    virtual bool MayDie(UnitDeathReason) { return true; }
    /// Called when it has died, before anybody is told.
    virtual void LastDeed() {}
    /// Returns what it plays before it leaves the field; when null, it leaves at once.
    virtual const PuppetClip* DeathClip(UnitDeathReason reason) const;
    virtual void DeathCallBack();
    /// Finds the unit's animations; called once.
    virtual void GetAnimation();
    virtual void SetInitAnimation();
    virtual void HandleEvent(std::string_view event);
    /// Plays an animation unless it is playing already. Does nothing for null.
    virtual void SetSpineAnimation(const PuppetClip* animation, bool isloop,
                                   std::function<void()> action = {}, bool force = false);
    /// Does the part of `Init` after the row was read into `unitData`; minions read the row in their own way.
    void BeginLife();
    /// Looks at the tile under the unit, whose life ends in lava, walls and the portal.
    void JudgeTile();
    bool IsTargetInReach() const { return DetectDistance(*Target()); }
    bool IsLookingForTarget() const;
    /// Strikes its target, which must be in reach, or waits until it can strike again.
    void StrikeOrWait();
    /// Plays a grunt with some of the blows.
    void Grunt() const;
    void Face(Vec2 place);
    /// From now on the unit plays the clips whose names end with "2", where it has them.
    void TakeSecondForm();
    /// Changes back to Idle, unless something else has ended the skill already.
    void SkillExit();
    /// Returns an empty row when the unit has no skill.
    const UnitSkillSheet& SkillRow() const;
    /// Makes the unit strike as often as its skill's row says.
    void PaceBlowsBySkill();

    const PuppetClip* await = nullptr;
    const PuppetClip* run = nullptr;
    const PuppetClip* attack = nullptr;
    const PuppetClip* death = nullptr;
    Vec2 originScale{1.0f, 1.0f};
    LayerMask targetLayer = 0;
    bool supperArmor = false;  // can't be pushed or blown up
    bool isAttackAnimationDone = false;

private:
    struct StateHandlers;
    static const StateHandlers& HandlersOf(UnitState state);
    void Nothing() {}

    void VerifyHpBarColor();
    void VerifyLayer();
    void Regenerate(float seconds);

    void LoseHp(float damageValue);
    void ShowElectricShock();
    void ShowDeath(UnitDeathReason reason);
    void PayForDeath(UnitDeathReason reason);
    void ReportDeath(UnitDeathReason reason);

    void ScoutAmongTargets();
    void ScoutAmongAll();
    bool Consider(IHittable& candidate, bool isBarricade);
    void Stagger(float seconds);

    void CheckTile();
    bool CanFall() const;
    Routine Fall();
    Vec2 FindSlide(Vec2 slide) const;
    Routine BlowUp();

    UnitState curState = UnitState::Move;
    HittableRef targetHittable;
    int targetUniqueId = 0;
    int bePullCount = 0;
    bool lockState = false;
    bool isUnitATKTarget = false;
    bool isIgnoreAcoid = false;
    bool hasDied = false;
    bool isRecycled = false;
    bool isFadeOut = true;  // while it blinks: it is fading now
    float invincibleFadeOut = 1.0f;
    float invincibleDuration = 0.0f;
    float chaosTime = 0.0f;
    float chaosTimer = 0.0f;
    Routine blowUp;
};

template <class Visitor>
void Describe(Visitor& visitor, Unit& unit) {
    Describe(visitor, static_cast<UnitTraits&>(unit));
}
REGISTER_COMPONENT(Unit);
