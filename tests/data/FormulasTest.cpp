#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/DataManager.h"
#include "engine/time/FrameTime.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestPlayer.h"

namespace {

struct TestUnit final : DamageTarget {
    UnitDefence defence;
    bool isDead = false;
    int eagleEyes = 0;

    TestUnit() { defence.unitType = UnitType::Knight; }
    UnitDefence* FindDefence() override { return &defence; }
    bool IsDie() const override { return isDead; }
    void ShowEagleEye() override { ++eagleEyes; }

    float Hit(int source, AttackType type = AttackType::Physic) {
        return CalcUtility::GetDamage(*this, 100.0f, type, source);
    }
};

struct TestWall final : DamageTarget {
    bool IsDie() const override { return false; }
};

void Pass(double seconds) {
    Time().now += seconds;
}

}  // namespace

TEST(Damage, GrowsWithSourcesThatTakeTurns) {
    const TestPlayer player;
    TestUnit unit;
    EXPECT_FLOAT_EQ(unit.Hit(1), 100.0f);
    EXPECT_NEAR(unit.Hit(2), 120.0f * (1.0f - 0.007f), 0.01f);
    EXPECT_NEAR(unit.Hit(3), 140.0f * (1.0f - 0.014f), 0.01f);
    EXPECT_NEAR(unit.Hit(0), 140.0f * (1.0f - 0.021f), 0.01f) << "nobody counts";
    Pass(2.1);
    unit.defence.Update(2.1f);
    EXPECT_FLOAT_EQ(unit.Hit(4), 100.0f) << "a pause ends the combo and the hardening";
}

TEST(Damage, HardensAUnitUnderSteadyFire) {
    const TestPlayer player;
    TestUnit unit;
    for (int hit = 0; hit < 93; ++hit)
        unit.Hit(1);
    EXPECT_FLOAT_EQ(unit.defence.damageResistanceMultiplier, 0.65f);
    EXPECT_FLOAT_EQ(unit.Hit(1), 35.0f);
    unit.defence.campType = CampType::Player;
    EXPECT_FLOAT_EQ(unit.Hit(2), 100.0f) << "friends neither harden nor suffer combos";
}

TEST(Damage, KnowsResistancesWeakSpotsAndWalls) {
    const TestPlayer player;
    TestUnit unit;
    unit.defence.resistance[static_cast<std::size_t>(AttackType::Magic)] = 0.25f;
    EXPECT_FLOAT_EQ(unit.Hit(1, AttackType::Magic), 75.0f);

    RoleAbility::values.m_HunterEagleEyeAbility = 1.0f;
    unit.defence.damageResistanceMultiplier = 0.0f;
    EXPECT_FLOAT_EQ(unit.Hit(1), 150.0f);
    EXPECT_EQ(unit.eagleEyes, 1);
    unit.isDead = true;
    unit.Hit(1);
    EXPECT_EQ(unit.eagleEyes, 1);
    TestWall wall;
    EXPECT_FLOAT_EQ(CalcUtility::GetDamage(wall, 100.0f, AttackType::Explode, 1), 100.0f);
}

TEST(Difficulty, MakesUnitsStronger) {
    const TestPlayer player;
    for (const auto& [difficulty, growth] :
         {std::pair{1.0f, 0.0f}, {2.0f, 0.8738f}, {5.0f, 6.815f}, {10.0f, 37.485f}}) {
        EXPECT_NEAR(CalcUtility::GetDynamicValue(difficulty), growth, 0.0005f * (growth + 0.1f))
            << difficulty;
    }
    EXPECT_FLOAT_EQ(CalcUtility::CalculateUnitHp(50.0f, 1.0f, 1.0f), 50.0f);
    EXPECT_FLOAT_EQ(CalcUtility::CalculateUnitMass(3.0f, 1.0f, 1.0f), 3.0f);
    EXPECT_EQ(CalcUtility::CalculateUnitDropEXP(10, 1.0f, 1.0f), 10);
    EXPECT_EQ(CalcUtility::CalculateUnitDropEXP(11, 1.0f, 1.0f), 12);
    EXPECT_NEAR(CalcUtility::CalculateMineCartDamage(100.0f, 2.0f), 152.4f, 0.1f);
}

TEST(Prices, RiseWithACrowdAndFallWithASale) {
    const TestPlayer player;
    GameManager& game = GameManager::Instance();
    const int alone = CalcUtility::CalculateTrapCost(TrapType::Push, 1);
    ASSERT_GT(alone, 0);
    game.TrapBuildCountRise(TrapType::Push);
    for (const auto& [standing, share] : {std::pair{3, 1.0f}, {4, 1.1f}, {5, 1.2f}}) {
        game.SetTrapCount(TrapType::Push, standing);
        EXPECT_EQ(CalcUtility::CalculateTrapCost(TrapType::Push, 1),
                  std::lround(static_cast<float>(alone) * share))
            << standing;
    }
    AllAbility::BarricadeFreeSurplusCount = 1;
    EXPECT_EQ(CalcUtility::CalculateTrapCost(TrapType::Barricade, 1), 0);
    AllAbility::BarricadeFreeSurplusCount = 0;

    EXPECT_EQ(CalcUtility::CalculateSellTrapGold(13), 13) << "before the battle";
    game.SetGameState(GameStateStruct::Gaming);
    EXPECT_EQ(CalcUtility::CalculateSellTrapGold(25), 20);
    EXPECT_EQ(CalcUtility::CalculateSellTrapGold(13), 10);
}

TEST(Traps, ReloadFasterWithLessAndLessEffect) {
    const TestPlayer player;
    EXPECT_FLOAT_EQ(CalcUtility::CalculateTrapCD(2.0f, 1.0f), 1.0f);
    EXPECT_FLOAT_EQ(CalcUtility::CalculateTrapCD(2.0f, -0.5f), 3.0f);
    EXPECT_EQ(CalcUtility::GetStateWithId(7001), StateType::Burn);
    EXPECT_EQ(CalcUtility::GetStateWithId(7009), StateType::Poisoning);
}

TEST(Account, NeedsMoreExperienceForEachLevel) {
    int level = 0;
    for (const int needed : {2000, 2000, 7000, 12000, 24000, 36200}) {
        EXPECT_EQ(CalcUtility::GetLevelTotalExp(level), needed) << level;
        ++level;
    }
}

TEST(Week, BeginsOnMonday) {
    using namespace std::chrono;
    const local_days monday = local_days(2024y / May / 6);
    EXPECT_TRUE(CalcUtility::IsWeek(monday, monday + days(6)));
    EXPECT_FALSE(CalcUtility::IsWeek(monday + days(6), monday + days(7)));
}

TEST(BattleModifiers, AddUpAndDoNotStackWhenABattleIsRestarted) {
    TestPlayer player;
    player->data.talentStudy = {3};  // the talent for more attack
    player->data.roleDatas[RoleType::MenInBlack].skillLv[SkillType::FindSmallEnemy] = 2;
    player->data.curUsedRole = RoleType::MenInBlack;
    AllAbility::GenRamdomSmallUnit(std::vector{UnitType::Thief});
    AllAbility::Load();
    const float attack = AllAbility::TrapATKMultiplier();
    const float bonus = Globality::GetUnitTypeDamageMultiplier(UnitType::Thief);
    EXPECT_GT(attack, 0.0f);
    EXPECT_GT(bonus, 0.0f);
    AllAbility::Load();
    EXPECT_EQ(AllAbility::TrapATKMultiplier(), attack);
    EXPECT_EQ(Globality::GetUnitTypeDamageMultiplier(UnitType::Thief), bonus);

    AllAbility::GenRamdomSmallUnit(std::vector{UnitType::Yeti});
    EXPECT_EQ(Globality::GetUnitTypeDamageMultiplier(UnitType::Thief), 0.0f);
    EXPECT_EQ(Globality::GetUnitTypeDamageMultiplier(UnitType::Yeti), bonus);
    AllAbility::Reset();
    EXPECT_EQ(AllAbility::TrapATKMultiplier(), 0.0f);
    EXPECT_EQ(AllAbility::MaxCountUltimateCC(), 1);
    EXPECT_EQ(AllAbility::SmallUnit, UnitType::Count);
}

TEST(BattleModifiers, HeartsRoundToTheEvenNumberUnlessABuffSetsThem) {
    const TestPlayer player;
    RoleAbility::values.m_RoleHpAbility = 5;
    for (const auto& [blessing, hearts] : {std::pair{0.5f, 6}, {1.5f, 6}, {0.0f, 5}}) {
        VideoBuff::_videoBuff_InitalRoleHpAdd = blessing;
        EXPECT_EQ(AllAbility::Heart(), hearts) << blessing;
    }
    EXPECT_TRUE(ModeBuff::Add("_goldMode_InitalRoleHpChange", 1.0f));
    EXPECT_EQ(AllAbility::Heart(), 1);
    EXPECT_FALSE(ModeBuff::Add("_goldMode_Unknown", 1.0f));
}

TEST(WeightedDraw, FollowsTheWeights) {
    GameRandom().Seed(3);
    std::array<int, 4> drawn = {};
    for (int i = 0; i < 4000; ++i)
        ++drawn[static_cast<std::size_t>(RandomUtility::CalculateWeight({0, 3, 0, 1}))];
    EXPECT_EQ(drawn[0] + drawn[2], 0);
    EXPECT_NEAR(drawn[1], 3000, 150);
    ExpectedErrors::Expect("计算权重出错");
    EXPECT_EQ(RandomUtility::CalculateWeight({0, 0}), 0);

    EXPECT_EQ(RandomUtility::CalcWeightNew(4, {0, 1}), 1);
    EXPECT_EQ(RandomUtility::CalcWeightNew(4, {1, 0}), 1) << "the weights that came first are kept";
    RandomUtility::RemoveCache(4);
    EXPECT_THROW(RandomUtility::CalculateWeight(4), std::out_of_range);
}
