#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "battle/UnitDeathReason.h"
#include "core/state/GameMode.h"
#include "data/GameTypes.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "ui/pages/UIName.h"

class Unit;
struct BattleResult;
struct Levels;
struct TrapSheet;

/// Where a battle comes from.
struct BattleSetup {
    const Levels* level = nullptr;  // none in the endless challenge
    int chapter = 0;
    int rageLimit = 0;  // 0: none
    std::string mapFile;
    std::string waveFile;
    std::optional<int> coins;         // none: as the map says
    std::optional<float> difficulty;  // none: as the waves say
    bool hasRandomWaves = false;
};

/// What a finished battle has brought; the player's record has it already.
struct BattleReward {
    int resultGold = 0;
    int perfectGem = 0;  // for the first time with three stars
    std::vector<ShowRewardData> rewards;
    bool isFirstWin = false;
    const TrapSheet* newTrap = nullptr;  // a card that the player didn't own
};

/// What it costs to play the same battle once more.
struct AgainPrice {
    std::string_view icon;
    int amount = 0;
};

/// Everything that is different from mode to mode. The battle and its pages ask here; what stands here holds
/// for a plain level.
class GameModeBase {
public:
    static std::unique_ptr<GameModeBase> Make(GameMode mode);
    /// The rules of the battle that runs; without one, the plain ones.
    static GameModeBase& Current();
    virtual ~GameModeBase() = default;

    // ---- The beginning

    /// Throws std::runtime_error when there is no such level.
    virtual BattleSetup ChooseLevel();
    /// At the end of the battle's start.
    virtual void Init() {}
    /// The template of its own `ModePanel` on the battle's page; empty for none.
    virtual std::string_view HudPanel() const { return {}; }
    /// Empty for none.
    virtual std::string LevelName() const { return {}; }
    /// The camera has shown the map.
    virtual void OnViewOver() {}
    virtual bool BeginsWithLoadout() const { return true; }
    virtual bool CanStart() const { return !TrapsOfBattle().empty(); }
    /// The player has begun the battle.
    virtual void OnGameStart() {}

    // ---- While it runs

    /// In each frame.
    virtual void Update() {}
    /// With every step of `GameManager::gameTimeStep`.
    virtual void OnTimeStep() {}
    /// What the battle's clock shows, in seconds.
    virtual float ShowTimeNum() const;
    virtual void OnNextWave() {}
    /// A wave has brought it.
    virtual void OnUnitSpawned(Unit&) {}
    /// Pays for a death, whatever the mode pays.
    virtual void KillUnitEarn(Unit&, UnitDeathReason) {}
    virtual bool IntroducesNewUnits() const { return true; }

    // ---- How traps are paid

    /// In the order in which the player has chosen them.
    virtual std::vector<TrapType> TrapsOfBattle() const;
    /// The number on the trap's cell of the ring.
    virtual int TrapPrice(TrapType trap) const;
    virtual std::string_view TrapPriceIcon() const { return "interface/icons/bloodstone"; }
    virtual bool CanPayTrap(TrapType trap) const;
    /// `price` as it was before the trap stood.
    virtual void PayTrap(TrapType trap, int price);
    /// In blood stones; selling gives a share of it back.
    virtual int TrapWorth(TrapType trap) const;

    // ---- The end

    virtual bool HasRevive() const { return false; }
    virtual void ReportRevive() const;
    /// Reckons, grants and saves all that came out of the battle. Once, while its modifiers hold.
    virtual BattleResult Settle(bool isWin);
    /// Grants what the battle was worth. Whoever asks for it saves.
    virtual BattleReward MatchResultReward(bool /*isWin*/, int /*levelStarNum*/) { return {}; }
    /// Tells the other features, after the rewards.
    virtual void ReportResult(const BattleResult&) {}
    /// A page derived from `ResultView`.
    virtual UIName ResultPage() const { return UIName::GameOverView; }
    /// The ad that may follow a win.
    virtual void MatchInterstitialAd() const {}
    /// A lost battle shows where the player can grow stronger.
    virtual bool AdvisesAfterLoss() const { return false; }
    /// While an ad can double the result: how that ad is told apart.
    virtual std::optional<std::string> DoubleOffer() const { return std::nullopt; }
    /// Grants it once more, once.
    virtual Receipt DoubleReward(const BattleReward&) { return {}; }
    /// None when it can't be played again from its result.
    virtual std::optional<AgainPrice> PriceOfAgain() const { return std::nullopt; }
    /// Takes that price and saves; when the player can't pay, tells him and answers false.
    virtual bool PayAgain() { return false; }
    /// What the menu opens when the player comes back; `Count` for nothing.
    virtual UIName PageAfterResult() const { return UIName::Count; }

protected:
    /// Of the sheet's row `GameManager::mission`; of its first row when none was chosen.
    template <class Row>
    static BattleSetup SetupOfLevel();
    /// What a kill is worth in blood stones; the number floats up from the dead.
    static int ShowKillReward(const Unit& unit);
};
