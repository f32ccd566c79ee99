/*
 * Counts enemy deaths and gives the player hearts each time the count reaches the launch value.
 * OnStart subscribes to the battle's deaths and OnDestroy unsubscribes; in between, OnUnitDie
 * keeps the count and redraws the bar.
 */
#include "battle/units/skills/HavestOfSoulDetect.h"

#include "battle/map/controller/MapController.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"

void HavestOfSoulDetect::OnStart() {
    MapController* const battle = MapController::FindInstance();
    // Without both values the object switches itself off before subscribing. This also keeps
    // DrawBar from dividing by zero.
    if (!battle || AllAbility::HaverstOfSoulLaunchValue() <= 0 ||
        AllAbility::HaverstOfSoulRecoverValue() <= 0)
        return GetObject().SetActive(false);
    battle->OnUnitDie += {this, &HavestOfSoulDetect::OnUnitDie};
    DrawBar();
}

void HavestOfSoulDetect::OnDestroy() {
    // The battle may already be gone when this object is destroyed.
    if (MapController* battle = MapController::FindInstance())
        battle->OnUnitDie -= {this, &HavestOfSoulDetect::OnUnitDie};
}

void HavestOfSoulDetect::OnUnitDie(Unit& unit, UnitDeathReason) {
    if (unit.GetCampType() != CampType::Enemy || AllAbility::HaverstOfSoulLaunchValue() <= 0) return;
    // With a launch value of 10, the ninth death fills the bar to 0.9; the tenth heals and empties
    // it.
    if (++currentTick >= AllAbility::HaverstOfSoulLaunchValue()) {
        currentTick = 0;
        GameManager::Instance().AddHeart(AllAbility::HaverstOfSoulRecoverValue());
        const Vec2 place = GetObject().Parent()->Position() + Vec2{0.0f, 1.03f};
        EffectManager::Instance().PlayEffect(EffectDefine::EF_PORTALPLAYERRECOVER, place);
        SoundManager::Instance().PlaySound(place, SoundDefine::GameSkill1183);
    }
    DrawBar();
}

void HavestOfSoulDetect::DrawBar() {
    GetObject().GetChild("Bar").SetLocalScale(
        {static_cast<float>(currentTick) / static_cast<float>(AllAbility::HaverstOfSoulLaunchValue()), 1.0f});
}
