#include "core/state/GameManager.h"

#include <algorithm>
#include <stdexcept>

#include "battle/map/controller/MapController.h"
#include "core/delog.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"

namespace {

template <class Key>
int CountOf(const OrderedMap<Key, int>& counts, Key key) {
    const int* count = counts.Find(key);
    return count ? *count : 0;
}

}  // namespace

// ---- The state and its time

// Written here, so that files that only use the singleton need not compile the members' types.
GameManager::GameManager() = default;
GameManager::~GameManager() {
    pauseHolds.reset();  // a PauseHold that still exists then has nothing to resume
}

void GameManager::SetGameState(GameStateStruct state) {
    gameState = state;
    if (state == GameStateStruct::Over) DropHolds();
    StateEvents(state)();
}

bool GameManager::IsPause() const {
    return TimeScale() <= 0.0f;
}
bool GameManager::GameRunning() const {
    return !IsPause() && gameState == GameStateStruct::Gaming;
}
bool GameManager::IsInLevel() const {
    return MapController::FindInstance() != nullptr;
}
float GameManager::TimeScale() const {
    return Time().Scale();
}
float GameManager::DeltaTime() const {
    return Time().delta;
}

void GameManager::SetTimeScale(float scale) {
    Time().SetScale(*pauseHolds > 0 ? 0.0f : scale);
    delog::ColorLog(LogColor::Yellow, "时间缩放修改:" + NumberText(Time().Scale()));
}

float GameManager::GetSpeedByType(SpeedType speed) {
    switch (speed) {
        case SpeedType::one:
            return 1.0f;
        case SpeedType::two:
            return 2.0f;
        case SpeedType::four:
            return 4.0f;
    }
    LogError("Type Error");
    return 1.0f;
}

void GameManager::DownTimeScale(bool isDown) {
    if (!IsPause()) SetTimeScale(isDown ? DOWN_TIMESCALE : GetSpeedByType(nowSpeedType));
}

void GameManager::ChooseSpeed(SpeedType speed) {
    nowSpeedType = speed;
    SetTimeScale(GetSpeedByType(speed));
}

// ---- Pausing

PauseHold GameManager::HoldPause() {
    if (gameState == GameStateStruct::Over) return {};
    PauseHold hold(pauseHolds);
    SetTimeScale(0.0f);
    return hold;
}

void GameManager::SetPlayerPause(bool isPaused) {
    const bool hasBegun = gameState == GameStateStruct::Gaming || gameState == GameStateStruct::MapChange;
    playerPause = isPaused && hasBegun ? HoldPause() : PauseHold();
}

void GameManager::DropHolds() {
    pauseHolds = std::make_shared<int>();
    ChooseSpeed(SpeedType::one);
}

// ---- Hearts and shield

void GameManager::SetHeart(int value) {
    heart = std::clamp(value, 0, std::max(0, AllAbility::Heart()));
}
void GameManager::SetShield(int value) {
    shield = std::max(0, value);
}

void GameManager::AddHeart(int value) {
    SetHeart(heart + value);
    OnHeartChangeEvent(value);
}

void GameManager::LoseHeart(int value) {
    if (shield > 0) {
        const int absorbed = std::min(shield, value);
        SetShield(shield - absorbed);
        OnShieldChangeEvent(absorbed);
        value -= absorbed;
        if (value <= 0) return;
    }
    SetHeart(heart - value);
    OnHeartChangeEvent(value);
}

// ---- Counters of this battle

int GameManager::GetTrapBuildCount(TrapType trap) const {
    return CountOf(trapBuildCountDict, trap);
}
void GameManager::TrapBuildCountRise(TrapType trap) {
    ++trapBuildCountDict[trap];
}

void GameManager::TrapBuildCountReduce(TrapType trap) {
    if (int* count = trapBuildCountDict.Find(trap)) --*count;
}

void GameManager::SetTrapCount(TrapType trap, int count) {
    if (int* known = trapBuildCountDict.Find(trap)) *known = count;
}

void GameManager::UnitTypeCountRise(UnitType unit) {
    ++unitType_count[unit];
    AchievementSystem::CheckAchievements(LogicType::innerUnit);
}

void GameManager::UnitTypeCountReduce(UnitType unit) {
    if (int* count = unitType_count.Find(unit)) --*count;
}

void GameManager::TrapUltimateCCRise(TrapType trap) {
    ++tpUltimateCout[trap];
}

void GameManager::TrapUltimateCCReduce(TrapType trap) {
    if (int* count = tpUltimateCout.Find(trap)) *count = std::max(0, *count - 1);
}

int GameManager::GetTrapUpgradeUltimateCCValue(TrapType trap) const {
    return CountOf(tpUltimateCout, trap);
}

bool GameManager::CanUpgradeUltimateCC(TrapType trap) const {
    return !tpUltimateCout.Has(trap) || CountOf(tpUltimateCout, trap) < AllAbility::MaxCountUltimateCC();
}

void GameManager::ClearnLevelTrapCache() {
    trapBuildCountDict.Clear();
    tpUltimateCout.Clear();
}

void GameManager::ClearnLevelUnitCache() {
    unitType_count.Clear();
}

// ---- The cards of an endless run

void GameManager::PushCardBag(TrapType trap, int count) {
    if (count > 0) challengeCardBag[trap] += count;
}

void GameManager::ConsumeCardBag(TrapType trap, int count) {
    if (count < 1) throw std::invalid_argument("no cards to consume");
    int* held = challengeCardBag.Find(trap);
    if (!held || *held < count) throw std::out_of_range("more cards than the bag holds");
    *held -= count;
    if (*held < 1) challengeCardBag.Remove(trap);
}

void GameManager::SellCardBag(TrapType trap, int count) {
    ConsumeCardBag(trap, count);
    bloodStone = AddSaturating(bloodStone, CardRefund(trap, count));
}

int GameManager::CardPrice(TrapType trap) {
    const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap);
    return CalcUtility::GetChallengeTrapGold(
        row ? CalcUtility::GetTrapGradePropertyInSheet(trap, row->chanllengeGold) : 0);
}

int GameManager::CardRefund(TrapType trap, int count) {
    constexpr float share = 0.8f;
    return Truncate(static_cast<float>(count * CardPrice(trap)) * share);
}

bool GameManager::TrapHasTry(TrapType trap) const {
    return std::any_of(tryTrapDatas.begin(), tryTrapDatas.end(),
                       [trap](const TryTrapData& lent) { return lent.trapType == trap; });
}

// ---- The tutorial

void GameManager::MatchGuide() {
    if (!isGuide) return;
    const Object* page = GUIManager::Instance().GetUI(UIName::GuideView);
    if (GuideView* guide = page ? page->Find<GuideView>() : nullptr) guide->DoGuideStep();
}

void GameManager::GuideOver() {
    needGuide = false;
    isGuide = false;
}

// ---- The start of a battle

void GameManager::GameInit() {
    // This comes before the battle's modifiers are gathered, because they may put free barricades into the
    // bag.
    static_cast<BattleValues&>(*this) = {};
    DropHolds();
    AllAbility::Load();
    bloodStone = AllAbility::BloodStone();
    SetHeart(AllAbility::Heart());
    SetShield(AllAbility::RoleShield());
    isUnlockSpeedFour = PlayerData::Instance().GetTotalMonthlyCardBonusValue().unLockSpeedFour;
}
