#include <gtest/gtest.h>

#include "data/GameTypes.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/BaseEquipItem.h"
#include "data/save/PlayerData.h"
#include "engine/scene/Template.h"
#include "engine/ui/Toggle.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "meta/heroes/chests/EquipmentLottery.h"
#include "meta/heroes/chests/TrapLottery.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/merge/EquipMerge.h"
#include "services/analytics/DTLogEvent.h"
#include "tests/TestPlayer.h"

namespace {

EquipItem GiveGear(QualityState quality, int level) {
    PlayerData::Instance().SetEquip(17001, quality, DTLogEvent::common_source::none);
    const EquipItem item = PlayerData::Instance().data.equipAll.back();
    item->Level = level;
    return item;
}

}  // namespace

TEST(CardGrowth, SpendsNoMoreThanIsHeld) {
    TestPlayer player;
    player->data.gold = player->data.cardGear = 0;
    for (int level = 1; level <= 3; ++level) {
        player->data.gold += CalcUtility::GetCardConsumeWithLv(level).gold;
        player->data.cardGear += CalcUtility::GetCardConsumeWithLv(level).gear;
    }
    EXPECT_EQ(CardGrowth::LevelUp(TrapType::Dart, 99), 3);
    EXPECT_EQ(player->GetTrapLv(TrapType::Dart), 4);
    EXPECT_EQ(CardGrowth::FindLack(TrapType::Dart), "Tip_NotEnoughGold");

    player->data.cardCount[TrapType::Dart] = CalcUtility::GetCardUpGradeConsume(TrapType::Dart);
    EXPECT_TRUE(CardGrowth::TakeStep(TrapType::Dart));
    EXPECT_FALSE(CardGrowth::TakeStep(TrapType::Dart));
    EXPECT_EQ(player->GetCardCount(TrapType::Dart), 0);

    player->data.cardCount[TrapType::Dart] = 10'000'000;
    while (CardGrowth::TakeStep(TrapType::Dart)) {
    }
    EXPECT_EQ(player->GetCardQuality(TrapType::Dart), PlayerData::CurVersionMaxGrade());
    EXPECT_EQ(player->GetCardLayer(TrapType::Dart), PlayerData::CurVersionMaxLayer());
}

TEST(GreatChests, BeginWithTheFixedTenAndNeverMissAGuarantee) {
    const TestPlayer player;
    ShopData shop;
    const auto first = TrapLottery::Draw(10, shop);
    EXPECT_EQ(first.at(1), ShowRewardData(ShowRewardType::Card, 5005, 1));
    EXPECT_EQ(first.at(6), ShowRewardData(ShowRewardType::CardGear, 0, 5));
    EXPECT_EQ(first.at(7), ShowRewardData(ShowRewardType::CardChip, 5005, 1));
    for (int pull = 0; pull < 2000; ++pull) {
        ASSERT_EQ(TrapLottery::Draw(1, shop).size(), 1u);
        ASSERT_LT(shop.openTrapChestCount - shop.openTrapChestLastTrap, 10);
        ASSERT_LT(shop.openTrapChestCount - shop.openTrapChestLastPurpleTrap, 50);
    }
    int sincePurple = 9, row = 0, grade = 0;
    CalcUtility::ConvertRewardKeyToEquipmentInfo(EquipmentLottery::Draw(1, sincePurple).at(0).rdKey, row,
                                                 grade);
    EXPECT_EQ(grade, 3);
    EXPECT_EQ(sincePurple, 0);
}

TEST(EquipMerge, AllKeepsTheBestLevelAndIsSavedWithItsRefund) {
    TestPlayer player;
    for (const int level : {2, 5, 1, 3})
        GiveGear(QualityState::Gray, level);
    const auto gold = player->data.gold;
    const int back = EquipMerge::CompoundAll().refund.gold;
    player.Restart();
    ASSERT_EQ(player->data.equipAll.size(), 2u);
    EXPECT_EQ(player->data.equipAll[0]->Quality, QualityState::Green);
    EXPECT_EQ(player->data.equipAll[0]->Level, 5);
    EXPECT_EQ(player->data.equipAll[1]->Level, 1);
    EXPECT_GT(back, 0);
    EXPECT_EQ(player->data.gold, gold + back);
}

TEST(EquipMerge, StarsComeBackAsStonesThatMergeAgain) {
    TestPlayer player;
    const EquipItem main = GiveGear(QualityState::Purple, 1), worn = GiveGear(QualityState::Purple, 1);
    EquipRules::Wear(main);
    EquipRules::Wear(worn);
    EXPECT_EQ(main->apparel, ApparelState::NotEquipped);
    EXPECT_TRUE(EquipMerge::Merge(main, {{main}}).raised.empty());
    EquipMerge::Merge(main, {{worn}});
    EXPECT_EQ(main->Star, 1);
    EXPECT_TRUE(player->data.curEquip.IsEmpty());
    EXPECT_EQ(EquipRules::ReduceQuality(*main).materials, 1);
    EquipMerge::Merge(main, {{nullptr, 31}});
    EXPECT_EQ(main->Star, 1);
    EXPECT_TRUE(player->data.compoundMar.IsEmpty());
}

TEST(TrapAbilityPanel, ShowsThePictureOrTheAbilities) {
    const TestPlayer player;
    const Object& panel = Instantiate("TrapAbilityPanel", nullptr);
    EXPECT_FALSE(panel.FindBelow("node_sv_ability_info")->IsActive());
    panel.Get<Toggle>("leaves/abilityLeaf").SetOn(true);
    EXPECT_TRUE(panel.FindBelow("node_card_lvup_page_container")->Child(1).IsActive());
    EXPECT_FALSE(panel.FindBelow("node_card_entity_info")->IsActive());
}
