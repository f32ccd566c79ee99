#pragma once

#include <vector>

#include "battle/modes/dungeon/DungeonMode.h"
#include "engine/base/Ref.h"

class Object;
struct CardModeLevels;

/// The card dungeon: the enemies walk a loop, and all must be dead within five minutes. Kills pay nothing;
/// the boss throws blood stones as it loses health.
class CardMode final : public DungeonMode {
public:
    /// Game seconds from the throw of a blood stone until it is paid.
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

    /// Called for the card that flies with each stone. Its grade is the best in that fifth of the boss's
    /// rewards.
    CallBack<int, Vec2> OnThrowCard;

private:
    static const CardModeLevels& Level();
    void GenerateCardDict();
    void OnTimeUp() override;

    std::vector<ShowRewardData> totalRewards;  // for the boss, drawn at the start
    std::vector<int> bestGrades;               // one for each draw
    int curTick = 0;                           // stones thrown so far
    std::vector<float> arrivals;               // game times at which the flying stones are paid
    Ref<Object> UnitStartPointFlag;
};
