/*
 * Checks what single changes to a save add to combat power, which traps and hero are named as the
 * best, and when the power is recorded as sent. The gain tests go through GainOf, which reckons
 * the power before and after a change that stays in the save, so later expectations in a test
 * build on earlier steps. The last test runs a battle against a server that answers in process.
 */
#include <gtest/gtest.h>

#include "core/remote/RemoteSettings.h"
#include "data/formulas/Globality.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Numbers.h"
#include "engine/system/Http.h"
#include "online/ranking/RankingSystem.h"
#include "services/localserver/LocalServer.h"
#include "tests/TestPlayer.h"
#include "tests/battle/modes/ModeBattle.h"

namespace {

/// Gives how much combat power the change adds.
template <class Change>
std::int64_t GainOf(Change change) {
    const std::int64_t before = RankingSystem::CalcFighting(false);
    change();
    return RankingSystem::CalcFighting(false) - before;
}

}  // namespace

TEST(CombatPower, WeighsEachPartOfTheAccount) {
    const TestPlayer player;
    PlayerDataStruct& data = player->data;
    EXPECT_EQ(GainOf([&] { data.trapLv[TrapType::Dart] += 2; }), 2 * 80);
    // The trap has reached level 3 through the line above, and a higher grade prices its levels
    // anew: 3 * 100 instead of 3 * 80, a gain of 60.
    EXPECT_EQ(GainOf([&] { data.cardQuality[TrapType::Dart] = 1; }), 3 * (100 - 80));
    EXPECT_EQ(GainOf([&] { ++player->GetCurRoleData().Lv; }), 200);
    const int skill = DataManager::Instance().GetRoleSheetByType(data.curUsedRole)->SkillList.front();
    EXPECT_EQ(GainOf([&] { ++player->GetCurRoleData().skillLv[static_cast<SkillType>(skill)]; }), 60);
    EXPECT_EQ(GainOf([&] { data.talentCost += 3; }), 3 * 80);
    EXPECT_EQ(GainOf([&] { ++data.qualityBonus, ++data.quantityBonus, ++data.goldBonus; }), 50 + 50);

    for (const auto& [quality, extra] :
         {std::pair{QualityState::Green, 0}, std::pair{QualityState::Golden, 1400}}) {
        // Without this the Green item would still count in the "before" value of the Golden round.
        data.curEquip.Clear();
        const auto item = std::make_shared<BaseEquipItem>(BaseEquipItem{.Quality = quality});
        // The expected power is the item's attack bonus at level 1, times 100 * 60, cut to a whole
        // number. Golden adds a flat 1400, Green nothing.
        const float bonus = PlayerData::GetEquipAtkByLevel(*PlayerData::GetEquipmentByEquipId(0), quality, 1);
        EXPECT_EQ(GainOf([&] { data.curEquip[0] = item; }), Truncate(bonus * 100.0f * 60.0f) + extra);
    }
}

TEST(CombatPower, CountsABlessingLevelOnceThatRisesWhileItIsReckoned) {
    const TestPlayer player;
    EXPECT_GT(GainOf([&] { player->data.videoCount = 1000; }), 0);
    const std::int64_t first = RankingSystem::CombatPower();
    EXPECT_EQ(RankingSystem::CalcFighting(false), first);
}

TEST(CombatPower, NamesTheSixBestTrapsByGradeThenLevel) {
    const TestPlayer player;
    // Trap 7 has the best grade and so comes before trap 5 with its level 9. The others tie and
    // follow in the order of their types, so 4 and 6 no longer fit into the six.
    for (int type = 0; type < 8; ++type) {
        player->data.trapLv[static_cast<TrapType>(type)] = type == 5 ? 9 : 1;
        player->data.cardQuality[static_cast<TrapType>(type)] = type == 7 ? 2 : 0;
    }
    std::vector<int> best;
    for (const UsedTrapData& trap : RankingSystem::GetCurHighTraps())
        best.push_back(trap.Id);
    EXPECT_EQ(best, (std::vector{7, 5, 0, 1, 2, 3}));
}

TEST(CombatPower, NamesTheBestHeroByGradeThenLevel) {
    const TestPlayer player;
    const GameRole& rarest =
        *std::ranges::max_element(DataManager::Instance().GetRowDataList<GameRole>(), {}, &GameRole::quality);
    const RoleType hero = DataManager::Instance().GetRoleTypeBySheetId(rarest.id);
    // A level of 9 must not outweigh the rarer hero's grade, though that hero has level 2.
    player->GetCurRoleData().Lv = 9;
    player->data.roleDatas[hero].Lv = 2;
    EXPECT_EQ(RankingSystem::GetCurHighRole(), (UsedRoleData{static_cast<int>(hero), 2}));
}

TEST(CombatPower, IsNotSentWhileAnEndlessRunLendsItsOwnCards) {
    ModeBattle game(GameMode::Challenge);
    game.Open();
    AcceptRemoteConfig({});
    GameManager::Instance().hasLoginGoogle = true;
    Http::AnswerLocally(LocalServer::Answer);
    Globality::RankingServerUrl = LocalServer::Address;
    RankingSystem::Instance().Init();
    game.RunFrames(5);
    EXPECT_EQ(PlayerData::Instance().data.curFightVlue, 0);
    // Nothing but the mode changes here, so the cycle begun by Init must have waited through the
    // endless run instead of ending.
    GameManager::Instance().gameMode = GameMode::Mission;
    game.RunFrames(5);
    EXPECT_EQ(PlayerData::Instance().data.curFightVlue, RankingSystem::CombatPower());
    // The address is static and would otherwise reach the tests that run later.
    Globality::RankingServerUrl.clear();
}
