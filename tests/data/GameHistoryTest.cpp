#include "data/save/GameHistory.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/base/Random.h"

namespace {

/// A copy of a game, and what was really done in it.
struct Game {
    GameHistory history;
    std::set<int> deeds;

    bool HasMoreThan(const Game& other) const { return !std::ranges::includes(other.deeds, deeds); }
};

}  // namespace

TEST(GameHistory, KnowsWhatAnotherCopyLacksThroughAnyLivesOfThreeDevicesAndTheirCloud) {
    Random chance;
    int latestDeed = 0;
    for (int life = 0; life < 300; ++life) {
        std::array<Game, 4> games;  // the last one lies in the cloud
        Game& cloud = games.back();
        const auto act = [&](Game& game) {
            game.history.Count(1);
            game.deeds.insert(++latestDeed);
        };
        const auto begin = [&](Game& game) {
            game = {};
            game.history.BeginLine(1);
            game.deeds.insert(++latestDeed);
        };
        std::ranges::for_each(games, begin);
        for (int step = 0; step < 40; ++step) {
            Game& device = games[static_cast<std::size_t>(chance.Range(0, 3))];
            const int what = chance.Range(0, 20);
            if (what == 0) begin(device);
            if (what > 10) act(device);
            if (what > 0 && what <= 5) {
                device = cloud;
                device.history.BeginLine(0);
            }
            if (what > 5 && what <= 10) {
                if (cloud.history.HasMoreThan(device.history)) act(device);  // the player decides against it
                cloud = device;
            }
            for (const Game& one : games) {
                for (const Game& other : games)
                    ASSERT_EQ(one.history.HasMoreThan(other.history), one.HasMoreThan(other)) << life;
            }
        }
    }
}

TEST(GameHistory, StaysShortAndAsksWhoWasAwayForVeryLong) {
    GameHistory game;
    game.BeginLine(1);
    const GameHistory first = game;
    for (int takenOver = 0; takenOver < 1000; ++takenOver) {
        game.BeginLine(0);
        if (takenOver % 2 == 0) game.Count(1);
    }
    EXPECT_LE(game.lines.size(), 100u);
    EXPECT_TRUE(game.HasMoreThan(first));
    EXPECT_TRUE(first.HasMoreThan(game));
}
