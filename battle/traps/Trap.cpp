#include "battle/traps/Trap.h"

#include <algorithm>
#include <utility>

#include "battle/BattleContext.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/equipment/IEquipment.h"
#include "battle/units/ActorManager.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundContainer.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"

// A trap's life and its states. TrapSight.cpp has its range and whom it finds there, TrapTiers.cpp its traits
// and what talents give to it.

namespace {

struct PushingTrap {
    TrapType type;
    PushSource source;
};
constexpr auto PushingTraps = std::to_array<PushingTrap>({
    {TrapType::Wind, PushSource::Trap_Wind},
    {TrapType::Spring, PushSource::Trap_Spring},
    {TrapType::Blackhole, PushSource::Trap_Blackhole},
    {TrapType::Rocket, PushSource::Trap_Rocket},
    {TrapType::Spin, PushSource::Trap_Spin},
    {TrapType::Axe, PushSource::Trap_Axe},
    {TrapType::Joker, PushSource::Trap_Joker},
    {TrapType::Bola, PushSource::Trap_Bola},
    {TrapType::Bolt, PushSource::Trap_Bolt},
    {TrapType::Dart, PushSource::Trap_Dart},
    {TrapType::Inferno, PushSource::Trap_Inferno},
    {TrapType::Push, PushSource::Trap_Push},
    {TrapType::ShockWave, PushSource::Trap_ShockWave},
    {TrapType::Furnace, PushSource::Trap_Furnace},
});

}  // namespace

// ---- Its life

void Trap::OnCreate() {
    skeletonAnimation = GetObject().FindInChildren<Puppet>();
    figurePlace = skeletonAnimation->GetObject().LocalPosition();
    skeletonAnimation->onEvent.Listen(*this, [this](std::string_view event) { HandleEvent(event); });
}

void Trap::OnEnable() {
    if (!await) GetAnimation();  // not in `OnCreate`, when the puppet may not be there yet
}

void Trap::GetAnimation() {
    const Puppet& puppet = *skeletonAnimation;
    create = puppet.FindClip("create");
    await = puppet.FindClip(ActorDefine::ANIMATION_NAME_TRAP_IDLE);
    attack = puppet.FindClip(ActorDefine::ANIMATION_NAME_TRAP_ATK);
    cooldown = puppet.FindClip(ActorDefine::ANIMATION_NAME_TRAP_COOLDOWN);
    reload = puppet.FindClip(ActorDefine::ANIMATION_NAME_TRAP_RELOAD);
    if (!cooldown) cooldown = await;
}

void Trap::Init(const TrapSheet& sheet, Vec2 facing) {
    trapSheet = &sheet;
    trapData.Init(sheet);
    GameManager::Instance().TrapBuildCountRise(trapData.trapType);
    trapOrientation = facing;
    damageSource = static_cast<int>(trapData.trapType);
    if (BattleContext* battle = BattleContext::FindCurrent()) entityID = battle->NextEntityId();

    PlaceFigure();
    InitRange();
    UpdateSortingOrder();
    ChangeState(TrapState::Idle, true);
    SetTrapSkin(tier, 1);
    LoadTalentBuff();
}

/// The trap's own object turns to where the trap looks; its figure stands upright in the middle of the tile.
void Trap::PlaceFigure() {
    GetObject().SetRotation(AngleOf(trapOrientation) - 90.0f);
    Object& figure = skeletonAnimation->GetObject();
    figure.SetRotation(0.0f);
    tilePlace = tileBase ? tileBase->GetObject().Position() : GetObject().Position();
    figure.SetPosition(tilePlace + figurePlace);
    LookAt(tilePlace + trapOrientation);
    // While the game stands still nothing can grow: a piece of the map that is tried out shows whole traps.
    Time().Scale() > 0.0f ? skeletonAnimation->Play(create, PlayMode::Once) : skeletonAnimation->Play(await);
}

void Trap::LookAt(Vec2 target) {
    const Vec2 way = target - (skeletonAnimation->GetObject().Position() - figurePlace);
    if (std::abs(way.x) > 0.1f) skeletonAnimation->isMirrored = way.x < 0.0f;
    if (aimBone.empty()) return;
    const float degrees = AngleOf({std::abs(way.x), way.y});
    skeletonAnimation->AimBone(aimBone, std::clamp(degrees, -aimDegrees, aimDegrees));
}

void Trap::LoadEquipment() {
    IEquipment* equipment = GetObject().Find<IEquipment>();
    if (!equipment) {
        const ComponentType* type = FindComponentType("Equipment_" + std::string(NameOf(trapData.trapType)));
        if (!type) return;
        type->add(GetObject());
        equipment = GetObject().Find<IEquipment>();
    }
    equipment->LoadEquipmentEntry();
}

void Trap::Recycle() {
    if (!GetObject().IsActiveSelf()) return;  // it is back already
    OnRecycle(*this);
    OnTrapDisable = {};
    GameManager& game = GameManager::Instance();
    game.TrapBuildCountReduce(trapData.trapType);
    if (tier == 4) game.TrapUltimateCCReduce(trapData.trapType);
    RefreshKindBonuses();
    ActorManager::Instance().RecycleTrap(trapData.trapType, *this);
}

void Trap::OnDisable() {
    OnTrapDisable(tileBase);
}

void Trap::OnLateFrame() {
    if (tileBase && tileBase->GetObject().Position() != tilePlace) FollowTile();
}

/// Moves the trap with its tile: platforms move, and a map that grows shifts its cells.
void Trap::FollowTile() {
    const Vec2 place = tileBase->GetObject().Position();
    GetObject().SetPosition(GetObject().Position() + (place - tilePlace));
    tilePlace = place;
    DetectRealAttackRange();
    UpdateSortingOrder();
}

TileBase* Trap::GeneratePoint() const {
    return genPointTile.Get();
}

void Trap::SetGeneratePoint(TileBase* tile) {
    genPointTile = tile;
    OnGenPointChange(tile);
}

void Trap::ChangeGeneratePointWithoutDoCall(TileBase* tile) {
    genPointTile = tile;
}

// ---- Its states

/// What a trap does when it comes into a state, in each frame there, and when it leaves.
struct Trap::StateHandlers {
    TrapState state;
    void (Trap::*enter)();
    void (Trap::*handle)();
    void (Trap::*exit)();
};

const Trap::StateHandlers& Trap::HandlersOf(TrapState state) {
    static constexpr auto Handlers = std::to_array<StateHandlers>({
        {TrapState::Idle, &Trap::IdleStateEnter, &Trap::IdleStateHandle, &Trap::IdleStateExit},
        {TrapState::AttackReady, &Trap::AttackReadyStateEnter, &Trap::AttackReadyStateHandle,
         &Trap::AttackReadyStateExit},
        {TrapState::Attack, &Trap::AttackStateEnter, &Trap::AttackStateHandle, &Trap::AttackStateExit},
        {TrapState::CoolDown, &Trap::CoolDownStateEnter, &Trap::CoolDownStateHandle,
         &Trap::CoolDownStateExit},
        {TrapState::Reload, &Trap::ReloadStateEnter, &Trap::ReloadStateHandle, &Trap::ReloadStateExit},
        {TrapState::Silence, &Trap::SilenceStateEnter, &Trap::SilenceStateHandle, &Trap::SilenceStateExit},
    });
    static_assert(std::ranges::is_sorted(Handlers, {}, &StateHandlers::state));
    return Handlers[static_cast<std::size_t>(state)];
}

void Trap::OnFrame() {
    TalentBuffUpdate();
    if (range.endsAtWalls) DetectRealAttackRange();
    if (GameManager::Instance().GameState() != GameStateStruct::Over) (this->*HandlersOf(curState).handle)();
}

void Trap::HandleEvent(std::string_view event) {
    if (event == ActorDefine::ANIMATION_EVENT_TRAP_FIRE) AttackTrigger();
}

void Trap::ChangeState(TrapState state, bool skipExit) {
    if (!skipExit) (this->*HandlersOf(std::exchange(curState, TrapState::Idle)).exit)();
    curState = state;
    (this->*HandlersOf(state).enter)();
}

void Trap::IdleStateEnter() {
    const PuppetClip* const playing = skeletonAnimation->Clip();
    if (playing == await) return;
    if (playing && (playing == create || playing == reload)) {
        skeletonAnimation->Queue(await);  // let it play to its end
    } else {
        skeletonAnimation->Play(await);
    }
}

void Trap::IdleStateHandle() {
    SightHandle();
}

void Trap::SightHandle() {
    if (SightDetect()) ChangeState(TrapState::AttackReady);
}

void Trap::AttackReadyStateEnter() {
    flagTime = GameManager::Instance().gameTime;
}

void Trap::AttackReadyStateHandle() {
    if (GameManager::Instance().gameTime - flagTime >= trapData.attackDelay) ChangeState(TrapState::Attack);
}

void Trap::AttackStateEnter() {
    if (!attack) return;
    ++attackTime;
    PlayAttack();
}

void Trap::PlayAttack() {
    skeletonAnimation->Play(attack, PlayMode::Once, [this] { AttackAnimationComplete(); });
}

void Trap::AttackAnimationComplete() {
    ChangeState(TrapState::CoolDown);
}

void Trap::CoolDownStateEnter() {
    curCoolDown = 0.0f;
    skeletonAnimation->Play(cooldown);
}

void Trap::CoolDownStateHandle() {
    curCoolDown += GameManager::Instance().DeltaTime();
    if (IsCoolDone()) ChangeState(TrapState::Reload);
}

void Trap::ReloadStateEnter() {
    skeletonAnimation->Play(reload, PlayMode::Once);
    ChangeState(TrapState::Idle);
}

void Trap::ReloadThenIdle() {
    skeletonAnimation->Play(reload, PlayMode::Once, [this] { ChangeState(TrapState::Idle); });
}

float Trap::ReLoadProgess() const {
    return trapData.coolDown > 0.0f ? Clamp01(curCoolDown / trapData.coolDown) : 1.0f;
}

// ---- Enemies' skills

void Trap::SetSilence(float duration) {
    silenceDuration = duration;
    ChangeState(TrapState::Silence);
}

void Trap::SilenceStateEnter() {
    skeletonAnimation->Play(await);
    skeletonAnimation->gray = 1.0f;
}

void Trap::SilenceStateHandle() {
    silenceDuration -= GameManager::Instance().DeltaTime();
    if (silenceDuration <= 0.0f) ChangeState(IsCoolDone() ? TrapState::Idle : TrapState::CoolDown);
}

void Trap::SilenceStateExit() {
    skeletonAnimation->gray = 0.0f;
}

void Trap::BanOperation(float duration) {
    if (!tileBase) return Log("该陷阱地块为空");
    tileBase->bannedUntil = GameManager::Instance().gameTime + duration;
}

// ---- Its strength

float Trap::GetATK() const {
    return CalcAtkGain(trapData.ATK);
}

float Trap::GetForce() const {
    return std::max(trapData.force * (1.0f + forceBonus), 0.0f);
}

float Trap::CalcAtkGain(float damage) const {
    return std::max(damage * (1.0f + attackBonus), 0.0f);
}

float Trap::CardValue(const std::vector<float>& column) const {
    return CalcUtility::GetTrapGradePropertyInSheet(trapData.trapType, column);
}

float Trap::LevelBonus(std::vector<float> TrapUpgradeSheet::*column) const {
    const TrapUpgradeSheet* growth =
        DataManager::Instance().GetTrapDatastruct(trapData.trapType).upgradeSheet;
    return growth ? CardValue(growth->*column) * static_cast<float>(std::max(0, trapData.trapLv - 1)) : 0.0f;
}

const StateSheet& Trap::StateRow(int id) {
    static const StateSheet none{};
    const StateSheet* const row = DataManager::Instance().GetData<StateSheet>(id);
    return row ? *row : none;
}

// ---- Its blows

TrapBlow Trap::Blow(float value) const {
    return {value, trapData.attackType, damageSource, Record()};
}

TrapEntityIDAndAttackTime Trap::Record() const {
    return {trapSheet->id, entityID, attackTime};
}

void Trap::Hit(Projectile&, IHittable& target) {
    Strike(target, GetATK());
}

bool Trap::Strike(IHittable& target, float value, AttackType type, int source, UnitDeathReason reason) const {
    TrapBlow blow = Blow(value);
    blow.attackType = type;
    blow.damageSource = source;
    return blow.Deal(target, reason);
}

void Trap::Push(Unit& unit, Vec2 force, PushMode mode, bool isChangeState) const {
    const auto found = std::ranges::find(PushingTraps, trapData.trapType, &PushingTrap::type);
    const PushSource source = found == PushingTraps.end() ? PushSource::None : found->source;
    unit.Knock(force, source, Record(), isChangeState, mode);
}

int Trap::PlaySound(int sound, bool isLoop) const {
    static Random random;  // its own, so that what one hears doesn't change what the battle draws
    const AudioItem* item = SoundContainer::Game().GetItem(sound);
    const int recording = item ? random.Range(0, static_cast<int>(item->audios.size())) : 0;
    return SoundManager::Instance().PlaySound(GetObject().Position(), sound, recording, isLoop);
}
