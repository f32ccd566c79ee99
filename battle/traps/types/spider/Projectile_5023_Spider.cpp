#include "battle/traps/types/spider/Projectile_5023_Spider.h"

#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/spider/Trap_5023_Spider.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/FrameTime.h"

void Projectile_5023_Spider::OnCreate() {
    SweptProjectile::OnCreate();
    net = GetObject().GetChild("spiderRoot").FindInChildren<SpriteRenderer>();
}

void Projectile_5023_Spider::Launch(Vec2 from, Vec2 direction, Ref<Unit> target, const Weave& newWeave) {
    weave = newWeave;
    dir = direction;
    targetMonster = target;
    isLaunch = false;
    seconds = 0.0f;
    SetSkin(static_cast<int>(weave.spiderType));
    figure->SetActive(true);
    net->SetEnabled(false);
    Begin(from);
}

void Projectile_5023_Spider::OnFrame() {
    seconds += Time().delta;
    isLaunch ? Fade() : Fly();
}

void Projectile_5023_Spider::Fly() {
    constexpr float LongestFlight = 5.0f;
    if (seconds >= LongestFlight) return Recycle();
    if (targetMonster && !IsFoe(*targetMonster, weave.reach)) targetMonster = nullptr;
    if (targetMonster) dir = (targetMonster->RealPosition() - GetObject().Position()).Normalized();
    figure->SetRotation(AngleOf(dir) - 90.0f);
    Sweep(dir * (Speed * Time().delta));
}

SweptProjectile::After Projectile_5023_Spider::Meet(const Collider& collider) {
    IHittable* const touched = FindHittable(collider);
    Unit* const first = touched ? touched->AsUnit() : nullptr;
    if (!first) {
        Recycle();
        return After::Stops;
    }
    if (!IsFoe(*first, weave.reach)) return After::FliesOn;
    Trap::HitUnitWithCirle<Unit>(GetObject().Position(), weave.spiderRange, ActorDefine::TRAP_ATK_LAYER,
                                 [this](Unit& unit) {
                                     if (IsFoe(unit, weave.reach) && !unit.IsBoss()) Imprison(unit);
                                 });
    Spread(*first);
    return After::Stops;
}

void Projectile_5023_Spider::Imprison(Unit& unit) {
    if (weave.bites) blow.Deal(unit);
    unit.AddFixedState(StateType::Dizziness, 0.0f, weave.imprisonTime, EffectDefine::EF_SPIDER_BUFF);
    unit.AddFixedState(StateType::Sequester, 0.0f, weave.imprisonTime, "AUTO");
    if (Trap* const trap = SourceTrap()) trap->OnHit(unit);
}

void Projectile_5023_Spider::Spread(Unit& first) {
    constexpr int Strikes = 5;
    constexpr float DrawnRange = 0.6f;
    isLaunch = true;
    seconds = 0.0f;
    GetObject().SetPosition(first.RealPosition());
    figure->SetActive(false);
    net->SetEnabled(true);
    net->GetObject().SetLocalScale(Vec2{1.0f, 1.0f} * (weave.spiderRange / DrawnRange));
    Fade();

    if (weave.spiderType == SpiderType::Lightning)
        lightning.Launch(first.RealPosition(), first, Strikes, true);
    if (weave.spiderType != SpiderType::Fire) return;
    Trap::HitUnitWithCirle<Unit>(first.RootPosition(), weave.spiderRange, ActorDefine::TRAP_ATK_LAYER,
                                 [this](Unit& unit) {
                                     if (IsFoe(unit, TrapUsableRange::Land))
                                         Ignite(unit, weave.fire_dmg, weave.fire_dur);
                                 });
}

void Projectile_5023_Spider::OnHitUnit(Unit& unit) {
    constexpr float StunSeconds = 2.0f;
    TrapBlow strike = blow;
    strike.value = weave.lightning_dmg;
    if (!strike.Deal(unit, UnitDeathReason::Electric)) {
        unit.AddFixedState(StateType::Dizziness, 0.0f, DrawLightningStun().value_or(StunSeconds), "AUTO");
    } else if (auto* const spider = static_cast<Trap_5023_Spider*>(SourceTrap())) {
        spider->CountKill();
    }
}

void Projectile_5023_Spider::Fade() {
    constexpr float FadeBegins = 1.0f, FadeEnds = 3.0f;
    constexpr Color Tints[] = {{}, {1.0f, 0.65f, 0.35f}, {0.55f, 0.8f, 1.0f}};
    if (seconds > std::min(weave.imprisonTime, FadeEnds)) return Recycle();
    net->color = Tints[static_cast<std::size_t>(weave.spiderType)].WithAlpha(
        Clamp01((FadeEnds - seconds) / (FadeEnds - FadeBegins)));
}
