#pragma once

#include <map>
#include <string>

#include "tools/balance/Diary.h"

class Dungeon;
class FastGame;
struct Levels;

/// A player who begins with a new save and plays twice a day. They play what stamina and tickets allow,
/// claim, open and upgrade by the game's own rules, pay no money, and watch either every video or none.
class Life {
public:
    Life();
    /// Plays the next day and prints its line of the diary.
    void LiveADay();
    /// Prints what came of it. Returns false when the economy has broken a promise.
    bool Judge() const;

    /// The save before the first win of each level, by the level's id; that of the last evening has the id 0.
    std::map<int, std::string> saves;

private:
    void Sit();
    /// Returns false when there is nothing left to play.
    bool PlayOnce();
    const Levels& ChooseLevel() const;
    void PlayLevel(FastGame& game, const Levels& level);
    bool PlayDungeon(FastGame& game, const Dungeon& dungeon);
    bool PlayChallenge(FastGame& game);

    int day = 0;
    Diary diary;
    std::map<int, int> setbacks;         // battles of this sitting with less than three stars, by level
    std::map<int, int> disappointments;  // all such battles
    std::map<int, int> defeats;          // those that were lost
    Diary::Battles today;
};
