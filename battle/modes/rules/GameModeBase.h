#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "battle/UnitDeathReason.h"
#include "data/GameMode.h"
#include "data/GameTypes.h"
#include "data/UIName.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"

class Unit;
struct BattleResult;
struct Levels;
struct TrapSheet;

/// What a mode chooses for a battle.
struct BattleSetup {
    const Levels* level = nullptr;  // null in the endless challenge
    int chapter = 0;
    int rageLimit = 0;  // 0 for no limit
    std::string mapFile;
    std::string waveFile;
    std::optional<int> coins;         // when missing, the map's
    std::optional<float> difficulty;  // when missing, that of the waves
    bool hasRandomWaves = false;
};

/// What a finished battle has brought; it is already in the player's record.
struct BattleReward {
    int resultGold = 0;
    int perfectGem = 0;  // for the first three stars
    std::vector<ShowRewardData> rewards;
    bool isFirstWin = false;
    const TrapSheet* newTrap = nullptr;  // a card that the player didn't own
};

/// What it costs to play the same battle once more.
struct AgainPrice {
    std::string_view icon;
    int amount = 0;
    int held = 0;  // by the player

    bool IsTooHigh() const { return held < amount; }
};

/// Everything that is different from mode to mode. The battle and its pages ask here; what this class answers
/// holds for a plain level.
class GameModeBase {
public:
    static std::unique_ptr<GameModeBase> Make(GameMode mode);
    /// Returns the rules of the running battle; without one, the plain ones.
    static GameModeBase& Current();
    virtual ~GameModeBase() = default;

    // ---- The beginning

    /// Throws std::runtime_error when there is no such level.
    virtual BattleSetup ChooseLevel();
    /// Called at the end of the battle's start.
    virtual void Init() {}
    /// Returns the template of the mode's own `ModePanel` on the battle's page; empty for none.
    virtual std::string_view HudPanel() const { return {}; }
    /// Returns the name that the battle's page shows; empty for none.
    virtual std::string LevelName() const { return {}; }
    /// Called when the camera has shown the map.
    virtual void OnViewOver() {}
    virtual bool BeginsWithLoadout() const { return true; }
    virtual bool CanStart() const { return !TrapsOfBattle().empty(); }
    /// Called when the player has begun the battle.
    virtual void OnGameStart() {}

    // ---- While it runs

    /// Called in each frame.
    virtual void Update() {}
    /// Called with every step of `GameManager::gameTimeStep`.
    virtual void OnTimeStep() {}
    /// Returns what the battle's clock shows, in seconds.
    virtual float ShowTimeNum() const;
    /// Tells whether the clock ends the battle, however many enemies are left.
    virtual bool HasTimeLimit() const { return false; }
    virtual void OnNextWave() {}
    /// Called for each unit that a wave brings.
    virtual void OnUnitSpawned(Unit&) {}
    /// Pays what the mode pays for a death.
    virtual void KillUnitEarn(Unit&, UnitDeathReason) {}
    virtual bool IntroducesNewUnits() const { return true; }

    // ---- How traps are paid

    /// Returns the traps in the order in which the player has chosen them.
    virtual std::vector<TrapType> TrapsOfBattle() const;
    /// Returns the price that the ring shows for a trap.
    virtual int TrapPrice(TrapType trap) const;
    virtual std::string_view TrapPriceIcon() const { return "interface/icons/bloodstone"; }
    virtual bool CanPayTrap(TrapType trap) const;
    /// `price`: the trap's price before it was built.
    virtual void PayTrap(TrapType trap, int price);
    /// Returns a trap's worth in blood stones. Selling it gives back a share.
    virtual int TrapWorth(TrapType trap) const;

    // ---- The end

    virtual bool HasRevive() const { return false; }
    virtual void ReportRevive() const;
    /// Reckons, grants and saves all that the battle has brought. Must be called once, while its modifiers
    /// hold.
    virtual BattleResult Settle(bool isWin);
    /// Grants the battle's rewards, each in a deal within the caller's, so that one that fails doesn't cost
    /// the player the others.
    virtual BattleReward MatchResultReward(bool /*isWin*/, int /*levelStarNum*/) { return {}; }
    /// Tells the other features of the result, after the rewards.
    virtual void ReportResult(const BattleResult&) {}
    /// Returns a page derived from `ResultView`.
    virtual UIName ResultPage() const { return UIName::GameOverView; }
    /// Shows the advert that may follow a win.
    virtual void MatchInterstitialAd() const {}
    /// Tells whether a lost battle shows where the player can grow stronger.
    virtual bool AdvisesAfterLoss() const { return false; }
    /// Returns the text that tells the advert apart which can double the result; nullopt when none can.
    virtual std::optional<std::string> DoubleOffer() const { return std::nullopt; }
    /// Grants the result's rewards once more, and only once.
    virtual Receipt DoubleReward(const BattleReward&) { return {}; }
    /// Returns nullopt when the battle can't be played again from its result.
    virtual std::optional<AgainPrice> PriceOfAgain() const { return std::nullopt; }
    /// Takes that price and saves. When the player can't pay, it tells them and returns false.
    virtual bool PayAgain() { return false; }
    /// Returns what the menu opens when the player comes back; `Count` for nothing.
    virtual UIName PageAfterResult() const { return UIName::Count; }

protected:
    /// Makes the setup from the sheet's row `GameManager::mission`; from its first row when none was chosen.
    template <class Row>
    static BattleSetup SetupOfLevel();
    /// Returns what a kill is worth in blood stones, and lets the number float up from the dead unit.
    static int ShowKillReward(const Unit& unit);
};
