#pragma once

#include "battle/modes/dungeon/Dungeon.h"
#include "battle/modes/rules/GameModeBase.h"
#include "engine/base/CallBack.h"
#include "engine/base/Math.h"

/// What the two dungeons share: a battle against the clock that is paid with a ticket.
class DungeonMode : public GameModeBase {
public:
    std::string_view HudPanel() const override { return "DungeonPanel"; }
    void Update() override;
    float ShowTimeNum() const override { return timeMax; }
    bool HasTimeLimit() const override { return true; }

    void ReportResult(const BattleResult& result) override;
    void MatchInterstitialAd() const override;
    std::optional<std::string> DoubleOffer() const override;
    Receipt DoubleReward(const BattleReward& reward) override;
    std::optional<AgainPrice> PriceOfAgain() const override;
    bool PayAgain() override;
    UIName PageAfterResult() const override { return UIName::DungeonModeView; }

    /// Returns the number that the page's counter shows.
    virtual int Count() const = 0;

    const Dungeon dungeon;
    /// Called with the place where something was won, from which it flies to its counter.
    CallBack<Vec2> OnThrow;

protected:
    DungeonMode(GameMode mode, float seconds) : dungeon(mode), timeMax(seconds) {}
    virtual void OnTimeUp() = 0;

private:
    float timeMax;  // seconds left
    bool isDoubled = false;
};
