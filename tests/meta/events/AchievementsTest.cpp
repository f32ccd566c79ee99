#include <gtest/gtest.h>

#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "meta/events/achievements/AchievementBook.h"
#include "tests/TestGame.h"
#include "tests/battle/traps/TraitTable.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

class Achievements : public testing::Test {
protected:
    Achievements() {
        game.BeginPlaying();
        AchievementSystem::isUnlock = true;
        AchievementSystem::Init();
    }
    ~Achievements() override { AchievementSystem::isUnlock = false; }

    static const Achievement& Row(int id) { return *DataManager::Instance().GetData<Achievement>(id); }
    bool IsClaimable(int id) {
        game.RunFrames(2);
        return AchievementBook::IsClaimable(Row(id));
    }

    TestGame game;
};

}  // namespace

TEST_F(Achievements, LayersCompleteOneAFrameAndPayOnce) {
    Achievement row = Row(4212);
    row.completeJudgmentValue = 10;
    row.equalDifference = 5;
    row.LoopCount = 2;
    AchievementBook& book = AchievementBook::Instance();
    PlayerData::Instance().data.achievementData.talentLearnCount = 100;
    for (const float target : {10.0f, 15.0f, 20.0f}) {
        EXPECT_EQ(book.GetNowCompleteJudgmentValue(row), target);
        book.Check(row);
        book.Check(row);
        game.RunFrames(2);
    }
    for (const float target : {10.0f, 15.0f, 20.0f}) {
        EXPECT_EQ(book.GetProgress(row).maxProgress, target);
        EXPECT_TRUE(book.ClaimLayer(row));
    }
    EXPECT_FALSE(book.ClaimLayer(row));
}

TEST_F(Achievements, ARewardSentAloneIsShownAMomentLaterAndHasNoChest) {
    GUIManager::Instance().Init();
    Achievement row = Row(4212);
    row.rdTypeList = {static_cast<int>(ShowRewardType::Chest), static_cast<int>(ShowRewardType::Gem)};
    row.rdValueKey = {11601, 0};
    row.rdValueList = {1, 7};
    const auto gems = PlayerData::Instance().data.gem;
    (void)AchievementBook::SendReward(row);
    EXPECT_EQ(PlayerData::Instance().data.gem, gems + 7);
    EXPECT_FALSE(UIManager::Instance().IsOpen(UIName::PurchaseResultPopup));
    game.RunFrames(15);
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::PurchaseResultPopup));
}

TEST_F(Achievements, EachLevelOfAnItemCountsOnceHoweverItWasBought) {
    PlayerData& player = PlayerData::Instance();
    player.SetEquip(17001, QualityState::Gray, DTLogEvent::common_source::none);
    BaseEquipItem& item = *player.data.equipAll.back();
    player.data.gold = 100'000'000;
    player.data.blueprint[1] = 100'000;
    player.Upgrade(item);
    EXPECT_EQ(player.data.achievementData.equipmentUpgradeCount, 1);
    player.UpgradeAll(item);
    EXPECT_EQ(item.Level, 10);
    EXPECT_EQ(player.data.achievementData.equipmentUpgradeCount, 9);
}

TEST_F(Achievements, StunsCountForEachAttackAlone) {
    const auto stun = [](int attack) {
        AchievementSystem::CheckAchievements(
            LogicType::innerTrapEffect,
            AchievementSystem::InnerTrapEffectStruct{TrapLogicEffect::lightStunning, 7, attack});
    };
    for (const int attack : {0, 1, 2, 2})
        stun(attack);
    EXPECT_FALSE(IsClaimable(3504));
    stun(2);
    EXPECT_TRUE(IsClaimable(3504));
}

TEST(AchievementsInBattle, OneLightningOnThreeCountsThreeAndAFallIsItsPushersKill) {
    TrapBattle battle;
    AchievementSystem::isUnlock = true;
    const BattleTallies& tallies = AchievementBook::Instance().battle;
    const Trap& coil = *battle.Build<Trap>(TrapType::Lightning, 0, 4);
    for (const auto& [x, health] : {std::pair{0.0f, 10000.0f}, {0.5f, 10000.0f}, {1.1f, 1.0f}})
        battle.Stand(UnitType::Peasant, coil.AttackOrigin() + Vec2{x, -0.1f}, health);
    battle.Run(1.5f);
    EXPECT_EQ(tallies.mostStunned, 3) << "the one that it kills counts too";

    Unit& pushed = battle.Stand(UnitType::Peasant, coil.AttackOrigin(), 10000.0f);
    pushed.Knock({1.0f, 0.0f}, PushSource::Trap_Push, TrapPushData{5002, 1, 0}, false, PushMode::Impulse);
    pushed.Die(UnitDeathReason::Fall);
    EXPECT_TRUE(tallies.mostPushKills.Has(5002));
    AchievementSystem::isUnlock = false;
}

TEST(AchievementsInBattle, TrapsEarnTheirOwnOnlyWhenTheFeatIsDone) {
    struct Feat {
        int id;
        TrapType trap;
        std::string_view traits;
        void (*play)(TraitScene&, bool isDone);
    };
    const auto blast = [](TraitScene& scene, bool isDone) {
        scene.trap->trapData.ATK = 1100.0f;
        scene.Enemy(3.0f);
        if (isDone) scene.Enemy(3.0f, 0.3f);
    };
    const auto grind = [](TraitScene& scene, bool isDone) {
        scene.trap->tally = isDone ? 49.0f : 0.0f;
        scene.Enemy(0.1f, 0.0f, 1.0f);
    };
    const auto miss = [](TraitScene& scene, bool isDone) {
        if (!isDone) scene.Enemy();
        scene.trap->trapData.coolDown = 100.0f;
        scene.trap->ChangeState(TrapState::Attack);
    };
    for (const Feat& feat :
         {Feat{4203, TrapType::Rocket, "", blast}, Feat{4207, TrapType::Grind, "2-1", grind},
          Feat{4208, TrapType::Chakram, "", miss}}) {
        for (const bool isDone : {false, true}) {
            TraitScene scene(feat.trap, feat.traits);
            AchievementSystem::isUnlock = true;
            AchievementSystem::Init();
            feat.play(scene, isDone);
            scene.Run(8.0f);
            EXPECT_EQ(AchievementBook::IsClaimable(*DataManager::Instance().GetData<Achievement>(feat.id)),
                      isDone)
                << feat.id;
            AchievementSystem::isUnlock = false;
        }
    }
}

TEST_F(Achievements, OnlyTheLastBattlesMakeARunWithoutLoss) {
    for (const int hearts : {5, 5, 4, 5, 5})
        AchievementSystem::UpdateInnerFightEndStruct(11001, 1, 5, hearts, 3, true);
    EXPECT_FALSE(IsClaimable(4101));
    AchievementSystem::UpdateInnerFightEndStruct(11001, 1, 5, 5, 3, true);
    EXPECT_TRUE(IsClaimable(4101));
    EXPECT_FALSE(IsClaimable(4102));
}

TEST_F(Achievements, AGroupsChestOpensOnceWhenAllIsComplete) {
    EXPECT_FALSE(AchievementBook::OpenChest(achievementType::Trial));
    for (int layer = 0; layer < 5; ++layer) {
        for (const Achievement* row : AchievementBook::GetGroup(achievementType::Trial).rows)
            AchievementSystem::AccomplishAchievemnt(row->id);
        game.RunFrames(2);
    }
    EXPECT_TRUE(AchievementBook::OpenChest(achievementType::Trial));
    EXPECT_FALSE(AchievementBook::OpenChest(achievementType::Trial));
}

TEST_F(Achievements, ANewPlayerHasNoneAndGetsNoneWhileTheyAreOff) {
    for (const Achievement& row : DataManager::Instance().GetRowDataList<Achievement>())
        EXPECT_FALSE(IsClaimable(row.id)) << row.id;
    AchievementSystem::isUnlock = false;
    AchievementSystem::ReportReached(4228, 1000);
    EXPECT_FALSE(IsClaimable(4228));
}
