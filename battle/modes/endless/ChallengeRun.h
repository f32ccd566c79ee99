#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/rewards/Deal.h"

struct ChallengeModeSheet;
struct TrialChest;

/// The result of an endless run: its score, and the chest that the score has filled.
class ChallengeRun {
public:
    struct ChestProgress {
        int chestLv = 1;
        float share = 0.0f;  // of the way to the next level
    };

    /// Takes the fee, saves, and tells `GameManager` what is to be played. False when the gold is not enough.
    static bool Enter(const ChallengeModeSheet& row);

    static std::int64_t CalcScoreValue(int second, int killCount, int wave, int preWave);
    static ChestProgress ChestAt(std::int64_t score);
    static const TrialChest& ChestOf(int chestLv);

    /// Grants the chest that the score has filled, opens the next difficulty after a win, and tells ranking,
    /// achievements and analytics.
    void CalcScore(int second, int killCount, int wave, int preWave, bool isWin);

    /// Reports the event "Game_Vendrel".
    static void Report(const std::string& text);
    /// Reports the same event with the difficulty that is played.
    static void ReportOfDifficulty(const std::string& what);
    /// `offer`: "trap", "buff" or "block".
    static void ReportRedraw(const std::string& offer, bool isByVideo, const std::string& what);

    struct Tally {
        int second = 0;
        int killCount = 0;
        int wave = 0;
        bool isWin = false;
        std::int64_t totalScore = 0;
        std::int64_t chestScore = 0;  // what of it fills the chest
    };
    Tally tally;
    std::vector<ShowRewardData> prize;  // what the chest has brought
};
