#include "menu/MenuScene.h"

#include "battle/units/ActorManager.h"
#include "core/sound/SoundContainer.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Template.h"
#include "menu/unlocks/FunctionUnlock.h"
#include "meta/shop/window/ShopView.h"
#include "online/mail/VideoMailControler.h"
#include "ui/common/AboveTopCanvasManager.h"
#include "ui/common/LoadingView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

void MenuScene::Build(Scene& scene) {
    scene.Create("Main Camera").Add<Camera>();
    scene.Create("Menu").Add<Menu>();
    scene.Create("VideoMail").Add<VideoMailControler>();
}

void Menu::OnCreate() {
    SoundManager::Instance().Init(SoundContainer::Game());
    DataManager::Instance().Init();
    GUIManager::Instance().Init();
    LoadingView::Cover();
    CallGuarded("AboveTopCanvas", [] { AboveTopCanvasManager::Instance(); });
    FunctionUnlock::Instance().Initialization();
    OpenHome();
    GameManager::Instance().SetTimeScale(1.0f);
    ActorManager::Instance().Init();
    MatchSound();
    (void)ReadTrapsAhead();
}

/// Nothing goes on without the home window. When it can't be made, the player hears which file is damaged,
/// and can try again.
Routine Menu::OpenHome() {
    const PageBean& home = *UIManager::Instance().GetPageBean(UIName::MenuView);
    while (true) {
        GUIManager::Instance().ShowUI(UIName::MenuView, [](Object& page) {
            page.SetSiblingIndex(0);
            ShopView::DetectShopUpdate(true);
            LoadingView::Uncover();
        });
        co_await Until([&home] { return !home.isLoading; });
        if (home.pageGo) co_return;
        co_await LoadingView::AskAboutDamage(ForgetUnreadableTemplates());
    }
}

void Menu::MatchSound() {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    SoundManager& sounds = SoundManager::Instance();
    sounds.SetBGMVolume(data.isMusicOn ? 1.0f : 0.0f);
    sounds.SetSoundVolume(data.isSoundOn ? 1.0f : 0.0f);
}

Task<> Menu::ReadTrapsAhead() {
    for (const TrapType trap : std::vector(PlayerData::Instance().data.equipTraps)) {
        co_await NextFrame();
        LoadTemplate(PathDefine::GetTrapPath(trap));
    }
}
