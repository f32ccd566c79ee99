#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "battle/modes/dungeon/BuffRoulette.h"
#include "battle/modes/dungeon/CardMode.h"
#include "battle/modes/dungeon/GoldMode.h"
#include "battle/modes/rules/BattleResult.h"
#include "core/EventCenter.h"
#include "data/formulas/ModeBuff.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ModeSheets.h"
#include "engine/base/Random.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "menu/dungeons/DungeonModeView.h"
#include "tests/TestServices.h"
#include "tests/battle/modes/ModeBattle.h"
#include "ui/UIEvent.h"

TEST(GoldMode, PaysWhatItHasCountedAfterALossTooAndDoublesItOnce) {
    ModeBattle game(GameMode::Gold);
    game.Open();
    const PlayerDataStruct& save = PlayerData::Instance().data;
    Unit& thief = ModeBattle::Enemy(UnitType::ThiefGold);
    const int worth = thief.unitData.gold;
    thief.Die(UnitDeathReason::Damage);
    const std::int64_t gold = save.gold;
    const BattleResult result = GameModeBase::Current().Settle(false);
    EXPECT_EQ(save.gold, gold + worth);
    EXPECT_EQ(save.dungeonClearCount, 0);
    for (int tap = 0; tap < 2; ++tap)
        GameModeBase::Current().DoubleReward(result.reward);
    EXPECT_EQ(save.gold, gold + 2 * worth);
    EXPECT_EQ(Preferences::GetText("PLAYER_DATA"), PlayerData::Instance().ToText());
}

TEST(CardMode, TheBossStopsAtEachFifthAndThrowsItsLastStoneAsItDies) {
    ModeBattle game(GameMode::Card);
    game.Open();
    EventCenter::Broadcast(UIEvent::GAME_START);
    auto& mode = dynamic_cast<CardMode&>(GameModeBase::Current());
    const Ref<Unit> boss = &ModeBattle::Enemy(UnitType::MysteriousChallenger);
    mode.OnUnitSpawned(*boss);
    GameManager::Instance().isGuide = true;  // turns off the notices about new enemies
    const float full = boss->unitData.hp;
    const std::int64_t stones = GameManager::Instance().bloodStone;
    boss->curHp = 0.9f * full;
    for (int hit = 0; hit < 2; ++hit)
        boss->BeAttack(0.8f * full, UnitDeathReason::Damage);
    EXPECT_FLOAT_EQ(boss->curHp, 0.8f * full) << "the second hit finds it untouchable";
    for (int step = 2; step <= 5; ++step) {
        game.RunSeconds(2.1f);
        ASSERT_TRUE(boss && !boss->IsDie());
        boss->BeAttack(10.0f * full, UnitDeathReason::Damage);
        EXPECT_EQ(mode.Count(), step);
    }
    EXPECT_TRUE(!boss || boss->IsDie());
    const Text& counter =
        GUIManager::Instance().GetUI(UIName::GameView)->FindBelow("counterText")->Get<Text>();
    game.RunFrames(2);
    EXPECT_EQ(counter.GetText(), "4") << "the last card is still in the air";
    game.RunSeconds(2.5f);
    EXPECT_EQ(counter.GetText(), "5");
    const auto& level = static_cast<const CardModeLevels&>(*MapController::Instance().missionData);
    EXPECT_EQ(GameManager::Instance().bloodStone, stones + 5 * level.ex_stepbloodstone);
    const PlayerDataStruct& save = PlayerData::Instance().data;
    const std::int64_t gold = save.gold;
    const BattleReward won = mode.Settle(true).reward;
    EXPECT_GE(won.rewards.size(), 5u);
    EXPECT_GT(won.resultGold, 0);
    EXPECT_EQ(save.gold, gold + won.resultGold);
}

TEST(Dungeon, ThreeStarsOpenTheChestOnceAndASweepIsDoubledOnce) {
    ModeBattle game(GameMode::Mission);
    TestServices services;
    GUIManager::Instance().Init();
    const PlayerDataStruct& save = PlayerData::Instance().data;
    const Dungeon dungeon(GameMode::Gold);
    dungeon.Tickets() = dungeon.BuysLeft(Dungeon::TicketSource::Gem) = 1;
    EXPECT_FALSE(dungeon.Sweep(1));
    EXPECT_FALSE(dungeon.ClaimChest(1));
    dungeon.RecordStars(dungeon.LevelOf(1), 3);
    dungeon.RecordStars(dungeon.LevelOf(1), 1);
    GUIManager::Instance().ShowUI<DungeonModeView>([](DungeonModeView& page) { page.OpenDifficultyView(); });
    game.RunFrames(3);
    EXPECT_TRUE(dungeon.IsChestClaimed(1));
    EXPECT_FALSE(dungeon.ClaimChest(1));

    const std::int64_t gold = save.gold;
    const int sweep = static_cast<const GoldModeLevels&>(dungeon.LevelOf(1)).ex_swapReward;
    for (const char* button :
         {"difficultyViewArrowL", "difficultyViewRaidButton", "difficultyViewRaidButton"})
        ModeBattle::Click(UIName::DungeonModeView, button);
    game.RunFrames(3);
    EXPECT_EQ(save.gold, gold + sweep);
    EXPECT_TRUE(ModeBattle::IsOpen(UIName::PurchaseTicketPopup)) << "the second one had no ticket";
    for (int tap = 0; tap < 2; ++tap) {
        ModeBattle::Click(UIName::PurchaseResultPopup, "btn_videoGet");
        game.RunSeconds(2.0f);
    }
    EXPECT_EQ(save.gold, gold + 2 * sweep);
    EXPECT_EQ(save.dungeonClearCount, 1);
}

TEST(BuffRoulette, FillsItsRingExactlyAndStopsOnWhatItHasDrawn) {
    TestGame game;
    game.BeginPlaying();
    for (std::uint64_t seed = 0; seed < 300; ++seed) {
        GameRandom().Seed(seed);
        BuffRoulette roulette;
        roulette.InitData(GameMode::Card);
        ASSERT_EQ(std::set(roulette.selectBuffs.begin(), roulette.selectBuffs.end()).size(), 3u);
        for (std::size_t bucket = 0; bucket < BuffRoulette::buffNums.size(); ++bucket)
            ASSERT_EQ(std::ranges::count(roulette.buckets, static_cast<int>(bucket)),
                      BuffRoulette::buffNums[bucket]);
        for (int move = 0; move < 200; ++move)
            roulette.Run(0.3f);
        ASSERT_TRUE(roulette.IsOver());
        std::multiset<int> drawn, marked;
        for (std::size_t i = 0; i < 3; ++i) {
            ASSERT_GT(roulette.selectBuffs[i]->weightCard, 0);
            drawn.insert(BuffRoulette::BucketOf(*roulette.selectBuffs[i]));
            marked.insert(roulette.buckets[static_cast<std::size_t>(roulette.nowPos[i])]);
        }
        ASSERT_EQ(drawn, marked) << "seed " << seed;
    }
}
