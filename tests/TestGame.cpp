#include "tests/TestGame.h"

#include "core/boot/SceneRegistry.h"
#include "core/remote/RemoteSettings.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/base/Singleton.h"
#include "engine/system/Languages.h"
#include "engine/system/Preferences.h"
#include "engine/time/Tasks.h"
#include "engine/time/Tween.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/UIManager.h"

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

void TestGame::Restart(const std::function<void()>& beforeStart) {
    while (RootCount() > 0)  // persistent objects, too, since they know rows of the tables
        Root(0).DestroyNow();
    RunDestructions();
    EndAllSequences();
    KillAllTweens();
    EndSingletons();
    if (beforeStart) beforeStart();
    OpenScene("Start");
    for (int frame = 0;
         frame < 1000 && !(UIManager::IsLaunch() && UIManager::Instance().IsOpen(UIName::MenuView)); ++frame)
        RunFrames(1);
    RunSeconds(0.3f);
}
