#include "battle/map/waves/GameWaveList.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/waves/SpawnController.h"
#include "battle/map/waves/SpawnManager.h"
#include "core/EventCenter.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/Globality.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "ui/UIEvent.h"

namespace {

constexpr float FirstWaveSeconds = 0.2f;
constexpr float BounceSeconds = 0.2f;  // after a wave has come; none can be called meanwhile
constexpr float RagingTime = 1.0f;     // between two waves that the fight button calls
constexpr float PressTime = 1.0f;
constexpr int MostRageLook = 5;

float ShareOf(float part, float whole) {
    return whole > 0.0f ? std::clamp(part / whole, 0.0f, 1.0f) : 0.0f;
}

}  // namespace

void GameWaveList::Init() {
    s_PreWave = 0;
    GameManager::Instance().rageLevel = 0;
}

void GameWaveList::DoPlay() {
    if (step != Step::None || MapController::Instance().waveNum > 0) return;
    isPlayAnim = true;
    step = Step::March;
    stepSeconds = waveTime = FirstWaveSeconds;
}

void GameWaveList::CallNextWave() {
    const MapController& battle = MapController::Instance();
    if (battle.waveNum >= battle.waveMax) return;
    needRage = true;
    PlaySpeedNextWave();
}

void GameWaveList::PlayNext(float seconds, bool isEarly) {
    const MapController& battle = MapController::Instance();
    if (isPlayAnim) return;
    onMarch();
    if (battle.waveNum >= battle.waveMax) return;
    marchFrom = MarchShare();
    isPlayAnim = true;
    isSpeed = isEarly;
    step = Step::March;
    stepSeconds = waveTime = seconds;
    waveTimeCount = 0.0f;
}

void GameWaveList::PlayNextWave(bool isEarly) {
    PlayNext(nextWaveTime + Globality::WaveTime, isEarly);
    isPlayAnim = false;  // the player can still call this wave earlier
}

// ---- The fight button

void GameWaveList::ShowBar() {
    if (GameManager::Instance().GameState() != GameStateStruct::Gaming || isPressed) return;
    isPressed = true;
    pressSeconds = 0.0f;
}

void GameWaveList::HideBar() {
    isPressed = false;
}

void GameWaveList::OnStopClick() {
    isPressed = false;
    isRaging = false;
    ragingTimeCount = RagingTime;
}

// ---- What the page shows

float GameWaveList::PressShare() const {
    return isPressed ? ShareOf(pressSeconds, PressTime) : 0.0f;
}

std::string GameWaveList::WaveText() const {
    const MapController& battle = MapController::Instance();
    return std::to_string(std::clamp(battle.waveNum, 1, std::max(battle.waveMax, 1))) + "/" +
           std::to_string(battle.waveMax);
}

float GameWaveList::WaveShare() const {
    return ShareOf(waveTimeCount, waveTime);
}

float GameWaveList::MarchShare() const {
    return step == Step::March ? Lerp(marchFrom, 1.0f, WaveShare()) : 0.0f;
}

float GameWaveList::RageShare() const {
    return ShareOf(rageSeconds, Globality::RageDelay);
}

int GameWaveList::RageLook() const {
    return std::clamp(GameManager::Instance().rageLevel - 1, 0, MostRageLook);
}

std::vector<GameWaveList::PreviewItem> GameWaveList::GetPreview(int waveNumber) {
    const std::vector<WaveData>& waves = MapController::Instance().spawnManager->GetStageData().Waves;
    if (waveNumber < 1 || waveNumber > static_cast<int>(waves.size())) return {};
    const WaveData& wave = waves[static_cast<std::size_t>(waveNumber - 1)];
    std::vector<PreviewItem> items;
    for (const SpawnData& spawn : *wave.Spawns) {
        auto item = std::ranges::find(items, spawn.Type, &PreviewItem::type);
        if (item == items.end()) item = items.insert(item, {spawn.Type, 0, false});
        item->count += std::max(spawn.Count, 1);
    }
    if (wave.HasBoss) items.push_back({wave.Boss, 1, true});
    return items;
}

// ---- Time

void GameWaveList::OnFrame() {
    const GameManager& game = GameManager::Instance();
    if (game.GameState() != GameStateStruct::Gaming) return;
    const float seconds = game.DeltaTime();
    RunRage(seconds);
    RunRaging(seconds);
    if (step == Step::None) return;
    stepSeconds -= seconds;
    waveTimeCount += seconds;
    if (stepSeconds > 0.0f) return;
    if (step == Step::March) return OnArrival();
    step = Step::None;
    isPlayAnim = false;
    PlayNextWave(isSpeed);
}

void GameWaveList::OnArrival() {
    isPlayAnim = true;
    step = Step::Bounce;
    stepSeconds += BounceSeconds;  // the time by which the frame was too long counts
    DoSpawn();
    if (isRaging || isSpeed) ReportEarlyRelease();
    OnWaveStart();
}

void GameWaveList::DoSpawn() {
    MapController& battle = MapController::Instance();
    Object& wave = battle.GetObject().AddChild("Wave " + std::to_string(battle.waveNum + 1));
    SpawnController& spawner = wave.Add<SpawnController>();
    spawner.Init(battle, battle.waveNum);
    nextWaveTime = spawner.GetSpawnTime();
    if (battle.waveNum != 0 && (needRage || isRaging)) DoRage();
    needRage = false;
    battle.OnNextWaveStart();
    ++battle.waveNum;
    spawner.PreSpawnMonster();
}

/// Pays for an early call and angers the next waves. The wave that was called has its rage already.
void GameWaveList::DoRage() {
    MapController::Instance().PayEarlyCall();
    onRage();
    GameManager& game = GameManager::Instance();
    ++game.rageCount;
    ++game.rageLevel;
    rageSeconds = Globality::RageDelay;
    SoundManager::Instance().PlayUISound(SoundDefine::rage_and_equip);
}

void GameWaveList::ReportEarlyRelease() const {
    ++s_PreWave;
    DTLogEvent::Loglevel_ing(DTLogEvent::level_ing::earlyrelease,
                             {std::to_string(MapController::Instance().waveNum)});
    EventCenter::Broadcast(UIEvent::NoobSevenDays_RaelyRelease);
    AchievementSystem::CheckAchievements(
        LogicType::innerFightAction,
        AchievementSystem::InnerFightActionLogicStruct{
            .innerFightActionType = AchievementSystem::InnerFightActionType::earlyRelease});
}

void GameWaveList::RunRage(float seconds) {
    if (rageSeconds <= 0.0f) return;
    rageSeconds -= seconds;
    if (rageSeconds <= 0.0f) GameManager::Instance().rageLevel = 0;
}

void GameWaveList::RunRaging(float seconds) {
    const MapController& battle = MapController::Instance();
    if (battle.waveNum >= battle.waveMax) return OnStopClick();  // no wave is left to call
    if (isPressed && !isRaging) {
        pressSeconds += seconds;
        isRaging = pressSeconds >= PressTime;
    }
    if (!isRaging) return;
    ragingTimeCount += seconds;
    if (ragingTimeCount < RagingTime) return;
    PlaySpeedNextWave();
    ragingTimeCount = 0.0f;
}
