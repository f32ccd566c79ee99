#include "battle/traps/shared/TrapEffects.h"

#include <algorithm>

#include "battle/traps/Trap.h"
#include "battle/units/HudText.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/ForEachInChildren.h"

bool IsFoe(IHittable& target, TrapUsableRange reach) {
    const Unit* const unit = target.AsUnit();
    return !target.IsDie() && CalcUtility::CalculateCamp(CampType::Player, target.GetCampType()) &&
           CalcUtility::CalculateUsableRange(reach, unit ? unit->unitData.moveType : MoveType::Land);
}

float GainByLevel(const Trap& trap, float perLevel) {
    return trap.CalcAtkGain(perLevel * static_cast<float>(trap.trapData.trapLv));
}

void TossUp(Unit& unit) {
    constexpr float UntilItLands = 100000.0f;  // the state ends by itself
    unit.AddFixedState(StateType::BlowUp, 0.0f, UntilItLands, "AUTO");
}

float BurnPerSecond(float total, float seconds) {
    return total / std::max(seconds, 1.0f);
}

void Ignite(Unit& unit, float total, float seconds, bool isSticky) {
    unit.AddSuperpoState(StateType::Burn, BurnPerSecond(total, seconds), seconds, isSticky);
}

Vec2 SwirlDirection(Vec2 toCenter, float aside) {
    return Rotated(toCenter.Normalized(), AngleOf({toCenter.Length(), aside}));
}

std::optional<float> DrawLightningStun() {
    const float chance = AllAbility::LightningDizznessProbability();
    if (chance <= 0.0f || GameRandom().Value() > chance) return std::nullopt;
    return AllAbility::LightningDizznessDuration();
}

Vec2 DrawPointInCircle(float radius) {
    const float distance = radius * std::sqrt(GameRandom().Value());
    return Rotated({distance, 0.0f}, GameRandom().Range(0.0f, 360.0f));
}

void PayBloodStones(int amount, Vec2 place) {
    std::int64_t& purse = GameManager::Instance().bloodStone;
    purse = AddSaturating(purse, amount);
    if (HudText* text = HudText::Take(EffectDefine::EF_HUD_BLOODSTONE, place))
        text->Move("+" + std::to_string(amount));
}

void PlayAlong(ParticleSystem& jet, float length) {
    ForEachInChildren<ParticleSystem>(jet.GetObject(), [&](ParticleSystem& particles) {
        const float seconds = length / particles.speed.high;
        particles.life = {0.75f * seconds, seconds};
    });
    jet.Play();
}
