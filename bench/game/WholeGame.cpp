#include "bench/game/WholeGame.h"

#include <algorithm>
#include <stdexcept>

#include "bench/game/LongTimePlayer.h"
#include "core/boot/SceneRegistry.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/FrameLoop.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Singleton.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Template.h"
#include "engine/system/Preferences.h"
#include "engine/system/Window.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "menu/MenuView.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"

WholeGame::WholeGame(Window* window) : window(window) {
    SetLogLevel(LogLevel::Warning);
    End();
    GameRandom().Seed(1);
    Preferences::RemoveAll();
    DataManager::Instance().Init();
    PlayerData& player = PlayerData::Instance();
    player.Init();
    GuideView::SkipLessons();
    PlayForYears(player.data);
    player.Save();
    player.SaveNow();
    End();
    ForgetTemplates();
}

WholeGame::~WholeGame() {
    End();
    Preferences::RemoveAll();
}

void WholeGame::End() {
    scene.Clear();
    EndAllSequences();
    KillAllTweens();
    EndSingletons();
}

void WholeGame::Start() {
    OpenScene("Start");
    RunAndDraw(2);
    RunUntilOpen(UIName::MenuView);
    RunAndDraw(1);
}

void WholeGame::ClearHome() {
    for (bool wasCovered = true; std::exchange(wasCovered, false);) {
        for (int frame = 0; frame < 30; ++frame)
            RunFrame();
        for (const PageRow& page : PageTable) {
            if (page.name == UIName::MenuView || !IsOpen(page.name)) continue;
            UIManager::Instance().ClosePage(page.name);
            wasCovered = true;
        }
    }
    MenuView::menuIndex = 0;
    MenuView::Find()->OnWorldClick();
}

void WholeGame::RunFrame() {
    RunFrameOf(scene, 1.0 / 60.0);
}

void WholeGame::Draw() {
    if (!window) return;
    DrawEverything();
    window->Present();
}

void WholeGame::RunAndDraw(int frames) {
    for (int frame = 0; frame < frames; ++frame)
        RunFrame();
    Draw();
}

void WholeGame::RunUntilOpen(UIName page) {
    for (int frame = 0; !IsOpen(page); ++frame) {
        if (frame == 1000) throw std::runtime_error(std::string(NameOf(page)) + " doesn't open");
        RunFrame();
    }
}

bool WholeGame::IsOpen(UIName page) {
    return UIManager::IsLaunch() && UIManager::Instance().IsOpen(page);
}

void WholeGame::Press(UIName page, std::string_view button) {
    if (IsOpen(page)) UIManager::Instance().GetPage(page)->FindBelow(button)->Get<Button>().Click();
}

/// Is true for pages that can open over the home window. The home window itself is open already, and the
/// guide's page would begin a lesson.
bool WholeGame::OpensOverHome(UIName page) {
    return page != UIName::MenuView && page != UIName::GuideView &&
           std::ranges::count(PagesOfLevels, page) + std::ranges::count(PagesOfEndlessRuns, page) == 0;
}

void WholeGame::ShowWithExample(UIName page) {
    GUIManager::Instance().ShowUI(page, [](Object& opened) {
        if (auto* shown = opened.Find<BaseWindow>()) shown->ShowExample("");
    });
    RunFrame();
    RunFrame();
}
