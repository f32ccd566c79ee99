#include "battle/units/Unit.h"

#include <algorithm>
#include <utility>

#include "battle/BattleContext.h"
#include "battle/map/controller/MapController.h"
#include "battle/units/ActorManager.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Log.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"

// A unit's life and its states. UnitDamage.cpp has what hits, death and anger do to it, UnitTargets.cpp whom
// it attacks, UnitHazards.cpp what the ground does.

namespace {

constexpr int Boss = 1;  // `monsterType` in the unit table
constexpr float BlinksPerSecond = 10.0f;
constexpr float RestingSpeed = 0.1f;
constexpr float EndlessSeconds = 10000.0f;

}  // namespace

// ---- Its life

void Unit::OnCreate() {
    m_rigidbody2D = &GetObject().Get<Body>();
    m_Collider = GetObject().Find<CircleCollider>();
    pathFinder = GetObject().Find<UnitMove>();
    stateSystem = GetObject().GetChild("UnitStateSystem").Find<UnitStateSystem>();
    skeletonAnimation = GetObject().FindInChildren<Puppet>();
    originScale = skeletonAnimation->GetObject().LocalScale();
    skeletonAnimation->timeScale = 1.0f;
    skeletonAnimation->color = {};
    skeletonAnimation->stance = {};
    skeletonAnimation->Stop();
}

void Unit::GetAnimation() {
    const Puppet& puppet = *skeletonAnimation;
    await = puppet.FindClip(ActorDefine::ANIMATION_NAME_UNIT_IDLE);
    run = puppet.FindClip(ActorDefine::ANIMATION_NAME_UNIT_RUN);
    attack = puppet.FindClip(ActorDefine::ANIMATION_NAME_UNIT_ATK);
    death = puppet.FindClip(ActorDefine::ANIMATION_NAME_UNIT_DEATH);
    if (!death) death = puppet.FindClip(ActorDefine::ANIMATION_NAME_UNIT_Die);
}

void Unit::TakeSecondForm() {
    for (const PuppetClip** clip : {&await, &run, &attack, &death}) {
        const PuppetClip* second = *clip ? skeletonAnimation->FindClip((*clip)->name + "2") : nullptr;
        if (second) *clip = second;
    }
}

void Unit::OnEnable() {
    if (!run) {  // not in `OnCreate`, when the puppet may not be there yet
        GetAnimation();
        skeletonAnimation->onEvent.Listen(*this, [this](std::string_view event) { HandleEvent(event); });
    }
    if (BattleContext* battle = BattleContext::FindCurrent()) battle->crowd.Enter(*this);
}

void Unit::OnDisable() {
    if (BattleContext* battle = BattleContext::FindCurrent()) battle->crowd.Leave(*this);
}

void Unit::Init(const UnitSheet& sheet) {
    unitSheet = &sheet;
    unitData.Init(sheet);
    BeginLife();
}

void Unit::BeginLife() {
    if (BattleContext* battle = BattleContext::FindCurrent()) {
        uniqueId = battle->NextUniqueId();
        entityID = battle->NextEntityId();
    }
    m_rigidbody2D->mass = unitData.mass;
    m_rigidbody2D->drag = unitData.linerDrag;
    m_rigidbody2D->velocity = {};
    resistanceAllure = unitSheet->AllureResistanceValue;
    curCoolDown = unitData.attackCoolDown;  // so that it can strike at once
    curHp = unitData.hp;
    SetIgnoreAvoid(false);
    SetTargetLayer();
    scoutRadius = BeAttackDisance() + unitData.attackRnage;
    SetInitAnimation();
    SetRenderLayer(ActorDefine::DRAW_SORTING_UNIT);
    SetRenderOrder(0);
    m_Collider->SetEnabled(true);
    VerifyHpBarColor();
    VerifyLayer();
    GameManager::Instance().UnitTypeCountRise(Type());
}

void Unit::SetInitAnimation() {
    ChangeState(UnitState::Move);
    SetSpineAnimation(run, true);
}

void Unit::VerifyHpBarColor() {
    if (!hpBar) {
        const auto style = IsBoss() ? UnitHpBar::BarStyle::Boss : UnitHpBar::BarStyle::Normal;
        hpBar.emplace(GetObject().GetChild("HpBar"), style, showsLives);
        hpBar->SetProgress(1.0f);
    }
    hpBar->ApplyCampColor(unitData.campType);
}

void Unit::VerifyLayer() {
    constexpr ObjectLayer Layers[] = {ObjectLayer::Player, ObjectLayer::Enemy, ObjectLayer::Neutrality};
    GetObject().SetLayer(Layers[static_cast<std::size_t>(unitData.campType)]);
}

void Unit::ChangeCampType(CampType campType) {
    unitData.campType = campType;
    VerifyLayer();
    SetTargetLayer();
    VerifyHpBarColor();
}

void Unit::Recycle() {
    if (std::exchange(isRecycled, true)) return;
    hasDied = true;
    curHp = 0.0f;  // code that still holds this component must not move the object's next unit
    stateSystem->OnReset();
    pathFinder->ClearnDynamicObstacle();
    ActorManager::Instance().RecycleUnit(Type(), *this);
    GameManager::Instance().UnitTypeCountReduce(Type());
}

// ---- Each frame

void Unit::OnFrame() {
    const float seconds = Time().delta;
    Regenerate(seconds);
    if (curState != UnitState::Attack && !CoolDone()) curCoolDown += seconds;
    CheckTile();
    Scout();
    UpdateState();
    unitData.Update(seconds);
    Stagger(seconds);
}

void Unit::Regenerate(float seconds) {
    const float perSecond = AllAbility::UnitHpAddPerSecond() + curHpRecoverPercent * curHp;
    if (perSecond <= 0.0f || IsDie()) return;
    curHp = std::min(curHp + seconds * perSecond, unitData.hp);
}

// ---- Its states

/// What a unit does when it comes into a state, in each frame there, and when it leaves.
struct Unit::StateHandlers {
    UnitState state;
    void (Unit::*enter)();
    void (Unit::*handle)();
    void (Unit::*exit)();
};

const Unit::StateHandlers& Unit::HandlersOf(UnitState state) {
    static constexpr auto Handlers = std::to_array<StateHandlers>({
        {UnitState::Idle, &Unit::IdleStateEnter, &Unit::IdleStateHandle, &Unit::IdleStateExit},
        {UnitState::Move, &Unit::MoveStateEnter, &Unit::MoveStateHandle, &Unit::MoveStateExit},
        {UnitState::Knock, &Unit::KnockStateEnter, &Unit::KnockStateHandle, &Unit::KnockStateExit},
        {UnitState::Attack, &Unit::AttackStateEnter, &Unit::AttackStateHandle, &Unit::AttackStateExit},
        {UnitState::Fall, &Unit::FallStateEnter, &Unit::FallStateHandle, &Unit::FallStateExit},
        {UnitState::BlowUp, &Unit::BlowUpStateEnter, &Unit::BlowUpStateHandle, &Unit::BlowUpStateExit},
        {UnitState::Cooldown, &Unit::CoolDownStateEnter, &Unit::CoolDownStateHandle,
         &Unit::CoolDownStateExit},
        {UnitState::Dizziness, &Unit::DizzinessStateEnter, &Unit::DizzinessStateHandle,
         &Unit::DizzinessStateExit},
        {UnitState::Freeze, &Unit::FrezzStateEnter, &Unit::FreezeStateHandle, &Unit::FreezeStateExit},
        {UnitState::SkillRelease, &Unit::SkillReleaseStateEnter, &Unit::SkillReleaseStateHandle,
         &Unit::SkillReleaseStateExit},
        {UnitState::Fear, &Unit::FearStateEnter, &Unit::FearStateHandle, &Unit::FearStateExit},
        {UnitState::Invincible, &Unit::InvincibleStateEnter, &Unit::InvincibleStateHandle,
         &Unit::InvincibleStateExit},
        {UnitState::BeControll, &Unit::Nothing, &Unit::Nothing, &Unit::Nothing},
    });
    static_assert(std::ranges::is_sorted(Handlers, {}, &StateHandlers::state));
    return Handlers[static_cast<std::size_t>(state)];
}

void Unit::ChangeState(UnitState unitState, bool force) {
    if (IsDie() || unitState == curState) return;
    if (force) supperArmor = lockState = false;
    if (lockState && unitState != UnitState::Fall) return;
    if (supperArmor && (unitState == UnitState::Knock || unitState == UnitState::BlowUp)) return;
    (this->*HandlersOf(curState).exit)();
    curState = unitState;
    (this->*HandlersOf(unitState).enter)();
}

void Unit::UpdateState() {
    if (!IsDie()) (this->*HandlersOf(curState).handle)();
}

void Unit::SetSpineAnimation(const PuppetClip* animation, bool isloop, std::function<void()> action,
                             bool force) {
    if (!animation || (!force && skeletonAnimation->Clip() == animation)) return;
    skeletonAnimation->Play(animation, isloop ? PlayMode::Loop : PlayMode::Once, std::move(action));
}

void Unit::HandleEvent(std::string_view event) {
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_ATK) AttackTrigger();
}

void Unit::IdleStateEnter() {
    SetSpineAnimation(await, true);
    if (!HasTarget()) {
        if (!pathFinder->IsArriveDestnation()) ChangeState(UnitState::Move);
    } else if (!IsTargetInReach()) {
        ChangeState(UnitState::Move);
    } else {
        StrikeOrWait();
    }
}

void Unit::IdleStateHandle() {
    const bool wasPushedOff = !pathFinder->IsArriveDestnation();  // the portal, which may be a single cell
    if (HasTarget() || wasPushedOff) ChangeState(UnitState::Move);
}

void Unit::MoveStateEnter() {
    if (HasTarget() || !pathFinder->IsArriveDestnation()) {
        SetSpineAnimation(run, true);
    } else {
        ChangeState(UnitState::Idle);
    }
}

void Unit::MoveStateHandle() {
    const bool hasTarget = HasTarget();
    if (!hasTarget && pathFinder->IsArriveDestnation()) return ChangeState(UnitState::Idle);
    SetSpineAnimation(run, true);
    if (!hasTarget || !IsTargetInReach()) return pathFinder->Update_Move(false);
    StrikeOrWait();
}

void Unit::TestSceneMove() {
    constexpr float Pace = 0.35f;
    ChangeState(UnitState::Move);
    GetObject().SetPosition(RootPosition() + Vec2{Time().delta * Pace * MoveSpeed(), 0.0f});
}

void Unit::StrikeOrWait() {
    if (CoolDone()) {
        ChangeAttackState(*Target());
    } else {
        ChangeState(UnitState::Cooldown);
    }
}

void Unit::KnockStateHandle() {
    if (m_rigidbody2D->velocity.Length() > RestingSpeed) return;
    m_rigidbody2D->velocity = {};
    if (!ignoreExceptionDetect) JudgeTile();  // the push may have ended in a wall, or off the field
    ChangeState(UnitState::Move);
}

void Unit::CoolDownStateEnter() {
    SetSpineAnimation(await, true);
}
void Unit::CoolDownStateHandle() {
    if (CoolDone() || !HasTarget()) ChangeState(UnitState::Idle);
}

void Unit::DizzinessStateEnter() {
    SetSpineAnimation(await, true);
}

void Unit::FrezzStateEnter() {
    skeletonAnimation->timeScale = 0.0f;
}
void Unit::FreezeStateExit() {
    skeletonAnimation->timeScale = 1.0f;
}

void Unit::SkillReleaseStateEnter() {
    supperArmor = true;
}
void Unit::SkillReleaseStateExit() {
    supperArmor = false;
}

void Unit::SkillExit() {
    if (curState == UnitState::SkillRelease) ChangeState(UnitState::Idle);
}

const UnitSkillSheet& Unit::SkillRow() const {
    static const UnitSkillSheet none;
    const UnitSkillSheet* row = DataManager::Instance().GetData<UnitSkillSheet>(unitSheet->skill);
    return row ? *row : none;
}

void Unit::PaceBlowsBySkill() {
    curCoolDown = unitData.attackCoolDown = static_cast<float>(SkillRow().skillReleaseInterval);
}

void Unit::FearStateHandle() {
    SetSpineAnimation(run, true);
    pathFinder->Update_Move(false);
}
void Unit::FearStateExit() {
    stateSystem->DisableState(StateType::Fear);
}

void Unit::SetToInvicibleState(float duration) {
    invincibleDuration = duration;
    ChangeState(UnitState::Invincible, true);
}

void Unit::InvincibleStateEnter() {
    invincible = true;
    lockState = true;
    isFadeOut = true;
    invincibleFadeOut = 1.0f;
    SetSpineAnimation(await, true);
}

void Unit::InvincibleStateHandle() {
    const float step = Time().delta * BlinksPerSecond;
    invincibleFadeOut += isFadeOut ? -step : step;
    if (invincibleFadeOut < 0.0f) isFadeOut = false;
    if (invincibleFadeOut >= 1.0f) isFadeOut = true;
    invincibleFadeOut = Clamp01(invincibleFadeOut);
    skeletonAnimation->color = {1.0f, 1.0f, 1.0f, invincibleFadeOut};

    invincibleDuration -= Time().delta;
    if (invincibleDuration > 0.0f) return;
    stateSystem->LetGo();
}

void Unit::InvincibleStateExit() {
    skeletonAnimation->color = {};
    invincible = false;
    SetSpineAnimation(await, true);
}

// ---- What can be set

void Unit::SetMoveSpeed(float speed) {
    unitData.moveSpeed = std::clamp(speed, 0.1f * unitData.originMoveSpeed, 10.0f * unitData.originMoveSpeed);
}

void Unit::SetIgnoreAvoid(bool ignores) {
    isIgnoreAcoid = ignores || IsBoss() || unitSheet->ignoreAvoid > 0 || breaksThrough;
}

void Unit::SetTargetable(bool isTargetable) {
    BattleContext* const battle = BattleContext::FindCurrent();
    if (std::exchange(isUnitATKTarget, isTargetable) == isTargetable || !battle) return;
    battle->crowd.SetTarget(*this, isTargetable);
}

void Unit::SetBePullCount(int count) {
    bePullCount = std::max(count, 0);
    if (bePullCount >= 2) {
        AddFixedState(StateType::BePull, 0.0f, EndlessSeconds, "AUTO");
    } else {
        stateSystem->DisableFixedState(StateType::BePull);
    }
}

int Unit::RenderOrder() const {
    return skeletonAnimation->sortingOrder;
}
void Unit::SetRenderOrder(int order) {
    skeletonAnimation->sortingOrder = order;
}
void Unit::SetRenderLayer(SortingLayer layer) {
    skeletonAnimation->sortingLayer = layer;
}

// ---- What others see

bool Unit::IsBoss() const {
    return unitSheet->monsterType == Boss;
}
bool Unit::IsNeglectfulUnit(IHittable& hittable) {
    const Unit* unit = hittable.AsUnit();
    return unit && unit->IsNeglected();
}
bool Unit::DetectBlockSkill() const {
    constexpr UnitState Blocking[] = {UnitState::Fall, UnitState::BlowUp, UnitState::SkillRelease,
                                      UnitState::Fear, UnitState::Invincible};
    return disableSkillCapability || stateSystem->DetectBlockSkill() ||
           std::ranges::find(Blocking, curState) != std::end(Blocking);
}
Vec2 Unit::RealPosition() const {
    return GetObject().ToWorld() * m_Collider->Offset();
}
Vec2 Unit::RootPosition() const {
    return GetObject().Position();
}
float Unit::BeAttackDisance() const {
    return m_Collider->WorldRadius();
}
Vec2 Unit::EffectPosition(RelativeUnitPosition place) const {
    const Vec2 aside = skeletonAnimation->stance.aside;
    switch (place) {
        case RelativeUnitPosition::Center:
            return stateSystem->Position() + aside;
        case RelativeUnitPosition::Head:
            return stateSystem->HeadPosition() + aside;
        case RelativeUnitPosition::Root:
            break;
    }
    return RootPosition() + aside;
}

int Unit::StateCount() const {
    return stateSystem->StateCount();
}
void Unit::AddSuperpoState(StateType type, float value, float duration, bool isSticky) {
    stateSystem->AddSuperpoState(type, value, duration, isSticky);
}
void Unit::AddFixedState(StateType type, float value, float duration, std::string_view effectName) {
    stateSystem->AddFixedState(type, value, duration, effectName);
}
