#pragma once

#include "core/boot/SceneRegistry.h"
#include "engine/time/Tasks.h"

class LoadingView;

/// Starts the game behind the loading page: the save, the network's answers, the tables, the features. Then
/// it opens the menu, or the tutorial's battle. It runs again when another save replaces the old one.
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
    void InitManagers();
    void MatchFirstRun();
    Routine UpdateProgress();
    void JumpScene();

    bool IsOutsideDone() const;

    Ref<LoadingView> loadingView;
    bool isLoadDataOver = false;  // the open id has come, or is no longer waited for
    bool isWaitToJump = false;    // everything has started
};

/// The scene in which the game starts.
struct StartScene {
    static constexpr std::string_view Address = "Start";
    static void Build(Scene& scene);
};
REGISTER_SCENE(StartScene);
