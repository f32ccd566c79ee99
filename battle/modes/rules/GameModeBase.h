#pragma once

#include <vector>

#include "battle/UnitDeathReason.h"
#include "data/rewards/ShowRewardData.h"

class GameView;
class Unit;
struct TrapSheet;

/// What a finished battle has brought; the player's record has it already.
struct BattleReward {
    int resultGold = 0;
    int perfectGem = 0;  // for the first time with three stars
    std::vector<ShowRewardData> rewards;
    bool isFirstWin = false;
    const TrapSheet* newTrap = nullptr;  // a card that the player didn't own
};

/// What is different from mode to mode: what a kill pays, what a wave brings, when it is over, what it was
/// worth.
class GameModeBase {
public:
    virtual ~GameModeBase() = default;
    /// At the end of the battle's start.
    virtual void Init() {}
    /// The battle's page is there; the mode shows its own counters on it.
    virtual void InitUI(GameView&) {}
    /// The player has begun the battle.
    virtual void OnGameStart() {}
    /// In each frame.
    virtual void Update() {}
    /// What the battle's clock shows, in seconds.
    virtual float ShowTimeNum() const;
    virtual void OnNextWave() {}
    /// Pays for a death, whatever the mode pays.
    virtual void KillUnitEarn(Unit&, UnitDeathReason) {}
    /// Grants what the battle was worth, once. Whoever asks for it saves.
    virtual BattleReward MatchResultReward(bool /*isWin*/, int /*levelStarNum*/) { return {}; }
};
