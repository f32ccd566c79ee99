#pragma once

#include <optional>
#include <string>

#include "battle/modes/rules/GameModeBase.h"

struct Levels;

/// The levels of the campaign.
class MissionMode final : public GameModeBase {
public:
    std::string LevelName() const override;
    void OnTimeStep() override;
    void KillUnitEarn(Unit& unit, UnitDeathReason reason) override;
    bool HasRevive() const override { return true; }
    BattleReward MatchResultReward(bool isWin, int levelStarNum) override;
    void ReportResult(const BattleResult& result) override;
    void MatchInterstitialAd() const override;
    bool AdvisesAfterLoss() const override { return true; }
    std::optional<AgainPrice> PriceOfAgain() const override;
    bool PayAgain() override;

private:
    static void RecordStars(const Levels& level, int levelStarNum, BattleReward& reward);
    static void RecordFirstWin(const Levels& level);
    static void PayPerfectWin(const Levels& level, BattleReward& reward);
    static void PayFirstWin(const Levels& level, BattleReward& reward);
    static void PayRepeatedWin(const Levels& level, BattleReward& reward);
};

/// What a battle costs in stamina. What has returned during the last one counts as held.
AgainPrice StaminaForBattle();
/// Takes the stamina that a battle costs and saves. Without enough of it, opens the page that sells it and
/// returns false.
bool PayStaminaForBattle();
/// Pays the gold of a first win with all bonuses, and returns how much that was.
int PayClearanceGold(const Levels& level);
/// Reads the "type, key, value" of a level's row; nullopt when the text is empty or wrong.
std::optional<ShowRewardData> ReadReward(const std::string& text);
/// Draws the rewards, but doesn't grant them yet.
std::vector<ShowRewardData> RewardsOfEveryWin(const Levels& level);
