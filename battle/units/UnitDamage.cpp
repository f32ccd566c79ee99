#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/FlowField.h"
#include "battle/map/tiles/Tile.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/formulas/RandomUtility.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Guarded.h"

// What hits, death and anger do to a unit.

namespace {

constexpr int HitEffectPercent = 25;
constexpr int SecondDeathSoundPercent = 25;

bool IsDrawn(float percent) {
    return static_cast<float>(GameRandom().Range(1, 101)) <= percent;
}
void PlayEffect(std::string_view name, Vec2 position) {
    EffectManager::Instance().PlayEffect(name, position);
}
void PlayAnySound(Vec2 position, int sound) {
    SoundManager::Instance().PlayRandomSound(position, sound);
}

}  // namespace

// ---- Hits

void Unit::BeAttack(float damageValue, UnitDeathReason reason, IHittable*,
                    const TrapEntityIDAndAttackTime* trap, bool overrideHitParticleRate, float overrideRate) {
    if (IsDie() || invincible) return;
    if (reason == UnitDeathReason::Electric) ShowElectricShock();
    LoseHp(damageValue);
    OnBeAttack(*this);
    if (hasDied || (IsDie() && curHp > 0.0f)) return;  // a listener has killed it, or let it fall
    DrawHpBar();
    if (curHp <= 0.0f) {
        if (trap) killedBy = *trap;
        Die(reason);
        if (!hasDied) killedBy.reset();  // it has used up one of several lives
        return;
    }

    skeletonAnimation->Flash();
    PlayAnySound(RealPosition(), SoundDefine::hit);
    if (IsDrawn(overrideHitParticleRate ? overrideRate : HitEffectPercent))
        PlayEffect(EffectDefine::EF_HIT_PHYSICAL, stateSystem->Position());
}

void Unit::LoseHp(float damageValue) {
    if (damageValue < 0.0f) return LogError("伤害计算出错");
    const float left = curHp - damageValue;
    const float deadly =
        unitData.campType == CampType::Enemy ? AllAbility::UnitDeadMultiplier() * unitData.hp : 0.0f;
    curHp = left > deadly ? left : 0.0f;
    BattleContext* const battle = BattleContext::FindCurrent();
    if (battle && damageValue > 0.0f && unitData.campType == CampType::Enemy)
        battle->stalemate.OnWound(GameManager::Instance().gameTime);
}

void Unit::ShowElectricShock() {
    for (int i = 0; i < 2; ++i) {  // one alone is hardly seen
        PlayEffect(EffectDefine::EF_ELECTRIC_SHOCK, stateSystem->Position());
        PlayAnySound(RealPosition(), SoundDefine::lighting_zap);
    }
}

void Unit::ShowEagleEye() {
    RecycleParticle* effect = EffectManager::Instance().GetEffect(EffectDefine::EF_GAMEROLESKILLS_1163);
    if (!effect) return;
    effect->SetFollowUnit(this);
    effect->Play(true);
}

void Unit::DrawHpBar() {
    if (!hpBar || (IsDie() && !IsBoss())) return;
    hpBar->Show();
    hpBar->SetProgress(curHp / unitData.hp);
}

// ---- Death

void Unit::Die(UnitDeathReason reason) {
    if (hasDied || !MayDie(reason)) return;
    hasDied = true;
    deathReason = reason;
    curHp = 0.0f;
    m_Collider->SetEnabled(false);
    if (hpBar) hpBar->Hide();
    MapController* const battle = MapController::FindInstance();
    tile = battle && battle->field ? battle->field->GetTile(RootPosition().x, RootPosition().y) : nullptr;
    // Whatever fails as it dies, the battle mustn't wait for a dead unit.
    CallGuarded(*this, [&] {
        LastDeed();
        ShowDeath(reason);
    });
    CallGuarded(*this, [&] { OnDie(*this); });
    if (reason != UnitDeathReason::EnterPortal && unitData.campType != CampType::Player)
        CallGuarded(*this, [&] { PayForDeath(reason); });

    if (const PuppetClip* clip = DeathClip(reason); clip && IsActive()) {
        skeletonAnimation->timeScale = 1.0f;
        SetSpineAnimation(
            clip, false, [this] { DeathCallBack(); }, true);
    } else {
        Recycle();
    }
    ReportDeath(reason);
}

const PuppetClip* Unit::DeathClip(UnitDeathReason reason) const {
    const bool leavesAtOnce = reason == UnitDeathReason::Fall || reason == UnitDeathReason::EnterPortal ||
                              reason == UnitDeathReason::DieMapRemove;
    return leavesAtOnce ? nullptr : death;
}

void Unit::ShowDeath(UnitDeathReason reason) {
    const Vec2 middle = stateSystem->Position();
    switch (reason) {
        case UnitDeathReason::Damage:
            if (IsDemon()) return;
            [[fallthrough]];
        case UnitDeathReason::CrushedByBarricade:
        case UnitDeathReason::StuckInWall:
        case UnitDeathReason::CrushedByMovingWall:
            PlayEffect(tile && tile->IsLava() ? EffectDefine::EF_DIE_WATER : EffectDefine::EF_DIE, middle);
            PlayAnySound(RealPosition(), SoundDefine::die);
            if (IsDrawn(SecondDeathSoundPercent)) PlayAnySound(RealPosition(), SoundDefine::death);
            return;
        case UnitDeathReason::EnterPortal:
            SoundManager::Instance().PlaySound(RealPosition(), SoundDefine::sinisterbell);
            return;
        case UnitDeathReason::Burn:
            PlayEffect(EffectDefine::EF_DIE_FIRE_1, middle);
            OnBurnDie(*this);
            return;
        case UnitDeathReason::Electric:
            PlayEffect(EffectDefine::EF_DIE_LIGHTNING_1, middle);
            return;
        default:
            return;
    }
}

void Unit::PayForDeath(UnitDeathReason reason) {
    MapController* const battle = MapController::FindInstance();
    if (tile && reason != UnitDeathReason::Fall && spillsPurse)
        PlayEffect(tile->IsLava() ? EffectDefine::EF_GOLD_WATER : EffectDefine::EF_BLOODSTONE,
                   stateSystem->Position());
    if (reason != UnitDeathReason::DieNoGoldBonus && battle && battle->gameModeControl)
        battle->gameModeControl->KillUnitEarn(*this, reason);
}

/// Reports the death. The object may be back in its pool by now.
void Unit::ReportDeath(UnitDeathReason reason) {
    if (MapController* battle = MapController::FindInstance()) battle->OnUnitDead(*this, reason);
    CallGuarded(*this, [this] { ReportUnitDeath(*this); });
}

void Unit::DeathCallBack() {
    Recycle();
}

void Unit::PortalOriginPos() {
    constexpr float LargestSpread = 0.4f;
    const FlowField* way = pathFinder->OriginFlowFiled();
    if (IsDie() || !way || way->Route().StartingPoints.empty()) return;
    const Tile* start = RandomUtility::AnyOf(way->Route().StartingPoints);
    const float degrees = GameRandom().Range(0.0f, 360.0f);
    GetObject().SetPosition(start->LocalPosition() +
                            Rotated({GameRandom().Range(0.0f, LargestSpread), 0.0f}, degrees));
}

// ---- What the anger of its wave gives it

namespace {

/// Cuts a number after so many decimal places. A small nudge saves numbers that are a hair below the next
/// one.
float Cut(float value, int places) {
    constexpr float Tens[] = {1.0f, 10.0f, 100.0f, 1000.0f};
    const float ten = Tens[places];
    return static_cast<float>(Truncate(value * ten + (value < 0.0f ? -0.05f : 0.05f))) / ten;
}

/// Draws a share from a range that grows with the level.
float Draw(float level, float low, float high) {
    return GameRandom().Range((level - 1.0f) * low, (level + 1.0f) * high);
}

}  // namespace

void Unit::SetRageStatus(std::span<const RageStatuType> rageStatus) {
    const float level = static_cast<float>(waveRageLevel);
    const float growth = (1.0f + 0.004f * level * level) * Globality::difficulty;
    const auto gain = [growth](float share, int places) {
        return std::max(0.0f, Cut(growth * share, places));
    };
    float experience = 1.0f;
    for (const RageStatuType kind : rageStatus) {
        switch (kind) {
            case RageStatuType::solid:
                IsImmuneToBarricadeStrike = true;
                experience += 0.05f;
                break;
            case RageStatuType::phase:
                isIgnoreAcoid = true;
                experience += 0.1f;
                break;
            case RageStatuType::health: {
                const float share = 0.1f * level + 0.1f;
                unitData.hp *= 1.0f + gain(share, 1);
                curHp = unitData.hp;
                experience += 0.8f * share;
                break;
            }
            case RageStatuType::speed: {
                constexpr float Fastest = 5.0f;
                const float share = Cut(Draw(level, 0.03f, 0.06f) + 0.1f, 2);
                const float more = 1.0f + gain(share, 1);
                unitData.originMoveSpeed = std::clamp(unitData.originMoveSpeed * more, 0.0f, Fastest);
                unitData.moveSpeed = std::clamp(unitData.moveSpeed * more, 0.0f, Fastest);
                experience += 0.6f * share;
                break;
            }
            case RageStatuType::weight: {
                const float share = Cut(Draw(level, 0.05f, 0.08f) + 0.1f, 2);
                unitData.mass *= 1.0f + gain(share, 1);
                m_rigidbody2D->mass = unitData.mass;
                experience += 0.3f * share;
                break;
            }
            case RageStatuType::healthRecover: {
                const float share = Cut(Draw(level, 0.003f, 0.008f) + 0.005f, 3);
                curHpRecoverPercent = gain(share, 3);
                experience += 4.0f * share;
                break;
            }
            case RageStatuType::demage: {
                const float share = Cut(Draw(level, 0.08f, 0.1f) + 0.1f, 2);
                unitData.atk *= 1.0f + gain(share, 1);
                experience += 0.1f * share;
                break;
            }
            case RageStatuType::collDown: {
                const float share = Cut(Draw(level, 0.04f, 0.05f) + 0.1f, 2);
                unitData.attackCoolDown *= 1.0f - std::min(Cut(growth * share, 1), 0.99f);
                experience += 0.1f * share;
                break;
            }
            case RageStatuType::demageResist: {
                const float share = Cut(std::min(Draw(level, 0.005f, 0.01f) + 0.003f, 0.95f), 3);
                unitData.SetDamageMultiplier((1.0f - std::min(share * Globality::difficulty, 0.99f)) *
                                             unitData.DamageMultiplier());
                experience += 5.0f * share;
                break;
            }
            case RageStatuType::zero:
            case RageStatuType::count:
                break;
        }
    }
    unitData.EXP = Truncate64(static_cast<float>(unitData.EXP) * experience);
}

void Unit::SetSamllBoss() {
    constexpr float Size = 0.6f;
    constexpr float BodySize = 0.6f * Size;  // slim enough for the ways of ordinary units
    if (GameManager::Instance().gameMode == GameMode::Card) return;
    IsSmallBoss = true;
    for (std::size_t i = 0; i < GetObject().ChildCount(); ++i) {
        Object& part = GetObject().Child(i);
        part.SetLocalPosition(part.LocalPosition() * Size);
        if (part.name != "HpBar") part.SetLocalScale(part.LocalScale() * Size);
    }
    originScale = originScale * Size;
    m_Collider->SetOffset({m_Collider->Offset().x * Size, m_Collider->Offset().y * BodySize});
    m_Collider->SetRadius(m_Collider->Radius() * BodySize);
    scoutRadius = BeAttackDisance() + unitData.attackRnage;
}
