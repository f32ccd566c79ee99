#pragma once

#include "core/boot/SceneRegistry.h"
#include "engine/time/Tasks.h"

class LoadingView;

/// Starts the game behind the loading page: the save, the answers from outside, the tables, the features;
/// then hands over to the menu, or to the tutorial's battle. Runs again when another save takes the place of
/// the old one.
class Start final : public Component {
public:
    void OnCreate() override;

private:
    Routine InitGameSvc();
    void AddLoadingView();
    Task<> LoadSave();
    void LoadData();
    void MatchRemoteSettings();
    Task<> LoadTables();
    Task<> AskToRetry(std::string text);
    void InitManagers();
    void MatchFirstRun();
    Routine UpdateProgress();
    void JumpScene();

    bool IsOutsideDone() const;

    Ref<LoadingView> loadingView;  // none until the page has opened
    bool isLoadDataOver = false;   // the open id has come, or nobody waits for it any more
    bool isWaitToJump = false;     // all has started
};

/// The scene of the start.
struct StartScene {
    static constexpr std::string_view Address = "Start";
    static void Build(Scene& scene);
};
REGISTER_SCENE(StartScene);
