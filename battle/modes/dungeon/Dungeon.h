#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/state/GameMode.h"
#include "data/rewards/Deal.h"
#include "engine/base/OrderedMap.h"

struct Levels;

/// One of the two dungeons as the player's record knows it: its ladder of difficulties, counted from 1, with
/// their stars and chests, and its tickets. What changes the record saves it.
class Dungeon {
public:
    enum class TicketSource { Gem, Video };

    /// `Gold` or `Card`.
    explicit Dungeon(GameMode mode) : mode(mode) {}

    GameMode Mode() const { return mode; }
    bool IsGold() const { return mode == GameMode::Gold; }
    std::string_view TicketIcon() const;

    // ---- Difficulties

    std::vector<const Levels*> ModeLevels() const;
    const Levels& LevelOf(int difficulty) const;
    int DifficultyCount() const { return static_cast<int>(ModeLevels().size()); }
    /// The one after those whose chests were taken.
    int NextDifficulty() const;
    int StarsOf(int difficulty) const;
    /// Keeps the best.
    void RecordStars(const Levels& level, int stars) const;
    bool IsChestClaimed(int difficulty) const;
    Receipt ClaimChest(int difficulty) const;

    // ---- Tickets

    int& Tickets() const;
    /// "2/3"
    std::string TicketText() const;
    bool SpendTicket() const;
    /// Spends a ticket and tells `GameManager` what is to be played.
    bool Enter(int difficulty) const;
    /// For a ticket, the rewards of a difficulty with three stars at once.
    Receipt Sweep(int difficulty) const;
    /// Counts one more that was won or swept.
    static void CountClear();
    int& BuysLeft(TicketSource source) const;
    /// The video has been watched already; the gems are taken here.
    bool BuyTicket(TicketSource source) const;

    // ---- Analytics

    /// "difficulty3_MopUP"
    void Report(int number, std::string_view what) const;
    void Report(std::string_view text) const;
    void ReportEnd(int difficulty, bool isWin, bool isSweep, int stars) const;
    /// How the ad that doubles a reward is told apart.
    std::string DoubleDetail(int difficulty, bool isCardSweep) const;
    void ReportDouble(int difficulty, std::string_view text, const std::string& parameter) const;

private:
    OrderedMap<int, int>& Stars() const;
    OrderedMap<int, bool>& Chests() const;
    void UpdateBadges() const;

    GameMode mode;
};
