#include <gtest/gtest.h>

#include "battle/modes/dungeon/Dungeon.h"
#include "data/formulas/Globality.h"
#include "menu/Stamina.h"
#include "menu/endless/ChallengeExchange.h"
#include "tests/battle/modes/ModeBattle.h"

TEST(DailyLimits, EndAfterSoManyTimes) {
    ModeBattle game(GameMode::Mission);
    PlayerData::Instance().MatchDayData();
    PlayerData::Instance().data.gem = 10'000;
    const auto watchForStamina = [] {
        if (!Stamina::CanWatchVideo()) return false;
        Stamina::GrantForVideo();
        return true;
    };
    const auto revive = [&game] {
        game.Open();  // each battle can be saved once
        GetBattlePages().OfferRevive = [](const BattlePages::Step&) {};
        MapController::Instance().OnGameOver(false, 0, false);
        if (MapController::Instance().isFinal) return false;
        MapController::Instance().Reborn();
        return true;
    };
    using enum Dungeon::TicketSource;
    const auto buyTicket = [](GameMode mode, Dungeon::TicketSource source) {
        return [=] { return Dungeon(mode).BuyTicket(source); };
    };
    struct Limit {
        const char* name;
        std::function<bool()> take;
        int times;
    };
    for (const auto& [name, take, times] :
         {Limit{"stamina for videos", watchForStamina, Globality::AddVideoPowerTimes},
          Limit{"revivals", revive, Globality::RebornTimesMax},
          Limit{"gold tickets for videos", buyTicket(GameMode::Gold, Video), Globality::ModeTicketADBuyCount},
          Limit{"card tickets for gems", buyTicket(GameMode::Card, Gem), Globality::ModeTicketBuyCount},
          Limit{"coins for videos", [] { return bool(ChallengeExchange::TakeCoinsOfVideo()); },
                Globality::BuyChallengeCoin_VideoBuyTimes}}) {
        int taken = 0;
        while (taken <= times && take())
            ++taken;
        EXPECT_EQ(taken, times) << name;
    }
}
