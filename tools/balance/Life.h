#pragma once

#include <map>
#include <string>

#include "tools/balance/Diary.h"

class Dungeon;
class FastGame;
struct Levels;

/// A player who begins with a new save and comes twice a day. He plays what stamina and tickets allow,
/// claims, opens and upgrades, all by the game's own rules; he pays nothing and watches no video.
class Life {
public:
    /// Prints his diary. False when it shows that the economy doesn't carry.
    bool Live(int days);

    /// His save as he went into his first win, by the id of the level; at 0 his last.
    std::map<int, std::string> saves;

private:
    void Sit();
    /// False when there is nothing left to play.
    bool PlayOnce();
    const Levels& ChooseLevel() const;
    void PlayLevel(FastGame& game, const Levels& level);
    bool PlayDungeon(FastGame& game, const Dungeon& dungeon);
    bool PlayChallenge(FastGame& game);

    std::map<int, int> setbacks;  // battles of this sitting short of three stars, by level
    Diary::Battles today;
};
