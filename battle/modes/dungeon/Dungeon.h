#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/GameMode.h"
#include "data/rewards/Deal.h"
#include "engine/base/OrderedMap.h"

struct Levels;

/// One of the two dungeons in the player's record: its difficulties, counted from 1, with their stars and
/// chests, and its tickets. Every function that changes the record also saves it.
class Dungeon {
public:
    enum class TicketSource { Gem, Video };

    /// `mode`: `Gold` or `Card`.
    explicit Dungeon(GameMode mode) : mode(mode) {}

    GameMode Mode() const { return mode; }
    bool IsGold() const { return mode == GameMode::Gold; }
    std::string_view TicketIcon() const;

    // ---- Difficulties

    std::vector<const Levels*> ModeLevels() const;
    const Levels& LevelOf(int difficulty) const;
    int DifficultyCount() const { return static_cast<int>(ModeLevels().size()); }
    /// Returns the difficulty after those whose chests were taken.
    int NextDifficulty() const;
    int StarsOf(int difficulty) const;
    /// Keeps the stars if they are more than before.
    void RecordStars(const Levels& level, int stars) const;
    bool IsChestClaimed(int difficulty) const;
    Receipt ClaimChest(int difficulty) const;

    // ---- Tickets

    int& Tickets() const;
    /// Returns the number of tickets and their limit, such as "2/3".
    std::string TicketText() const;
    bool SpendTicket() const;
    /// Spends a ticket and tells `GameManager` what is to be played.
    bool Enter(int difficulty) const;
    /// Takes a ticket and grants the rewards of a difficulty at once; it must have three stars.
    Receipt Sweep(int difficulty) const;
    /// Counts one more dungeon that was won or swept.
    static void CountClear();
    int& BuysLeft(TicketSource source) const;
    /// The video has been watched already; the gems are taken here.
    bool BuyTicket(TicketSource source) const;

    // ---- Analytics

    /// Reports a text such as "difficulty3_MopUP".
    void Report(int number, std::string_view what) const;
    void Report(std::string_view text) const;
    void ReportEnd(int difficulty, bool isWin, bool isSweep, int stars) const;
    /// Returns the text by which reports tell the adverts apart that double a reward.
    std::string DoubleDetail(int difficulty, bool isCardSweep) const;
    void ReportDouble(int difficulty, std::string_view text, const std::string& parameter) const;

private:
    OrderedMap<int, int>& Stars() const;
    OrderedMap<int, bool>& Chests() const;
    void UpdateBadges() const;

    GameMode mode;
};
