#pragma once

#include "core/update/ContentCatalog.h"
#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Text.h"

/// The launcher's page: updates the downloadable content, and stops and resumes with the network. The game's
/// own start doesn't use it.
class Loading final : public Component {
public:
    enum class HotState { None, Version, Hash, Json, Download, StopDownload };

    static std::string GetSizeToMB(std::int64_t bytes);

    void StartDownLoad();
    /// Repeats the current step.
    void TryAgin();
    HotState GetHotState() const { return m_HotState; }
    static void Quit();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

    bool Hot = true;            // false: skips the update
    std::string serverAddress;  // ends with a slash; when it is empty, there is nothing to update
    std::filesystem::path folder;

    CallBack<const std::string&> VerionCheckError;
    CallBack<const std::string&> VerionUpdateError;
    CallBack<std::int64_t> ResourceSize;
    CallBack<float> DowonloadPercent;
    CallBack<> DisconnectNet;
    CallBack<> ReconnectNet;

private:
    /// Begins a step and ends the one before. Returns false when there is no network.
    bool Begin(HotState step);
    void SetAddress();
    Routine DoUpdateAddressadble();
    bool UpdateCatalog(const std::string& text);
    Routine DownLoad();
    void ShowProgress();
    void EnterGame();

    HotState m_HotState = HotState::None;
    int run = 0;  // counts the steps; a routine of an earlier step stops when it sees another number
    bool LastNet = true;
    std::vector<ContentFile> updateFiles;  // still to be downloaded
    std::int64_t totalBytes = 0;
    std::int64_t loadedBytes = 0;
    Ref<Text> updateText;

    FIELDS(Loading, updateText, Hot);
};
REGISTER_COMPONENT(Loading);
