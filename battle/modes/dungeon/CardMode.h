#pragma once

#include <vector>

#include "battle/modes/dungeon/DungeonMode.h"
#include "engine/base/Ref.h"

class Object;
struct CardModeLevels;

/// The card dungeon: the enemies walk a loop, and all must have fallen within five minutes. Kills pay
/// nothing; the boss throws blood stones as it is worn down.
class CardMode final : public DungeonMode {
public:
    /// Game seconds until a thrown stone is in the purse.
    static constexpr float FlightSeconds = 0.6f;

    CardMode() : DungeonMode(GameMode::Card, 300.0f) {}

    BattleSetup ChooseLevel() override;
    void Init() override;
    void OnGameStart() override;
    void Update() override;
    void OnUnitSpawned(Unit& unit) override;
    BattleReward MatchResultReward(bool isWin, int levelStarNum) override;
    int Count() const override { return curTick; }

    void ThrowCard(Vec2 center);

    /// With each stone flies a card, of the best grade in that fifth of the boss's rewards.
    CallBack<int, Vec2> OnThrowCard;

private:
    static const CardModeLevels& Level();
    void GenerateCardDict();
    void OnTimeUp() override;

    std::vector<ShowRewardData> totalRewards;  // of the boss, drawn at the start
    std::vector<int> bestGrades;               // in each draw of them
    int curTick = 0;                           // stones thrown
    std::vector<float> arrivals;               // game time of those that still fly
    Ref<Object> UnitStartPointFlag;
};
