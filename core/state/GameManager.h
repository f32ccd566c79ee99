#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/state/PauseHold.h"
#include "data/GameMode.h"
#include "data/GameTypes.h"
#include "data/UIName.h"
#include "engine/base/CallBack.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Registration.h"
#include "engine/base/Singleton.h"
#include "engine/time/Tasks.h"

/// How often one trap was built and upgraded in a battle.
struct LevelTrapUseInfoData {
    int id = 0;  // row of the trap
    int buildCount = 0;
    int upgradeCount = 0;
};

/// What is reported to the analytics about an equipped trap.
struct TrapReport {
    std::string id;
    std::string trapName;
    int level = 0;
    int count = 0;
};

/// A trap lent for one battle.
struct TryTrapData {
    TrapType trapType;
    int level;
    int quality;
};

/// Everything that `GameManager` holds of one battle. The next battle replaces it as a whole.
struct BattleValues {
    float gameTime = 0.0f;    // seconds since the battle began
    int gameTimeStep = 0;     // how many whole 5 seconds of it have passed
    float inGameTime = 0.0f;  // the part of it in the state Gaming
    std::int64_t bloodStone = 0;
    std::int64_t missionExp = 0;
    int rageCount = 0;
    int containerCount = 0;
    bool isUnlockSpeedFour = false;
    OrderedMap<UnitType, int> unitType_count;  // on the field now
    OrderedMap<TrapType, int> challengeCardBag;
    OrderedMap<int, TrapReport> id_trapdatas;
    std::vector<TryTrapData> tryTrapDatas;

protected:
    OrderedMap<TrapType, int> trapBuildCountDict;
    OrderedMap<TrapType, int> tpUltimateCout;
    int heart = 0;
    int shield = 0;
};

/// The running game: what the menu and the battle share. It lives as long as the process; `GameInit` resets
/// the values of one battle.
class GameManager final : public Singleton<GameManager>, public BattleValues {
public:
    GameManager();
    ~GameManager() override;

    enum class SpeedType { one, two, four };

    using TryTrapData = ::TryTrapData;

    // The state and its time
    GameStateStruct GameState() const { return gameState; }
    /// Sets the state and calls its listeners, also when it was the state already.
    void SetGameState(GameStateStruct state);
    CallBack<>& StateEvents(GameStateStruct state) { return stateEvents[static_cast<std::size_t>(state)]; }
    bool IsPause() const;
    bool GameRunning() const;
    bool IsDungeonMode() const { return gameMode == GameMode::Gold || gameMode == GameMode::Card; }
    bool IsInLevel() const;
    float TimeScale() const;
    /// Sets the game's speed. While the battle is paused by a PauseHold, it stays at 0.
    void SetTimeScale(float scale);
    float DeltaTime() const;
    static float GetSpeedByType(SpeedType speed);
    /// Slows the battle down while the player chooses a skill's target or a direction. Does nothing while it
    /// is paused.
    void DownTimeScale(bool isDown);
    void ChooseSpeed(SpeedType speed);

    // Pausing
    /// Pauses the battle for as long as the result is kept. Once the battle is over, it does nothing.
    [[nodiscard]] PauseHold HoldPause();
    /// Pauses for the player, who can only pause a battle that has begun.
    void SetPlayerPause(bool isPaused);
    bool IsPlayerPause() const { return static_cast<bool>(playerPause); }

    // Hearts and shield of the home portal
    int Heart() const { return heart; }
    void SetHeart(int value);
    int Shield() const { return shield; }
    void SetShield(int value);
    void AddHeart(int value);
    /// Takes away hearts. A shield is used up first.
    void LoseHeart(int value);

    // Counters of this battle
    int GetTrapBuildCount(TrapType trap) const;
    void TrapBuildCountRise(TrapType trap);
    void TrapBuildCountReduce(TrapType trap);
    void SetTrapCount(TrapType trap, int count);
    void UnitTypeCountRise(UnitType unit);
    void UnitTypeCountReduce(UnitType unit);
    void TrapUltimateCCRise(TrapType trap);
    void TrapUltimateCCReduce(TrapType trap);
    int GetTrapUpgradeUltimateCCValue(TrapType trap) const;
    bool CanUpgradeUltimateCC(TrapType trap) const;
    void ClearnLevelTrapCache();
    void ClearnLevelUnitCache();

    // The cards of an endless run. Consuming or selling more cards than there are throws and changes nothing.
    void PushCardBag(TrapType trap, int count);
    void ConsumeCardBag(TrapType trap, int count);
    void SellCardBag(TrapType trap, int count);
    /// In blood stones, the battle's money.
    static int CardPrice(TrapType trap);
    static int CardRefund(TrapType trap, int count);

    bool TrapHasTry(TrapType trap) const;
    bool TrapHasTry(const TryTrapData& trap) const { return TrapHasTry(trap.trapType); }

    // The tutorial
    void MatchGuide();
    GuideType GetGuideType() const { return isGuide ? guideType : GuideType::None; }
    void GuideOver();

    // Remote settings, and the account's test group
    void MatchABControl();
    /// Applies the forced update and the share link. Does nothing outside the menu.
    void MatchRemote();
    static std::string MatchDevice();
    Task<bool> MatchIsPushRank();

    // Interstitial ads
    void MatchToShowInterstitialAd(bool isRate);
    int GetInsAdModeInt() const;
    int GetInsAdLevelId() const;
    std::string GetInsAdWaves() const;

    // Blessings, see VideoBuff
    void EnableVideoBuff(int index);
    void MatchVideoBuff();
    int GetVideoBuffVip(int& videoCount, int& videoMax);

    /// Resets the values of one battle. Called when a battle starts.
    void GameInit();

    static constexpr float DOWN_TIMESCALE = 0.1f;

    SpeedType nowSpeedType = SpeedType::one;
    CallBack<int> OnHeartChangeEvent;
    int HeartMax = 0;
    CallBack<int> OnShieldChangeEvent;
    int mission = 1;  // row of the level to play
    int dungeonDifficulty = 1;
    GameMode gameMode = GameMode::Mission;
    bool needGuide = false;
    bool isGuide = false;
    int guideStep = 0;
    GuideType guideType = GuideType::Mission1;
    bool pointLevel1Wave1 = true;
    bool pointLevel1Wave2 = true;
    bool pointLevel1Wave3 = true;
    bool needWave1OverGuide = true;
    bool needWave2OverGuide = true;
    bool needWave3OverGuide = true;
    bool isBuildingPopupCanMatchGuide = false;
    int rageLevel = 0;
    int rageLevelMax = 0;
    int chapterTheme = 0;
    UIName menuOpenUI = UIName::Count;  // the page that the menu opens when it starts; Count: none
    bool isForceJump = false;
    int abControl = 0;  // 1: group B
    bool abControlHasSet = false;
    int challengeDifficultySelect = 1;
    bool hasLoginGoogle = false;
    OrderedMap<int, LevelTrapUseInfoData> trapUseInfoData;

private:
    void DropHolds();

    std::array<CallBack<>, EnumNames<GameStateStruct>.size()> stateEvents;
    GameStateStruct gameState = GameStateStruct::Waiting;
    std::shared_ptr<int> pauseHolds = std::make_shared<int>();
    PauseHold playerPause;

    FIELDS(GameManager, gameState, gameMode, mission, gameTime, inGameTime, heart, shield, bloodStone,
           missionExp, dungeonDifficulty, challengeDifficultySelect, rageLevel, rageCount, isGuide, guideStep,
           guideType, abControl);
};

REGISTER_ROOT(GameManager);
