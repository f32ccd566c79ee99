#include <gtest/gtest.h>

#include <algorithm>
#include <tuple>
#include <utility>
#include <vector>

#include "battle/map/tiles/Tile.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/traps/types/barricade/Trap_Barricade.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/skills/BaseBomb.h"
#include "battle/units/skills/HamsterSkillAbility.h"
#include "battle/units/skills/lures/ChristmasExpress.h"
#include "core/sound/SoundContainer.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/GameTypes.h"
#include "data/SkillNames.h"
#include "data/save/PlayerData.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Ref.h"
#include "engine/physics/CircleCollider.h"
#include "engine/scene/Template.h"
#include "tests/battle/traps/TrapBattle.h"

namespace {

constexpr float Spread = 0.06f;  // damage varies a little from hit to hit

/// A battle in which skills are dropped on the tile in the middle. A test can change the skills' rows.
class SkillBattle : public TrapBattle {
public:
    SkillBattle() { SoundManager::Instance().Init(SoundContainer::Game()); }
    ~SkillBattle() {
        for (const auto& [row, before] : changed)
            *row = before;
    }
    static const GameRoleSkills& RowOf(SkillType skill) {
        return NeededRow<GameRoleSkills>(static_cast<int>(skill));
    }
    GameRoleSkills& Change(SkillType skill) {
        auto& row = const_cast<GameRoleSkills&>(RowOf(skill));
        changed.emplace_back(&row, row);
        return row;
    }
    TileBase& Middle() { return *controller.field->GetTile(2, 4); }
    Ref<BaseBomb> Cast(SkillType skill, int charges = 0) {
        return &BaseBomb::Cast(skill, Middle(), {1.0f, 0.0f}, charges);
    }
    /// Gives the player the skill and its hero, as at the start of a battle.
    void Learn(SkillType passive, int level = 1) {
        auto& save = PlayerData::Instance().data;
        save.curUsedRole = static_cast<RoleType>((static_cast<int>(passive) - 1101) / 20);
        save.roleDatas[save.curUsedRole].id = save.curUsedRole;
        save.roleDatas[save.curUsedRole].skillLv[passive] = level;
        AllAbility::Load();
    }
    int SoundsIn(float seconds) {
        const int before = SoundManager::Instance().PlaySound(SoundDefine::ui_click);
        Run(seconds);
        return SoundManager::Instance().PlaySound(SoundDefine::ui_click) - before - 1;
    }

private:
    std::vector<std::pair<GameRoleSkills*, GameRoleSkills>> changed;
};

}  // namespace

TEST(Skills, EachEndsFreesItsTileAndHurtsAsItSays) {
    using enum SkillType;
    const std::vector<SkillType> hurting{DelayedBomb,    DecoyBomb,       BeastTrap,           ArrowBomb,
                                         ArrowRain,      CircleLightning, CurseBaby,           DeadlySickle,
                                         AutoFort,       Abduct,          IntelligenceHamster, BleedWheel,
                                         HamsterBombard, ChristmasSong,   ChristmasSleigh,     Creator};
    for (int place = 0; place < 32; ++place) {
        if (place % 4 == 2) continue;  // skips passive skills
        const auto skill = static_cast<SkillType>(1101 + place / 4 * 20 + place % 4);
        SCOPED_TRACE(SkillNameOf(skill));
        TrapBattle battle;
        const Ref<Unit> unit = &battle.Stand(2, 4, 100000.0f);
        TileBase& tile = *battle.controller.field->GetTile(2, 4);
        const Ref<BaseBomb> cast = &BaseBomb::Cast(skill, tile, {1.0f, 0.0f}, 3);
        battle.Run(14.0f);
        EXPECT_FALSE(cast);
        EXPECT_FALSE(tile.IsLoadRoleSkill);
        EXPECT_EQ(HamsterSkillAbility::s_BonusCount, 0);
        if (std::ranges::count(hurting, skill) > 0) {
            EXPECT_TRUE(!unit || LostBy(*unit) > 0.0f);
        }
    }
}

TEST(Skills, StrikeAsOftenAsTheySay) {
    using enum SkillType;
    for (const auto& [skill, blows] : {std::pair{DelayedBomb, 1},
                                       {DecoyBomb, 1},
                                       {BeastTrap, 1},
                                       {ArrowBomb, 1},
                                       {ArrowRain, 3},
                                       {DeadlySickle, 1},
                                       {AutoFort, 1},
                                       {IntelligenceHamster, 3},
                                       {HamsterBombard, 16},
                                       {ChristmasSong, 1}}) {
        SkillBattle battle;
        battle.Change(skill).force = 0;
        const Unit& unit = battle.Stand(2, 4, 100000.0f);
        battle.Cast(skill, 3);
        battle.Run(8.0f);
        EXPECT_NEAR(LostBy(unit) / static_cast<float>(blows * SkillBattle::RowOf(skill).damage), 1.0f, Spread)
            << SkillNameOf(skill);
    }
}

TEST(Skills, LeaveTheirTroubleOnThoseInReachForAWhile) {
    using enum SkillType;
    for (const auto& [skill, state] :
         {std::pair{FrozenBomb, StateType::Freeze},
          {Compound, StateType::ArmorPenetration},
          {ArrowBomb, StateType::Dizziness},
          {MagicMedicine, StateType::BeBewitched},
          {Chaos, StateType::Chaos},
          {ChristmasSong, StateType::Dizziness},
          {IceFog, StateType::Freeze | StateType::Dizziness | StateType::Chaos}}) {
        SCOPED_TRACE(SkillNameOf(skill));
        SkillBattle battle;
        const UnitStateSystem& near = *battle.Stand(3, 5, 100000.0f).stateSystem;
        const UnitStateSystem& far = *battle.Stand(2, 7, 100000.0f).stateSystem;
        battle.Cast(skill);
        EXPECT_TRUE(battle.RunUntil(2.0f, [&, trouble = state] { return near.IsBringState(trouble); }));
        EXPECT_FALSE(far.IsBringState(state));
        battle.Run(SkillBattle::RowOf(skill).param1 - 0.1f);
        EXPECT_TRUE(near.IsBringState(state));
        battle.Run(0.2f);
        EXPECT_FALSE(near.IsBringState(state));
    }
}

TEST(Skills, TheCurseTakesAShareAndTheSickleCutsTheWoundedDeeper) {
    SkillBattle battle;
    Unit& half = battle.Stand(2, 3, 10000.0f);
    Unit& more = battle.Stand(2, 5, 10000.0f);
    half.curHp = 5000.0f;
    more.curHp = 5100.0f;
    battle.Change(SkillType::DeadlySickle).damage = 100;
    battle.Change(SkillType::CurseBaby).param1 = 0.5f;
    battle.Cast(SkillType::DeadlySickle);
    battle.Run(0.1f);
    battle.Cast(SkillType::CurseBaby);
    battle.Run(0.1f);
    EXPECT_FLOAT_EQ(half.curHp, 2400.0f);
    EXPECT_FLOAT_EQ(more.curHp, 2500.0f);
}

TEST(Skills, AFuseBeepsEverFaster) {
    SkillBattle battle;
    battle.Change(SkillType::DelayedBomb).EffectiveDelay = 6;
    const Ref<BaseBomb> bomb = battle.Cast(SkillType::DelayedBomb);
    for (const int beeps : {5, 10, 20})
        EXPECT_NEAR(battle.SoundsIn(1.98f), beeps, beeps / 8 + 1);  // each beep waits for the next frame
    EXPECT_TRUE(bomb);
    battle.Run(0.2f);
    EXPECT_FALSE(bomb);
}

TEST(Skills, ACrossHitsItsCentreOnceAndNoCorner) {
    SkillBattle battle;
    battle.Change(SkillType::ArrowBomb).skillRangeType = static_cast<int>(Field::GetRangeTileType::Cross);
    const Unit &centre = battle.Stand(2, 4), &arm = battle.Stand(2, 5), &corner = battle.Stand(3, 3);
    battle.Cast(SkillType::ArrowBomb);
    battle.Run(1.0f);
    EXPECT_GT(LostBy(arm), 0.0f);
    EXPECT_EQ(LostBy(centre), LostBy(arm));
    EXPECT_EQ(LostBy(corner), 0.0f);
}

TEST(Skills, APortalOfThreeThrowsBackThree) {
    SkillBattle battle;
    const Ref<BaseBomb> portal = battle.Cast(SkillType::Portal);
    for (int visitor = 1; visitor <= 4; ++visitor) {
        const Unit& unit = battle.Stand(2, 4);
        battle.Run(1.0f);
        EXPECT_EQ(unit.RootPosition().x < Field::GetTilePosition(2, 3).x, visitor <= 3) << visitor;
        EXPECT_EQ(static_cast<bool>(portal), visitor < 3) << visitor;
    }
}

TEST(Skills, AnOverloadIsTakenBackAndARepairWearsOffEvenWhenItEndsEarly) {
    SkillBattle battle;
    auto& barricade = *battle.Build<Trap_Barricade>(TrapType::Barricade, 2, 4);
    barricade.curDurable = 1.0f;
    battle.Change(SkillType::Repair).skillDuration = 0.5f;
    battle.Cast(SkillType::Repair);
    battle.Run(1.0f);
    EXPECT_NEAR(barricade.curDurable / barricade.levelDurable, 0.25f, 0.03f);
    EXPECT_TRUE(barricade.invincible);
    battle.Run(SkillBattle::RowOf(SkillType::Repair).param1);
    EXPECT_FALSE(barricade.invincible);

    battle.Sell(barricade);
    const Trap& spike = *battle.Build<Trap>(TrapType::Spike, 2, 4);
    const float usual = spike.trapData.coolDown;
    const Ref<BaseBomb> overload = battle.Cast(SkillType::OverLoad);
    EXPECT_NEAR(spike.trapData.coolDown, usual / 2.0f, 0.01f);
    EXPECT_TRUE(battle.RunUntil(10.0f, [&] { return !overload; }));
    EXPECT_FLOAT_EQ(spike.trapData.coolDown, usual);
}

TEST(Skills, WhoeverIsNotCarriedOffWalksOnUnlessHeIsStunned) {
    constexpr float Short = 0.1f, Long = 20.0f;
    for (const SkillType skill : {SkillType::Abduct, SkillType::BleedWheel}) {
        for (const float stunSeconds : {Short, Long}) {
            SCOPED_TRACE(std::string(SkillNameOf(skill)) + ", stunned for " + std::to_string(stunSeconds));
            SkillBattle battle;
            battle.Change(SkillType::Abduct).param2 = 20.0f;
            battle.Change(SkillType::BleedWheel).skillDuration = 0.3f;
            Unit& unit = battle.Send(UnitType::Peasant, 2, 4);
            unit.AddFixedState(StateType::Dizziness, 0.0f, stunSeconds, "AUTO");
            const Ref<BaseBomb> cast = battle.Cast(skill);
            battle.Run(0.2f);
            EXPECT_EQ(unit.CurState(), UnitState::BeControll);
            EXPECT_TRUE(battle.RunUntil(6.0f, [&] { return !cast; }));
            const float x = unit.RootPosition().x;
            battle.Run(2.0f);
            EXPECT_EQ(unit.CurState(), stunSeconds == Short ? UnitState::Move : UnitState::Dizziness);
            EXPECT_EQ(unit.RootPosition().x > x + 0.5f, stunSeconds == Short);
        }
    }
}

TEST(Skills, APuppetIsHeldLikeAnybodyElse) {
    for (const SkillType skill : {SkillType::Abduct, SkillType::BleedWheel}) {
        SkillBattle battle;
        battle.Change(SkillType::Abduct).param2 = 20.0f;
        Unit& unit = battle.Send(UnitType::Puppet, 2, 4);
        ASSERT_TRUE(battle.RunUntil(4.0f, [&] { return unit.CurState() == UnitState::Move; }));
        battle.Cast(skill);
        EXPECT_TRUE(battle.RunUntil(1.0f, [&] { return unit.CurState() == UnitState::BeControll; }))
            << SkillNameOf(skill);
        battle.Run(0.3f);
        EXPECT_FALSE(unit.m_Collider->IsEnabled()) << SkillNameOf(skill);
    }
}

TEST(Skills, ADecoyIsAttackedByWhoeverComesByUnlured) {
    SkillBattle battle;
    Unit& unit = battle.Send(UnitType::Knight, 2, 3);
    unit.resistanceAllure = 1000;
    const Ref<BaseBomb> cast = battle.Cast(SkillType::DecoyBomb);
    const auto& decoy = dynamic_cast<IHittable&>(*cast);
    EXPECT_TRUE(battle.RunUntil(4.0f, [&] { return cast && decoy.CurrentHp() < decoy.MaxHp(); }));
}

TEST(Skills, TheParcelBlowsUpWhenItIsBrokenAndLeavesATrouble) {
    SkillBattle battle;
    const Unit& unit = battle.Stand(2, 5);
    auto& parcel = Instantiate("ChristmasExpress").Get<ChristmasExpress>();
    battle.Change(SkillType::DecoyBomb).param3 = 10.0f;
    parcel.Drop(SkillType::DecoyBomb, battle.Middle());
    battle.Run(0.1f);
    for (int blow = 0; blow < 2; ++blow)
        static_cast<IHittable&>(parcel).BeAttack(10.0f, UnitDeathReason::Damage);
    EXPECT_FLOAT_EQ(LostBy(unit), static_cast<float>(SkillBattle::RowOf(SkillType::DecoyBomb).damage));
    EXPECT_TRUE(unit.stateSystem->IsBringState(StateType::Burn | StateType::Frozen | StateType::Bleed |
                                               StateType::Freeze));
}

TEST(Skills, TheBeamOfTheFortEndsAtABarricade) {
    SkillBattle battle;
    battle.Build<Trap>(TrapType::Barricade, 2, 6);
    const Unit& before = battle.Stand(2, 5);
    const Unit& behind = battle.Stand(2, 7);
    battle.Cast(SkillType::AutoFort);
    battle.Run(4.0f);
    EXPECT_GT(LostBy(before), 0.0f);
    EXPECT_EQ(LostBy(behind), 0.0f);
}

TEST(Passives, EachShowsInItsNumberWhileItsHeroFights) {
    using enum SkillType;
    using Number = float (*)();
    const std::tuple<SkillType, Number, float> passives[] = {
        {Plunder, [] { return static_cast<float>(AllAbility::KillUnitExtraBonus()); }, 1.0f},
        {Shield, [] { return static_cast<float>(AllAbility::RoleShield()); }, 1.0f},
        {EagleEye, [] { return AllAbility::EagleEyeProb(); }, 0.05f},
        {StandardProcess, [] { return AllAbility::TrapUpgradeCCEconomizeMultiplier(); }, 0.05f},
        {HarvestOfSoul, [] { return static_cast<float>(AllAbility::HaverstOfSoulLaunchValue()); }, 60.0f},
        {FindSmallEnemy, [] { return Globality::GetUnitTypeDamageMultiplier(UnitType::Thief); }, 0.2f},
        {ChristmasGift, [] { return static_cast<float>(AllAbility::BarricadeFreeSurplusCount); }, 1.0f}};
    for (const auto& [skill, number, gain] : passives) {
        SkillBattle battle;
        const float without = number();
        AllAbility::GenRamdomSmallUnit(std::vector{UnitType::Thief});
        battle.Learn(skill);
        EXPECT_NEAR(number() - without, gain, 1e-5f) << SkillNameOf(skill);
    }
}

TEST(Passives, HamstersAtWorkAndBleedingEnemiesStrengthenAllHamsters) {
    SkillBattle battle;
    battle.Learn(SkillType::HamsterMultiThreading);
    battle.Cast(SkillType::IntelligenceHamster, 3);
    Unit& unit = battle.Stand(2, 8);
    battle.controller.units.push_back(&unit);
    unit.AddFixedState(StateType::Bleed, 1.0f, 1.0f, "AUTO");
    EXPECT_FLOAT_EQ(HamsterSkillAbility::GetTotalMultiplier(), 1.2f);
    battle.Run(4.0f);
    EXPECT_FLOAT_EQ(HamsterSkillAbility::GetTotalMultiplier(), 1.0f);
}
