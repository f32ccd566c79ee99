#include "tests/TestGame.h"

#include "core/Singleton.h"
#include "core/remote/RemoteSettings.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/system/Languages.h"
#include "engine/system/Preferences.h"
#include "ui/guide/GuideView.h"

TestGame::TestGame() {
    EndSingletons();
    ForgetRemoteConfig();
    Preferences::RemoveAll();
    if (Languages::Codes().empty()) Languages::Load();
    DeviceClock::Stop(Start);
    TimerSvc::serverTime = 0.0;
}

TestGame::~TestGame() {
    Clear();
    EndSingletons();
    DeviceClock::Resume();
}

void TestGame::BeginPlaying() {
    PlayerData::Instance().Init();
    GuideView::SkipLessons();
    DataManager::Instance().Init();
    TimerSvc::Instance().InitSvc();
    PassTime(0.0);
}

void TestGame::PassTime(double milliseconds) {
    DeviceClock::Turn(milliseconds);
    TimerSvc::Instance().OnReturnFromBackground();
    RunFrames(2);
}
