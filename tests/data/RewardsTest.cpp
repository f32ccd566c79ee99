#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/formulas/CalcUtility.h"
#include "data/rewards/RewardDraws.h"
#include "data/tables/RewardSheets.h"
#include "services/facade/SocialManager.h"
#include "tests/TestPlayer.h"
#include "ui/pages/GUIManager.h"

using enum ShowRewardType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAre;

constexpr auto Nowhere = DTLogEvent::common_source::none;

TEST(Rewards, MergeByTypeAndKey) {
    const TestPlayer player;
    EXPECT_THAT(Tools::FormatRewards({{Gold, 0, 50}, {Card, 5001, 2}, {Gold, -1, 30}, {Card, 5001, 1}}),
                ElementsAre(ShowRewardData{Gold, 0, 50}, ShowRewardData{Gold, -1, 30},
                            ShowRewardData{Card, 5001, 3}));
    EXPECT_THAT(Tools::FormatRewards({{Gem, 0, 5}, {Gem, 0, -5}}), IsEmpty());

    std::vector<ShowRewardData> random{{RandomEquipmentBluePrint, 0, 40}};
    const auto shown = Tools::FormatRewards(random);
    EXPECT_EQ(Tools::FormatRewards(random), shown) << "what has been shown stays";
    for (ShowRewardData& part : random)
        part.SendReward();
    for (const ShowRewardData& kind : shown) {
        EXPECT_EQ(player->GetBlueprint(kind.rdKey - 54), kind.rdValue) << kind.rdKey;
    }
}

TEST(Rewards, AddUpOnlyWhatCanBeCounted) {
    const TestPlayer player;
    const ShowRewardData ring{Equipment, 37003, 1}, bareRing{Equipment, 37003, 0}, hero{Role, 1003, 0};
    const auto together = Tools::FormatRewards({ring, hero, bareRing, hero});
    EXPECT_THAT(together, ElementsAre(ring, ring, ShowRewardData{Role, 1003, 1}))
        << "two rings are two, and a hero joins once";
    for (ShowRewardData reward : together)
        reward.SendReward();
    EXPECT_THAT(player->data.equipAll, SizeIs(2));
    EXPECT_TRUE(player->IsUnlockRole(RoleType::WildernessHunter));

    RewardMap gathered;
    gathered[static_cast<int>(Equipment)][ring.rdKey] = 2;
    EXPECT_THAT(Tools::ChangeToRewardDataList(gathered), SizeIs(2));
}

TEST(Rewards, ARandomCardIsTheSameCardEachTimeItIsGranted) {
    const TestPlayer player;
    ShowRewardData reward(RandomCard, 3, 2);
    reward.SendReward();
    const auto shown = Tools::FormatRewards({reward});
    ASSERT_THAT(shown, SizeIs(1));
    const auto trap = static_cast<TrapType>(shown.front().rdKey - 5001);
    EXPECT_EQ(player->GetCardCount(trap), 2);
    reward.SendReward();
    EXPECT_EQ(player->GetCardCount(trap), 4);
    EXPECT_EQ(reward.rdKey, 3);
}

TEST(Rewards, ReachThePlayer) {
    const TestPlayer player;
    player->MatchDayData();
    const PlayerDataStruct& data = player->data;
    const auto give = [](ShowRewardType type, int key, int value) {
        ShowRewardData(type, key, value).SendReward();
    };
    give(Gem, 0, 7);
    give(ChestKey, 52, 3);
    give(Equipment, 17003 + 2 * 10000, 1);
    give(ChallengeCoin, 0, 4);
    give(Role, 1003, 1);
    give(CardChip, 5002, 5);
    give(CardGear, 0, 6);
    EXPECT_EQ(data.gem, 7);
    EXPECT_EQ(player->GetChestKeyCount(ChestKeyType::key_2), 3);
    EXPECT_EQ(data.equipAll.front()->Quality, QualityState::Blue);
    EXPECT_EQ(data.challengeCoin, 4);
    EXPECT_TRUE(player->IsUnlockRole(RoleType::WildernessHunter));
    EXPECT_EQ(player->GetCardCount(TrapType::Push), 5);
    EXPECT_EQ(data.cardGear, 6);
}

TEST(Chests, DrawEachThingOnceOrAsOftenAsTheyLike) {
    const TestPlayer player;
    RewardSheet row;
    row.rdTypeList = {0, 1, 2, 2};
    row.rdValueKey = {0, 0, 5001, 5020};
    row.rdValueList = {10, 20, 1, 1};
    row.rdRate = {1.0f, 5.0f, 2.0f, 0.0f};
    const ShowRewardData gold{Gold, 0, 10}, gems{Gem, 0, 20}, ownedCard{CardChip, 5001, 1};
    EXPECT_THAT(Tools::GetChestReward(row), UnorderedElementsAre(gold, gems, ownedCard)) << "and ends there";
    EXPECT_THAT(Tools::GetChestReward(row, {.count = 1}), SizeIs(1));
    row.extractType = 1;
    EXPECT_THAT(Tools::GetChestReward(row), SizeIs(4));
    row.rdRate = {0.0f, 0.0f, 0.0f, 0.0f};
    EXPECT_THAT(Tools::GetChestReward(row), IsEmpty());
}

TEST(Chests, NeverBringLessBecauseTwoRandomCardsAreTheSame) {
    const TestPlayer player;
    RewardSheet row;
    row.rdTypeList = {8, 8, 20};
    row.rdValueKey = {3, 4, 0};  // new players have no card of these grades, so any card may come
    row.rdValueList = {1, 1, 5};
    row.rdRate = {1.0f, 1.0f, 1.0f};
    for (int chest = 0; chest < 300; ++chest)
        ASSERT_THAT(Tools::GetChestReward(row), SizeIs(3)) << "chest " << chest;
}

TEST(Amounts, StopAtTheirLimits) {
    TestPlayer player;
    PlayerDataStruct& data = player->data;
    data.gold = INT64_MAX - 1;
    player->AddGoldCount(5, Nowhere);
    EXPECT_EQ(data.gold, INT64_MAX);
    EXPECT_EQ(player->GetGoldCount(), INT32_MAX);
    player->AddGoldCount(-5, Nowhere);
    EXPECT_EQ(data.gold, INT64_MAX);

    data.blueprint[1] = 99'999'999;
    player->SetBlueprint(1, 5, Nowhere);
    EXPECT_EQ(player->GetBlueprint(1), 99'999'999);
    player->SetBlueprint(1, -9, Nowhere);
    EXPECT_EQ(player->GetBlueprint(1), 99'999'990);
    player->SetBlueprint(1, -99'999'990, Nowhere);
    EXPECT_FALSE(data.blueprint.Has(1));
}

TEST(Amounts, ASpendOfMoreThanIsHeldTakesNothing) {
    TestPlayer player;
    PlayerDataStruct& data = player->data;
    auto& board = data.monopolyDataV2.monopolyPlayerData;
    data.gold = data.gem = data.challengeCoin = data.cardGear = data.talent = data.videoTicketCount = 3;
    board.diceCount = board.controlDiceCount = data.cardCount[TrapType::Dart] =
        data.chestKeyDict[ChestKeyType::key_1] = 3;
    const auto spendAll = [&](int count) {
        return std::vector<bool>{player->CostGold(count, Nowhere),
                                 player->CostGem(count, Nowhere),
                                 player->CostGear(count),
                                 player->MinusTalentSpCount(count, Nowhere),
                                 player->MinusVideoTicket(count, "test"),
                                 player->ConsumeChallengeCoin(count),
                                 player->MinusMonopolyDice(count, Nowhere),
                                 player->MinusMonopolyControlDice(count, Nowhere),
                                 player->ConsumeCard(TrapType::Dart, count, Nowhere),
                                 player->ConsumeChestKey(ChestKeyType::key_1, count, Nowhere)};
    };
    const std::string before = player->ToText();
    EXPECT_THAT(spendAll(4), testing::Each(false));
    EXPECT_FALSE(player->CostGold(-1, Nowhere));
    EXPECT_EQ(player->ToText(), before);
    EXPECT_THAT(spendAll(3), testing::Each(true));
    EXPECT_THAT(spendAll(1), testing::Each(false));
}

TEST(Amounts, StaminaBeginsToRefillWhenItIsNoLongerFull) {
    TestPlayer player;
    player->AddPower(10, Nowhere);
    EXPECT_EQ(player->data.power, 40);
    player->MinusPower(5, Nowhere);
    EXPECT_EQ(player->data.powerTime, 0);
    player->MinusPower(6, Nowhere);
    EXPECT_GT(player->data.powerTime, 0);
    player->AddPower(-100, Nowhere);
    EXPECT_EQ(player->data.power, 0);
}

TEST(Account, RisesSeveralLevelsAtOnceAndStopsAtTheHighest) {
    TestPlayer player;
    EXPECT_FALSE(player->AddExp(1999));
    EXPECT_TRUE(player->AddExp(1 + 7000 + 12000 + 5));
    EXPECT_EQ(player->data.level, 4);
    EXPECT_EQ(player->data.exp, 5);
    EXPECT_EQ(player->data.levelPoint, 3);
    EXPECT_GT(player->data.gem, 0);
    player->data.level = 200;
    EXPECT_FALSE(player->AddExp(1000000));
    EXPECT_EQ(player->data.exp, 5);

    player->GainChestEXP(60);
    EXPECT_EQ(player->GetChestLv(), 2);
    EXPECT_EQ(player->data.chestExp, 9);
}

TEST(EquipmentItems, RiseAsFarAsTheMoneyReachesAndGiveItBack) {
    TestPlayer player;
    PlayerDataStruct& data = player->data;
    player->SetEquip(17001, QualityState::Golden, Nowhere);
    const EquipItem item = data.equipAll.front();
    const int area = 1;
    data.gold = CalcUtility::CalculateEquipUpGradeConsume(1) + CalcUtility::CalculateEquipUpGradeConsume(2);
    data.blueprint[area] = 1000;
    const std::int64_t gold = data.gold;
    player->UpgradeAll(*item);
    EXPECT_EQ(item->Level, 3);
    EXPECT_EQ(data.gold, 0);
    player->Demotion(*item);
    EXPECT_EQ(item->Level, 1);
    EXPECT_EQ(data.gold, gold);
    EXPECT_EQ(player->GetBlueprint(area), 1000);

    EXPECT_FALSE(item->IsCompounded);
    for (int more = 0; more < 4; ++more)
        player->SetEquip(17001, QualityState::Gray, Nowhere);
    EXPECT_TRUE(data.equipAll.back()->IsCompounded);

    item->Star = 3;
    player->SetEquip(17001, QualityState::Golden, Nowhere);
    player->SetEquip(17001, QualityState::Golden, Nowhere);
    EXPECT_TRUE(data.equipAll.back()->IsCompounded);
    EXPECT_FALSE(item->IsCompounded) << "it can't rise any further";
    item->Quality = QualityState::Purple;
    item->Star = 2;
    player->SetCompoundMar(static_cast<int>(QualityState::Purple), area, 5);
    player->RefreshCompounded();
    EXPECT_FALSE(item->IsCompounded) << "stones can't stand for the same equipment";
}
