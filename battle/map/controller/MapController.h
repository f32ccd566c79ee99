#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "battle/BattleContext.h"
#include "battle/RageStatuType.h"
#include "battle/UnitDeathReason.h"
#include "battle/map/format/MapDataStruct.h"
#include "data/GameTypes.h"
#include "engine/base/CallBack.h"
#include "engine/base/Operations.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

class CameraMove;
class Field;
class FlowField;
class GameModeBase;
class PortalPlayer;
class SpawnManager;
class Tile;
class TileBase;
class Trap;
class Unit;
struct BattleSetup;
struct Levels;
struct StageWaveData;
struct UnitSheet;

/// The root of a battle: builds it, counts its time, its dead and its hearts, and ends it. There is one in
/// the battle scene, and none outside.
class MapController final : public Component {
public:
    /// How far from a place a unit may appear: to the right, up, left and down.
    using ClampSpawnPos = std::array<float, 4>;

    /// How long after the end of a chain of kills its blood stones are paid.
    static constexpr float KillChainPaySeconds = 1.0f;

    MapController();
    ~MapController() override;

    /// May only be called while there is a battle.
    static MapController& Instance();
    static MapController* FindInstance() { return instance; }

    // ---- Waves and units

    /// Called when a wave begins; pays interest on the player's blood stones.
    void OnNextWaveStart();
    /// Pays for a wave that the player has called early.
    void PayEarlyCall();
    /// Called when a wave's last unit has been placed. The battle may be won already.
    void OnWaveOver(int wave);
    /// Returns a unit from its pool, or null, after a line in the log, when its kind has no template.
    Unit* SpawnMonsterByPosition(const UnitSheet& sheet, Vec2 position, int route,
                                 const ClampSpawnPos* clampSpawnPos, bool isAddEnemyList);
    void MatchSmallUnit(Unit& unit);
    std::vector<RageStatuType> MatchRageStatus(int rageLevel);
    /// Kills the unit after that many game seconds, unless it has died or gone back to its pool by then.
    void DieTimer(Unit& unit, float seconds);
    /// Called for every death, and for every arrival at the portal. The unit may be back in its pool already.
    void OnUnitDead(Unit& unit, UnitDeathReason reason);

    // ---- The end

    /// Offers a revive if the mode has one; else opens the result page after `delayTime` milliseconds of game
    /// time. `isBoss`: the battle was lost to a boss, so there is no revive.
    void OnGameOver(bool isWin, int delayTime, bool isBoss);
    /// Wins the battle when no enemy is left and none is still to come.
    void CheckVictory();
    /// Gives the player new hearts after they have paid for the revive.
    void Reborn();

    // ---- Taps and questions

    /// Opens the ring of choices for the tile at that place. Returns null when the tile has none.
    TileBase* ClickTile(Vec2 position);
    /// Tells whether `typeMask`, made of `MaskOf(TileType)`, contains the tile's type.
    bool DetectionTileType(int typeMask, const TileBase* tile) const;
    bool DetectionTileType(int typeMask, Vec2 position) const;
    /// Takes a destroyed barricade off its tile and closes the ring that shows it.
    void OnTarpDestroy(TileBase* tile, Trap& trap);
    /// Returns the way to the grid tile at that place; null outside the grid.
    FlowField* GetExFlowFieldWithTile(Vec2 position);

    /// Shows the ways of route 0, or hides them again; also with the key M.
    void DrawFlowField();

    // ---- The tutorial's maps: each call goes on to the map of the next row of `GuideLevels`, if any

    /// Builds the next map's field from nothing, without traps and enemies.
    void ChangeMap();
    /// Changes only the tiles that differ from the next map, and keeps everything else.
    void AutoEditMap();
    void AutoEditMapInGuide(std::string_view) { AutoEditMap(); }
    OPERATIONS(MapController, ChangeMap, AutoEditMap, AutoEditMapInGuide);

    // ---- The camera

    void SetCameraTarget(Object* target);
    void CameraMoveToTarget(Vec2 target, float seconds, std::function<void()> done = {});

    const std::vector<Unit*>& AllUnit() const { return units; }
    const std::vector<Unit*>& FriendlyUnits() const { return friendlyUnits; }
    Field& GetField() const { return *field; }

    CallBack<Unit&, UnitDeathReason> OnUnitDie;
    CallBack<> MultiKillStartEvent;
    CallBack<int> MultiKillEvent;
    CallBack<int> MultiKIllEndEvent;

    std::string MapAddress() const { return "MapData/" + mapFile + ".txt"; }
    std::string WaveAddress() const { return "WaveData/" + waveFile + ".txt"; }

    BattleContext battle;
    std::string mapFile;  // names of the level's files
    std::string waveFile;
    MapDataStruct mapData;
    Field* field = nullptr;
    std::vector<Unit*> units;          // enemies on the field
    std::vector<Unit*> friendlyUnits;  // units that fight for the player
    CameraMove* cameraMove = nullptr;
    Ref<PortalPlayer> portalPlayer;
    Ref<TileBase> askedTile;  // the tutorial waits for a tap on it; every touch of the map means this tile
    std::shared_ptr<SpawnManager> spawnManager;
    std::shared_ptr<StageWaveData> waveData;
    std::unique_ptr<GameModeBase> gameModeControl;
    const Levels* missionData = nullptr;  // the level's row; null in the endless challenge
    int waveNum = 0;                      // how many waves have begun
    int waveMax = 0;
    int livingSpawners = 0;  // waves that still have units to place
    bool isFinal = false;    // the battle is won or lost

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    Routine StartBattle();
    void MatchGameMode(const BattleSetup& setup);
    void ReadFiles(const struct DemoMap* demo);
    void InitMap();
    void InitWaves();
    void ChooseSmallUnit();
    std::vector<UnitType> WaveTypes() const;
    Routine PreloadUnit();
    Routine PreloadTrap();
    void PreGenerateEffect();
    void InitCameraMove();
    void InitWaterWava();
    void InitStartPoint();
    void MatchTiles();
    void MatchPortal();
    bool OpenRing(TileBase& tile);
    void ShowWavaPathWisp(const TileBase& start);
    void OnPortalEntered(const Unit& unit);
    void OnEnemyKilled(const Unit& unit);
    void LengthenKillChain();
    void EndKillChain();
    Routine PayKillChain(int length);
    /// Tells whether the last wave has begun and all its units have come.
    bool AreWavesOver() const;
    void RunKillChain(float seconds);
    void RunClock(float seconds);
    /// Ends the last enemies when they neither arrive nor fall, for the battle waits only for them.
    void EndTheForgotten();
    void SendMineCarts(float seconds);
    /// Continues the tutorial when the wave that it waits for is beaten.
    void MatchGuideAfterWave();
    void GoToNextMap(void (MapController::*change)(const MapDataStruct&, const Levels&));
    void RebuildField(const MapDataStruct& map, const Levels& level);
    void ReshapeField(const MapDataStruct& map, const Levels& level);
    Routine KillLater(Ref<Unit> unit, float seconds);
    void EndBattle(bool isWin, int delayTime);
    Routine ShowResultLater(float seconds);
    void ShowResult();
    void SettleBeforeLeaving();
    /// Says what is wrong with the level's files and goes back to the menu.
    void GiveUp(const std::string& problem);

    static MapController* instance;

    Ref<Object> flowFieldView;
    int killChain = 0;
    float killChainSeconds = 0.0f;  // time left for the next kill
    float killChainSpeed = 1.0f;    // how fast `killChainSeconds` runs out
    float loopholeTimer = 0.0f;     // below 0 until the portal's loophole lets the next enemy in unpunished
    bool wasReviveOffered = false;
    bool isReviveOpen = false;
    bool isWon = false;
    bool hasResult = false;
    bool isInit = false;
    int mapChangeCount = 0;

    FIELDS(MapController, mapChangeCount);
};
REGISTER_COMPONENT(MapController);
