#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <numeric>
#include <string>

#include "core/EventCenter.h"
#include "data/GameTypes.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/BaseEquipItem.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/scene/Template.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Toggle.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "meta/heroes/cards/CardUpGradePanelObsolete.h"
#include "meta/heroes/cards/TrapAbilityPanel.h"
#include "meta/heroes/chests/EquipmentLottery.h"
#include "meta/heroes/chests/TrapLottery.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/merge/BackpackList.h"
#include "meta/heroes/merge/EquipMerge.h"
#include "meta/heroes/roster/Heroes.h"
#include "services/analytics/DTLogEvent.h"
#include "tests/TestPlayer.h"
#include "tests/battle/traps/TrapBattle.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"

namespace {

EquipItem GiveGear(QualityState quality, int level) {
    PlayerData::Instance().SetEquip(17001, quality, DTLogEvent::common_source::none);
    const EquipItem item = PlayerData::Instance().data.equipAll.back();
    item->Level = level;
    return item;
}

/// Makes the test fail when the save is written before `deal` is complete, or more than once.
class WriteWatcher {
public:
    void Watch(TestPlayer& player, const std::function<void()>& deal) {
        player->SaveNow();
        before = player.Stored();
        EventCenter::AddListener(UIEvent::NoobSevenDays_EquipmentGain, this, &WriteWatcher::LookMidway);
        deal();
        EventCenter::RemoveListener(UIEvent::NoobSevenDays_EquipmentGain, this, &WriteWatcher::LookMidway);
        EXPECT_GT(looks, 0);
        EXPECT_EQ(Preferences::GetText("PLAYER_DATA"), player->ToText());
        Preferences::SetText("PLAYER_DATA", "written once");
        EXPECT_EQ(player.Stored(), "written once");
    }

private:
    void LookMidway() {
        ++looks;
        EXPECT_EQ(Preferences::GetText("PLAYER_DATA"), before);
    }

    std::string before;
    int looks = 0;
};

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

TEST(CardGrowth, AStrongerCardHitsHarder) {
    TrapBattle battle;
    const auto firstBlow = [&battle] {
        Trap& spikes = *battle.Build<Trap>(TrapType::Spike, 2, 5);
        Unit& unit = battle.Stand(2, 5);
        battle.RunUntil(5.0f, [&unit] { return LostBy(unit) > 0.0f; });
        battle.Sell(spikes);
        return LostBy(unit);
    };
    const float atFirst = firstBlow();
    PlayerData::Instance().data.gold = PlayerData::Instance().data.cardGear = 100'000;
    ASSERT_EQ(CardGrowth::LevelUp(TrapType::Spike, 3), 3);
    EXPECT_GT(atFirst, 0.0f);
    EXPECT_GT(firstBlow(), atFirst);
}

TEST(CardGrowth, TheEarlierWindowTakesOnlyGearsAndNothingAtTheCap) {
    const TestPlayer player;
    player->data.gold = player->data.cardGear = 100'000;
    while (CardGrowth::LevelUpForGear(TrapType::Dart)) {
    }
    EXPECT_TRUE(player->IsCardMaxLv(TrapType::Dart));
    EXPECT_EQ(player->data.gold, 100'000);
    player->data.cardCount[TrapType::Dart] = 1110;
    EXPECT_FALSE(CardGrowth::GradeUpForPile(TrapType::Dart));

    GUIManager::Instance().Init();
    const int gears = player->data.cardGear;
    const Object& window = Instantiate("CardUpGradePanelObsolete", nullptr);
    window.Get<CardUpGradePanelObsolete>().ShowInfo(TrapType::Dart);
    EXPECT_FALSE(window.FindBelow("btn_card_upgrade")->IsActive());
    window.Get<CardUpGradePanelObsolete>().SetBtnUpgradeActive(true);
    window.Get<CardUpGradePanelObsolete>().ShowInfo(TrapType::Dart);
    window.Get<CardUpGradePanelObsolete>().BtnCardUpgrade()->Click();
    EXPECT_EQ(player->data.cardGear, gears);
}

TEST(GreatChests, BeginWithTheFixedTenAndNeverMissAGuarantee) {
    const TestPlayer player;
    ShopData shop;
    const auto first = TrapLottery::Draw(10, shop);
    EXPECT_EQ(first.at(1), ShowRewardData(ShowRewardType::Card, 5005, 1));
    EXPECT_EQ(first.at(6), ShowRewardData(ShowRewardType::CardGear, 0, 5));
    EXPECT_EQ(first.at(7), ShowRewardData(ShowRewardType::CardChip, 5005, 1));
    for (int pull = 0; pull < 100'000; ++pull) {
        ASSERT_EQ(TrapLottery::Draw(1, shop).size(), 1u);
        ASSERT_LT(shop.openTrapChestCount - shop.openTrapChestLastTrap, 10);
        ASSERT_LT(shop.openTrapChestCount - shop.openTrapChestLastPurpleTrap, 50);
    }
    int sincePurple = 9, row = 0, grade = 0;
    CalcUtility::ConvertRewardKeyToEquipmentInfo(EquipmentLottery::Draw(1, sincePurple).at(0).rdKey, row,
                                                 grade);
    EXPECT_EQ(grade, 3);
    EXPECT_EQ(sincePurple, 0);
    int withoutPurple = 0;
    for (const ShowRewardData& item : EquipmentLottery::Draw(100'000, sincePurple)) {
        CalcUtility::ConvertRewardKeyToEquipmentInfo(item.rdKey, row, grade);
        withoutPurple = grade == 3 ? 0 : withoutPurple + 1;
        ASSERT_LT(withoutPurple, 10);
    }
}

TEST(GreatChests, MeetTheirOdds) {
    constexpr int draws = 100'000;
    constexpr double leeway = 0.006;  // four times the standard deviation
    const TestPlayer player;
    std::array<double, 4> grades{};
    for (int draw = 0; draw < draws; ++draw)
        grades.at(static_cast<std::size_t>(EquipmentLottery::GetEquipment().grade)) += 1.0 / draws;
    EXPECT_THAT(grades, testing::Pointwise(testing::DoubleNear(leeway), {0.30, 0.41, 0.27, 0.02}));

    player->data.missionProgress = 99'999;  // every card that levels unlock can be drawn
    for (int trap = 0; trap < TrapTypeCount; ++trap)
        player->AddTrapCard(static_cast<TrapType>(trap), 1, DTLogEvent::common_source::none, false);
    std::map<int, double> shares;  // share of each card's key
    for (int draw = 0; draw < draws; ++draw) {
        ShopData noGuaranteeDue;
        noGuaranteeDue.firstCardFiftyGuarantee = true;
        shares[TrapLottery::Draw(1, noGuaranteeDue).at(0).rdKey] += 1.0 / draws;
    }
    const auto& pool = NeededRow<RewardSheet>(Truncate(NeededRow<ShopSheet>(TrapLottery::SHOPSHEETID).arg1));
    const double total = std::accumulate(pool.rdRate.begin(), pool.rdRate.end(), 0.0);
    for (std::size_t i = 0; i < pool.rdRate.size(); ++i)
        EXPECT_NEAR(shares[pool.rdValueKey[i]], pool.rdRate[i] / total, leeway) << pool.rdValueKey[i];
}

TEST(GreatChests, ASingleDrawIsPaidAndBringsTheGuaranteeNearer) {
    TestPlayer player;
    ShopData& shop = player->data.shopData;
    player->data.gem = TrapLottery::ConsumeGem + EquipmentLottery::ConsumeGem;
    player->SetEquipmentChestOpenCount(9);  // the next one is purple
    EXPECT_TRUE(TrapLottery::Buy(1, false) && EquipmentLottery::Buy(1, false));
    EXPECT_EQ(player->data.gem, 0);
    EXPECT_EQ(shop.openTrapChestCount, 1);
    EXPECT_EQ(player->GetEquipmentChestOpenCount(), 0);
    EXPECT_FALSE(TrapLottery::Buy(1, false) || EquipmentLottery::Buy(1, false));
}

TEST(GreatChests, ATenDrawAndAMergeAreEachOneWriteOfTheSave) {
    TestPlayer player;
    for (int item = 0; item < 499; ++item)
        player->data.equipAll.push_back(std::make_shared<BaseEquipItem>());
    player->data.gem = EquipmentLottery::ConsumeGemTen;
    WriteWatcher().Watch(player, [] { EquipmentLottery::Buy(10, false); });
    EXPECT_EQ(player->data.equipAll.size(), 509u);
    WriteWatcher().Watch(player, [] { EquipMerge::CompoundAll(); });
}

TEST(BackpackList, ListsMillionsOfStonesOneByOne) {
    const auto item = std::make_shared<BaseEquipItem>();
    BackpackList list;
    list.AddStones(31, 99'999'999);
    list.Add(item);
    EXPECT_EQ(list.Count(), 100'000'000);
    EXPECT_EQ(list.At(99'999'998), (Backpack{nullptr, 31, 99'999'998}));
    EXPECT_EQ(list.At(99'999'999), Backpack{item});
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

TEST(EquipMerge, AllDressesTheHeroInWhatComesOutOfHisPiece) {
    for (const std::vector<int>& levelsBesideHis : {std::vector{2, 1}, std::vector{1, 1, 1}}) {
        TestPlayer player;
        for (const int level : levelsBesideHis)
            GiveGear(QualityState::Gray, level);
        EquipRules::Wear(GiveGear(QualityState::Gray, 1));
        EquipMerge::CompoundAll();
        const EquipItem worn = EquipRules::FindWorn(EquipRules::RowOf(BaseEquipItem{}).area);
        ASSERT_TRUE(worn);
        EXPECT_EQ(worn->Quality, QualityState::Green) << levelsBesideHis.size();
    }
}

TEST(EquipMerge, TakesTheBadgeOffTheHeroesTab) {
    TestPlayer player;
    player->data.missionProgress = 11101;
    RedDotRoot::Instance().Init();
    for (int i = 0; i < 3; ++i)
        GiveGear(QualityState::Gray, 1);
    EquipRules::Wear(player->data.equipAll.front());
    const RedDotTreeNode& tab = *RedDotSystem::Instance().FindNode("Equipment_Upgrade_Root");
    EXPECT_TRUE(tab.redDotActive);
    EquipMerge::CompoundAll();
    EXPECT_FALSE(tab.redDotActive);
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
    EXPECT_EQ(main->apparel, ApparelState::Equipped);
    EXPECT_EQ(EquipRules::ReduceQuality(*main).materials, 1);
    EquipMerge::Merge(main, {{nullptr, 31}});
    EXPECT_EQ(main->Star, 1);
    EXPECT_TRUE(player->data.compoundMar.IsEmpty());
}

TEST(Heroes, AskForNoGoldAtTheHighestLevels) {
    TestPlayer player;
    const RoleType role = player->GetCurRoleType();
    player->UnlockSkill(role, static_cast<SkillType>(Heroes::RowOf(role).SkillList.front()));
    player->data.gold = 1'000'000'000;
    RoleData& hero = player->data.roleDatas[role];
    hero.Lv = DataManager::Instance().GameLimit().role_maxLv;
    EXPECT_TRUE(Heroes::IsAnythingAffordable(role));
    for (auto& [skill, level] : hero.skillLv)
        level = Heroes::SkillLevelCap;
    EXPECT_FALSE(Heroes::IsAnythingAffordable(role));
}

TEST(TrapAbilityPanel, ShowsThePictureOrTheAbilities) {
    const TestPlayer player;
    const Object& panel = Instantiate("TrapAbilityPanel", nullptr);
    EXPECT_FALSE(panel.FindBelow("node_sv_ability_info")->IsActive());
    panel.Get<Toggle>("leaves/abilityLeaf").SetOn(true);
    EXPECT_TRUE(panel.FindBelow("node_card_lvup_page_container")->Child(1).IsActive());
    EXPECT_FALSE(panel.FindBelow("node_card_entity_info")->IsActive());
    for (const bool isLocked : {true, false}) {
        panel.Get<TrapAbilityPanel>().SetLocked(isLocked);
        panel.Get<TrapAbilityPanel>().OnBeginDrag({});
        EXPECT_EQ(panel.FindBelow("node_card_entity_info")->IsActive(), !isLocked);
    }
}
