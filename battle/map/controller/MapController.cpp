#include "battle/map/controller/MapController.h"

#include <algorithm>
#include <cassert>
#include <iterator>
#include <stdexcept>

#include "battle/BattlePages.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/PortalPlayer.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/WayCheck.h"
#include "battle/map/tiles/Surroundings.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/units/ActorManager.h"
#include "battle/units/HudText.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "core/EventCenter.h"
#include "core/boot/GameLoader.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/state/DemoMap.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/FieldSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Template.h"
#include "ui/UIEvent.h"
#include "ui/common/LoadingView.h"
#include "ui/pages/GUIManager.h"

// How a battle is built. MapControllerFrame.cpp runs it, MapControllerTaps.cpp answers taps and questions.

namespace {

void ReadAhead(const std::string& address) {
    if (HasTemplate(address)) LoadTemplate(address);
}

/// Returns the kinds that a unit of this kind brings onto the field.
std::vector<UnitType> DecideSummonUnit(UnitType type) {
    using enum UnitType;
    if (type == DKM2000) return {PPRobot};
    if (type == KingSlime) return {KingSlimeOne, KingSlimeTwo, KingSlimeThree, KingSlimeFour};
    if (type == MoleBoss) return {MoleMiner, Grubber};
    const DataManager& tables = DataManager::Instance();
    const UnitSheet* row = tables.GetUnitSheetByType(type);
    const UnitSkillSheet* skill = row ? tables.GetData<UnitSkillSheet>(row->skill) : nullptr;
    if (!skill || skill->summonMonsterID == 0) return {};
    return {tables.GetUnitTypeById(skill->summonMonsterID)};
}

/// Returns the kinds that the map's tombs name.
std::vector<UnitType> BuriedTypes(const MapDataStruct& map) {
    if (!map.Decorations) return {};
    const DataManager& tables = DataManager::Instance();
    std::vector<UnitType> types;
    for (const DecorationData& decoration : *map.Decorations) {
        const auto* tomb = tables.GetData<NeutralUnitDeathrattle>(decoration.EventId);
        if (!tomb) continue;
        for (const int id : tomb->summonMonsterID) {
            if (id != 0) types.push_back(tables.GetUnitTypeById(id));
        }
    }
    return types;
}

/// Returns null in the modes that always play their own files.
const DemoMap* DemoOf(GameMode mode) {
    const bool isPlayed = mode == GameMode::Mission || mode == GameMode::Card;
    return isPlayed && currentDemoMap ? &*currentDemoMap : nullptr;
}

/// Runs the step, and puts the file's address before the message of whatever it throws. A designer's demo
/// plays texts that lie in no file.
template <class Step>
void WithFile(const std::string& address, Step step) {
    try {
        step();
    } catch (const std::exception& problem) {
        const bool isDemo = DemoOf(GameManager::Instance().gameMode) != nullptr;
        throw std::runtime_error((isDemo ? "the designer's own map" : address) + ": " + problem.what());
    }
}

}  // namespace

MapController* MapController::instance = nullptr;

MapController::MapController() {
    instance = this;
}

MapController::~MapController() {
    if (instance != this) return;
    instance = nullptr;
    if (GameManager* game = GameManager::FindInstance()) game->ClearnLevelTrapCache();  // its traps are gone
}

MapController& MapController::Instance() {
    assert(instance);
    return *instance;
}

void MapController::OnCreate() {
    GUIManager::Instance().Init();
    LoadingView::Cover();
}

void MapController::OnStart() {
    StartBattle();
}

Routine MapController::StartBattle() {
    PlayerData::Instance().Init();
    DataManager::Instance().Init();
    try {
        GetBattlePages().OpenGameView();
    } catch (const std::exception& problem) {
        GiveUp(problem.what());
        co_return;
    }
    co_await NextFrame();

    Time().RestartSteps();  // so that the second battle comes out like the first
    GameManager& game = GameManager::Instance();
    std::unique_ptr<GameModeBase> mode = GameModeBase::Make(game.gameMode);
    game.MatchVideoBuff();  // before `GameInit`, which counts the blessings' hearts
    game.GameInit();
    ActorManager::Instance().Init();
    try {
        MatchGameMode(mode->ChooseLevel());
        gameModeControl = std::move(mode);
        InitMap();
        WithFile(WaveAddress(), [this] { InitWaves(); });
        InitWaterWava();
        InitCameraMove();
        game.bloodStone =
            Truncate64((1.0f + AllAbility::BloodStoneMultiplier()) * static_cast<float>(game.bloodStone));
        PreloadUnit();
        PreloadTrap();
        gameModeControl->Init();
        if (game.isGuide) GetBattlePages().OpenGuide();
        PreGenerateEffect();
    } catch (const std::exception& problem) {
        GiveUp(problem.what());
        co_return;
    }
    LoadingView::Uncover();
    EventCenter::Broadcast(UIEvent::MAP_INIT_OVER);
    isInit = true;
}

void MapController::GiveUp(const std::string& problem) {
    LogError(problem);
    GameLoader::Instance().LoadScenePrg(SceneName::Menu, nullptr,
                                        [problem] { GUIManager::Instance().ShowTipView(problem); });
}

void MapController::MatchGameMode(const BattleSetup& setup) {
    GameManager& game = GameManager::Instance();
    missionData = setup.level;
    game.chapterTheme = setup.chapter;
    game.rageLevelMax = setup.rageLimit;
    mapFile = setup.mapFile;
    waveFile = setup.waveFile;
    const DemoMap* demo = DemoOf(game.gameMode);
    ReadFiles(demo);
    game.bloodStone += setup.coins && !demo ? *setup.coins : mapData.StartGold;
    Globality::difficulty = setup.difficulty && !demo ? *setup.difficulty : waveData->DF;
    Globality::difficulty *= 1.0f + AllAbility::MissionDfMultiplier();
    if (setup.hasRandomWaves) waveData->title = "Random";
}

void MapController::ReadFiles(const DemoMap* demo) {
    const DataManager& tables = DataManager::Instance();
    WithFile(MapAddress(), [&] { mapData = ReadMap(demo ? demo->mapText : tables.GetMapData(mapFile)); });
    WithFile(WaveAddress(), [&] {
        waveData =
            std::make_shared<StageWaveData>(ReadWaves(demo ? demo->waveText : tables.GetWaveData(waveFile)));
    });
}

// ---- Reading ahead: templates are loaded while the player looks at the map, so that the battle needn't wait

/// Returns every kind that the waves bring, once, in the order in which they come.
std::vector<UnitType> MapController::WaveTypes() const {
    std::vector<UnitType> types;
    const auto add = [&types](UnitType type) {
        if (std::ranges::find(types, type) == types.end()) types.push_back(type);
    };
    for (const WaveData& wave : spawnManager->GetStageData().Waves) {
        for (const SpawnData& spawn : *wave.Spawns)
            add(spawn.Type);
        if (wave.HasBoss) add(wave.Boss);
    }
    return types;
}

Routine MapController::PreloadUnit() {
    std::vector<UnitType> types = WaveTypes();
    for (const UnitType type : WaveTypes())
        std::ranges::copy(DecideSummonUnit(type), std::back_inserter(types));
    std::ranges::copy(BuriedTypes(mapData), std::back_inserter(types));
    for (const UnitType summoned : {UnitType::Demon, UnitType::DemonLord, UnitType::Nobility, UnitType::Frog,
                                    UnitType::MagicRobot, UnitType::Warrior})
        types.push_back(summoned);
    for (const UnitType type : types) {
        ReadAhead(PathDefine::GetUnitPath(type));
        co_await NextFrame();
    }
}

Routine MapController::PreloadTrap() {
    std::vector<TrapType> owned;
    for (const auto& [type, level] : PlayerData::Instance().data.trapLv)
        owned.push_back(type);
    for (const TrapType type : owned) {
        ReadAhead(PathDefine::GetTrapPath(type));
        co_await NextFrame();
    }
}

void MapController::PreGenerateEffect() {
    EffectManager& effects = EffectManager::Instance();
    effects.PreInstantiateEffect(EffectDefine::EF_DIE, 20);
    effects.PreInstantiateEffect(EffectDefine::EF_HIT_PHYSICAL, 7);
    effects.PreInstantiate<HudText>(EffectDefine::EF_HUD_BLOODSTONE, 20);
}

void MapController::InitMap() {
    field = &GetObject().Add<Field>();
    field->OnTilesReplaced += {this, &MapController::MatchTiles};
    WithFile(MapAddress(), [this] {
        field->Init(mapData);
        CheckWays(*field);
    });
}

void MapController::InitWaves() {
    spawnManager = std::make_shared<SpawnManager>();
    spawnManager->Init(Globality::difficulty, waveData->title, AllowedUnitSetting::OfTheGame(), *waveData);
    waveData->allowedUnitTypes =
        spawnManager->GetStageData().allowedUnitTypes;  // most files name no kinds, so they were drawn
    waveMax = static_cast<int>(spawnManager->GetStageData().Waves.size());
    if (WaveTypes().empty()) throw std::runtime_error("no wave brings anybody");
    ChooseSmallUnit();
}

/// Chooses the kind of enemy that the hero knows as weak. The one that the menu has shown stays if any wave
/// brings it.
void MapController::ChooseSmallUnit() {
    const PlayerData& player = PlayerData::Instance();
    if (!player.IsUnlockSkill(player.GetCurRoleType(), SkillType::FindSmallEnemy)) return;
    const std::vector<UnitType> types = WaveTypes();
    if (std::ranges::find(types, AllAbility::SmallUnit) == types.end()) AllAbility::GenRamdomSmallUnit(types);
}

void MapController::MatchTiles() {
    InitStartPoint();
    MatchPortal();
    for (Unit* unit : battle.crowd.Units())
        unit->pathFinder->MatchTile();
}

/// Places the portal, and makes it small when the map has no nine cells for it.
void MapController::MatchPortal() {
    const Tile* home = field->FindPortalTile();
    if (!home) return;  // the card dungeon has none
    if (!portalPlayer) portalPlayer = Instantiate("Portal_Player", &GetObject()).Find<PortalPlayer>();
    const bool isWhole = std::ranges::all_of(home->ConnectedTiles, [](const TileBase* next) {
        return next && next->tileType == TileType::Portal;
    });
    const float scale = isWhole ? 1.0f : 0.4f;
    portalPlayer->GetObject().SetLocalScale({scale, scale});
    portalPlayer->GetObject().SetLocalPosition(home->LocalPosition());
}

void MapController::InitCameraMove() {
    cameraMove = &FindMainCamera()->GetObject().Add<CameraMove>();
    cameraMove->Init(*field, [this] {
        if (isFinal) return;
        gameModeControl->OnViewOver();
        if (gameModeControl->BeginsWithLoadout()) GetBattlePages().ShowBeginning();
        GameManager::Instance().MatchGuide();
    });
}

void MapController::InitWaterWava() {
    GetObject()
        .AddChild("Surroundings")
        .Add<Surroundings>()
        .Init(*field, GameManager::Instance().chapterTheme);
}

void MapController::InitStartPoint() {
    for (const auto& [character, tiles] : field->StartPoints()) {
        for (Tile* tile : tiles)
            tile->InitStartPointSpawnDirection();
    }
}
