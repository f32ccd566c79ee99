#include "tests/TestPlayer.h"

#include "core/time/TimerSvc.h"
#include "data/formulas/AllAbility.h"
#include "data/tables/DataManager.h"
#include "engine/base/Random.h"
#include "engine/system/Preferences.h"

TestPlayer::TestPlayer(std::string stored) {
    if (!stored.empty()) Preferences::SetText("PLAYER_DATA", std::move(stored));
    GameRandom().Seed(1);
    SetClock(TestGame::Start);
    Restart();
}

TestPlayer::~TestPlayer() {
    AllAbility::Reset();
    ModeBuff::Reset();
    VideoBuff::Reset();
}

std::string TestPlayer::Stored() {
    scene.RunFrames(1);
    return Preferences::GetText("PLAYER_DATA");
}

void TestPlayer::Restart() {
    scene.RunFrames(1);
    EndSingletons();
    DataManager::Instance().Init();
    PlayerData::Instance().Init();
    PlayerData::Instance().ResetCache();
}

void TestPlayer::SetClock(double milliseconds) {
    TimerSvc::serverTime = milliseconds;
}
