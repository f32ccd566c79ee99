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
#include "core/CallBack.h"
#include "data/GameTypes.h"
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
    /// Offsets from a place where a unit may appear: right, up, left, down.
    using ClampSpawnPos = std::array<float, 4>;

    /// From the end of a chain of kills until its blood stones are there.
    static constexpr float KillChainPaySeconds = 1.0f;

    MapController();
    ~MapController() override;

    /// There must be a battle.
    static MapController& Instance();
    static MapController* FindInstance() { return instance; }

    // ---- Waves and units

    /// When a wave begins: interest is paid.
    void OnNextWaveStart();
    /// Pays for a wave that the player has called early.
    void PayEarlyCall();
    /// When its last unit has been placed: the battle may be won already.
    void OnWaveOver(int wave);
    /// A unit from its pool; none, after a line in the log, when there is no template of its kind.
    Unit* SpawnMonsterByPosition(const UnitSheet& sheet, Vec2 position, int route,
                                 const ClampSpawnPos* clampSpawnPos, bool isAddEnemyList);
    void MatchSmallUnit(Unit& unit);
    std::vector<RageStatuType> MatchRageStatus(int rageLevel);
    /// Kills the unit after that many game seconds, unless it lives another life by then.
    void DieTimer(Unit& unit, float seconds);
    /// For every death, and every arrival at the portal. The unit may be back in its pool already.
    void OnUnitDead(Unit& unit, UnitDeathReason reason);

    // ---- The end

    /// Offers a revive where the mode has one; else the result page comes after `delayTime` milliseconds of
    /// game time. `isBoss`: lost to a boss.
    void OnGameOver(bool isWin, int delayTime, bool isBoss);
    /// Ends the battle when nobody is left, or still to come.
    void CheckVictory();
    /// After the revive was paid for.
    void Reborn();

    // ---- Taps and questions

    /// Opens the ring that the tile has; none when it has none.
    TileBase* ClickTile(Vec2 position);
    /// `typeMask` from `MaskOf(TileType)`.
    bool DetectionTileType(int typeMask, const TileBase* tile) const;
    bool DetectionTileType(int typeMask, Vec2 position) const;
    /// A barricade is gone: closes the ring that shows it.
    void OnTarpDestroy(TileBase* tile, Trap& trap);
    /// The way to the grid tile at that place; none off the grid.
    FlowField* GetExFlowFieldWithTile(Vec2 position);

    /// Shows the ways of route 0, or hides them again; also with the key M.
    void DrawFlowField();

    // ---- The tutorial's maps: each call goes on to that of the next row of `GuideLevels`, if there is one

    /// Builds the field anew, without traps and enemies.
    void ChangeMap();
    /// Turns the tiles that differ, and keeps all else.
    void AutoEditMap();
    void AutoEditMapInGuide(std::string_view) { AutoEditMap(); }
    OPERATIONS(MapController, ChangeMap, AutoEditMap, AutoEditMapInGuide);

    // ---- The camera

    void SetCameraTarget(Object* target);
    void CameraMoveToTarget(Vec2 target, float seconds, std::function<void()> done = {});
    void ChangeCameraPlayAnimation(bool isPlaying);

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
    std::vector<Unit*> friendlyUnits;  // who fights for the player
    CameraMove* cameraMove = nullptr;
    Ref<PortalPlayer> portalPlayer;
    std::shared_ptr<SpawnManager> spawnManager;
    std::shared_ptr<StageWaveData> waveData;
    std::unique_ptr<GameModeBase> gameModeControl;
    const Levels* missionData = nullptr;  // the level's row; none in the endless challenge
    int waveNum = 0;                      // waves begun
    int waveMax = 0;
    int livingSpawners = 0;  // waves that still have units to place
    bool isFinal = false;    // the end has begun

    void OnStart() override;
    void OnFrame() override;

private:
    Routine StartBattle();
    void MatchGameMode(const BattleSetup& setup);
    void ReadFiles(const class MapDemoController* demo);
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
    void OnEnemyKilled(const Unit& unit, UnitDeathReason reason);
    void LengthenKillChain();
    void EndKillChain();
    Routine PayKillChain(int length);
    /// The last one has begun, and all its units have come.
    bool AreWavesOver() const;
    void RunKillChain(float seconds);
    void RunClock(float seconds);
    void SendMineCarts(float seconds);
    /// The tutorial goes on when its wave is beaten.
    void MatchGuideAfterWave();
    void GoToNextMap(void (MapController::*change)(const MapDataStruct&, const Levels&));
    void RebuildField(const MapDataStruct& map, const Levels& level);
    void ReshapeField(const MapDataStruct& map, const Levels& level);
    Routine KillLater(Ref<Unit> unit, float seconds);
    void EndBattle(bool isWin, int delayTime);
    Routine ShowResult(bool isWin, float seconds);
    /// Says what is wrong with the level's files and goes back to the menu.
    void GiveUp(const std::string& problem);

    static MapController* instance;

    Ref<Object> flowFieldView;
    int killChain = 0;
    float killChainSeconds = 0.0f;  // left for the next kill
    float killChainSpeed = 1.0f;    // at which they pass
    float loopholeTimer = 0.0f;     // below 0 while the portal's loophole is shut
    bool wasReviveOffered = false;
    bool isReviveOpen = false;
    bool isInit = false;
    int mapChangeCount = 0;

    FIELDS(MapController, mapChangeCount);
};
REGISTER_COMPONENT(MapController);
