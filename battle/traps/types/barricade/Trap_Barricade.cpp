/*
 * Runs a barricade from its placing to its end, with durability in place of health. Damage enters
 * through BeAttack, which hands over to Die when too little is left; Die either reports the loss
 * to the map or begins a rebuild that OnFrame carries on. durable is the value at building,
 * levelDurable the full value with bonuses, and curDurable what is left. Init must set all three
 * before Crush, which can already damage or break the new barricade.
 */
#include "battle/traps/types/barricade/Trap_Barricade.h"

#include <algorithm>
#include <utility>

#include "battle/BattleContext.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/physics/BoxCollider.h"
#include "engine/puppet/Puppet.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr int EarnedToTheEndAchievement = 4204;
constexpr Vec2 OneTile{MapConstants::TileSize, MapConstants::TileSize};

bool IsUncrushable(const Unit& unit) {
    return unit.IsBoss() || unit.Type() == UnitType::Ram || unit.IsImmuneToBarricadeStrike;
}

}  // namespace

// ---- Its life

void Trap_Barricade::OnCreate() {
    Trap::OnCreate();
    m_collider = GetObject().Find<BoxCollider>();
    hpBar.emplace(GetObject().GetChild("HpBar"), UnitHpBar::BarStyle::Normal);
    hpBar->ApplyCampColor(CampType::Player);
}

void Trap_Barricade::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    buildCost = trapData.goldPrice;
    isWaitBuild = GameManager::Instance().GameState() == GameStateStruct::Waiting;
    // Placed while the game waits, it keeps its full price until OnFrame sees the battle running.
    // Placed later, it is limited at once.
    if (!isWaitBuild) LimitWorth();
    durable = levelDurable = curDurable = DurableAtCard();
    if (BattleContext* battle = BattleContext::FindCurrent()) {
        uniqueId = battle->NextUniqueId();
        battle->crowd.AddTarget(*this, true);
    }
    Crush();
}

// A card value of 200, a level bonus of 0.5 and an ability bonus of 0.1 give 200 * 1.5 * 1.1 =
// 330.
float Trap_Barricade::DurableAtCard() const {
    return CardValue(trapSheet->param1) * (LevelBonus(&TrapUpgradeSheet::param1) + 1.0f) *
           (1.0f + AllAbility::TrapBarricadeHpMultiplier());
}

/// Once the battle runs, its price counts as a fixed sum, however dear further barricades have become. A
/// cheaper one keeps its own price, else building and selling it would make money.
void Trap_Barricade::LimitWorth() {
    constexpr int Worth = 100;
    // Only the excess of buildCost over 100 is taken off, so whatever was added to the price since
    // building stays. Built for 150 and now priced 210, it counts 160; built for 80, it loses
    // nothing.
    trapData.goldPrice = std::max(trapData.goldPrice - std::max(buildCost - Worth, 0), 0);
    isWaitBuild = false;
}

/// Crushes the units on its tile. Half of their health is taken off its own. A unit that is too large breaks
/// it at once.
void Trap_Barricade::Crush() {
    float effort = 0.0f;
    bool isTooLarge = false;
    for (const PhysicsHit& hit : Physics::OverlapBox(GetObject().Position(), OneTile, 0.0f)) {
        Unit* const unit = EntityOf<Unit>(hit);
        if (!unit || unit->IsDie()) continue;
        if (IsUncrushable(*unit)) {
            isTooLarge = true;
            // The loop goes on, so smaller units on the tile are still crushed although the
            // barricade will break.
            continue;
        }
        effort += 0.5f * unit->curHp;
        unit->Die(UnitDeathReason::CrushedByBarricade);
        // Stops when its strength is used up. With a durability of 300, units of 400 and 300
        // health cost 200 and 150, so a third unit is spared and the barricade breaks.
        if (effort >= levelDurable) break;
    }
    if (isTooLarge) return Die(UnitDeathReason::Damage);
    if (effort > 0.0f) BeAttack(effort + 0.1f, UnitDeathReason::Damage);
}

void Trap_Barricade::Recycle() {
    // A barricade taken away in the middle of a rebuild has not reached EndRevive, so the effect
    // is given back here too.
    if (rebuildEffect) rebuildEffect->Recycle();
    Trap::Recycle();
}

// ---- Being hit

void Trap_Barricade::BeAttack(float damageValue, UnitDeathReason reason, IHittable* source,
                              const TrapEntityIDAndAttackTime*, bool, float) {
    // Guards this path only: a direct call of Die, as from Crush, breaks even an invincible
    // barricade.
    if (invincible || IsDie()) return;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_BROKEN, RealPosition());
    // A blow equal to what is left already breaks it: at 50, a blow of 50 destroys it and one of
    // 49 leaves 1. The return comes before OnBeAttack, so the final blow is not reported there.
    if (curDurable <= damageValue) return Die(reason);
    curDurable -= damageValue;
    OnBeAttack(damageValue, source);
    skeletonAnimation->Flash();
    DrawHpBar();
    SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::woodsmash);
}

void Trap_Barricade::DrawHpBar() {
    hpBar->Show();
    hpBar->SetProgress(curDurable / levelDurable);
    ShowDamage();
}

void Trap_Barricade::ShowDamage() {
    // The rounded percentage picks the look: 121 of 200 is 60.5, which rounds to the even 60 and
    // shows "60", while 61 still shows "100".
    const int percent = RoundHalfEven(100.0f * curDurable / levelDurable);
    const std::string_view look = percent <= 20 ? "20" : percent <= 60 ? "60" : "100";
    // A look that is already playing is left alone, so that repeated hits do not restart it.
    if (!skeletonAnimation->IsPlaying(look)) skeletonAnimation->Play(look);
}

void Trap_Barricade::Die(UnitDeathReason) {
    // Without this, a second call during a rebuild would explode again and start the rebuild over.
    if (isReviveing) return;
    // Must come before Explode. IsDie then already holds, so another barricade that explodes in
    // answer passes over this one and the two cannot set each other off without end.
    curDurable = 0.0f;
    if (GetTier(2, 2)) Explode();
    EffectManager::Instance().PlayEffect(EffectDefine::EF_BUILD, RealPosition());
    if (GetTier(4, 2)) {
        BeginRevive();
    } else if (tileBase) {
        MapController::Instance().OnTarpDestroy(tileBase, *this);
    }
}

void Trap_Barricade::Explode() {
    SoundManager::Instance().PlaySound(RealPosition(), SoundDefine::explosion);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_EXPLODE, RealPosition());
    // Covers three by three tiles around it. The blow uses levelDurable, because curDurable is
    // already zero here.
    HitUnitWithRectangle<IHittable>(RealPosition(), OneTile * 3.0f, ActorDefine::ALL_HITTABLE_LAYER,
                                    [this](IHittable& target) {
                                        if (&target != this && !target.IsDie())
                                            Strike(target, levelDurable, AttackType::Explode, -1);
                                    });
}

// ---- Each frame

void Trap_Barricade::OnFrame() {
    const GameManager& game = GameManager::Instance();
    if (isWaitBuild && game.GameState() == GameStateStruct::Gaming) LimitWorth();
    // The exchange clears the flag, so the achievement is reported once and not on each frame
    // after the end.
    if (game.GameState() == GameStateStruct::Over && std::exchange(bounsTierTillEnd, false))
        AchievementSystem::AccomplishAchievemnt(EarnedToTheEndAchievement);
    // Leaving here means that a barricade under rebuild earns no blood stones and does not mend.
    if (isReviveing) return Revive();
    if (!game.GameRunning() || game.gameTime - selfFlagTime < 1.0f) return;
    // Takes the present time instead of adding one second, so a late tick delays the next: after
    // one at 11.02, the next comes no sooner than 12.02.
    selfFlagTime = game.gameTime;
    if (goldBonus > 0) PayBloodStones(goldBonus, RealPosition());
    if (everySecondDurableBonus > 0.0f && curDurable < levelDurable) Mend();
}

void Trap_Barricade::Mend() {
    // With a full durability of 400 and a share of 0.02, it regains 8 each second and stops at
    // 400.
    curDurable = std::min(curDurable + levelDurable * everySecondDurableBonus, levelDurable);
    DrawHpBar();
}

// ---- Standing up again

/// Begins to build it up again. Until it stands, the way is free.
void Trap_Barricade::BeginRevive() {
    // The flag keeps IsDie true while Revive fills curDurable again, so the half-built barricade
    // cannot be attacked.
    isReviveing = true;
    reviveProgess = 0.0f;
    m_collider->SetEnabled(false);
    tileBase->field->SetBarricade(*tileBase, false);
    hpBar->Hide();
    rebuildEffect =
        EffectManager::Instance().GetAndPlayEffect(EffectDefine::EF_REBUILD, RealPosition(), false);
}

void Trap_Barricade::Revive() {
    if (reviveProgess < reviveTime) {
        reviveProgess += GameManager::Instance().DeltaTime();
        // Durability grows with the time: 2 of 8 seconds give a quarter. The last step may
        // overshoot, hence the limit of 1.
        curDurable = std::min(reviveProgess / reviveTime, 1.0f) * levelDurable;
        DrawHpBar();
    } else if (Physics::OverlapBox(RealPosition(), OneTile, 0.0f, ActorDefine::ENEMY_LAYER).empty()) {
        EndRevive();
    }
}

void Trap_Barricade::EndRevive() {
    isReviveing = false;
    m_collider->SetEnabled(true);
    tileBase->field->SetBarricade(*tileBase, true);
    if (rebuildEffect) rebuildEffect->Recycle();
    rebuildEffect = nullptr;
}

// ---- Traits

void Trap_Barricade::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 2):
            AddDurable(row.param1);
            break;
        case Trait(1, 2):
        case Trait(2, 1):
            // Once set, the flag survives a second trait that is learned after the battle has
            // begun.
            bounsTierTillEnd |= GameManager::Instance().GameState() == GameStateStruct::Waiting;
            // Blood stones of both traits add up, whereas allureValue takes that of the latest
            // one.
            goldBonus += row.goldBonus;
            isUnitATKTarget = true;
            allureValue = Truncate(row.param2);
            break;
        case Trait(3, 1):
            everySecondDurableBonus += row.param1;
            break;
        case Trait(4, 1):
            AddDurable(row.param1);
            CarryAnotherTrap();
            break;
        case Trait(4, 2):
            reviveTime = row.param1;
            break;
    }
    curDurable = levelDurable;  // whole again
    hpBar->SetProgress(1.0f);
    ShowDamage();
}

void Trap_Barricade::AddDurable(float share) {
    durableBonus += share;
    // Shares add up and apply to durable, not to the raised value: two of 0.5 turn 200 into 400,
    // not 450. The gain is also added to what is left, so 120 of 200 becomes 220 of 300.
    const float before = std::exchange(levelDurable, durable * (1.0f + durableBonus));
    curDurable += levelDurable - before;
}

// Moves itself out of the tile's InstalledTrap, which leaves that place free for another trap,
// while the tile still knows the barricade.
void Trap_Barricade::CarryAnotherTrap() {
    tileBase->InstalledTrap = nullptr;
    tileBase->TrapInstallableBarricade = this;
    HideRectangle();
}
