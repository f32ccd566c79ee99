#include "core/update/Loading.h"

#include <algorithm>
#include <cstdio>

#include "core/remote/ServiceAddresses.h"
#include "core/update/LoadDll.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/system/Http.h"
#include "engine/system/Input.h"
#include "services/platform/Platform.h"

namespace {

constexpr float FirstRetrySeconds = 1.0f;
constexpr float LongestRetrySeconds = 60.0f;
constexpr float FileSeconds = 300.0f;

bool IsReachable() {
    return Platform::Instance().device->IsReachable();
}

}  // namespace

std::string Loading::GetSizeToMB(std::int64_t bytes) {
    char text[48];
    std::snprintf(text, sizeof text, "%.2fMB", static_cast<float>(bytes) / 1024.0f / 1024.0f);
    return text;
}

void Loading::Quit() {
    Input::Push({.kind = InputKind::Quit});
}

void Loading::OnCreate() {
    LastNet = IsReachable();
    serverAddress = ServiceAddresses::Game().content;
    folder = Platform::folder / "content";
}

void Loading::OnStart() {
    if (Hot) {
        SetAddress();
    } else {
        EnterGame();
    }
}

void Loading::OnFrame() {
    const bool isReachable = IsReachable();
    if (std::exchange(LastNet, isReachable) == isReachable) return;
    if (isReachable) {
        ReconnectNet();
        TryAgin();
        return Log("流量 OR  WIFI");
    }
    if (m_HotState == HotState::Download) {
        m_HotState = HotState::StopDownload;
        ++run;
    }
    DisconnectNet();
    LogError("网络链接未打开");
}

void Loading::TryAgin() {
    switch (m_HotState) {
        case HotState::None:
            break;
        case HotState::Version:
            SetAddress();
            break;
        case HotState::Hash:
        case HotState::Json:
            DoUpdateAddressadble();
            break;
        case HotState::Download:
        case HotState::StopDownload:
            StartDownLoad();
            break;
    }
}

bool Loading::Begin(HotState step) {
    m_HotState = step;
    ++run;
    if (!IsReachable()) DisconnectNet();
    return IsReachable();
}

void Loading::SetAddress() {
    if (Begin(HotState::Version)) DoUpdateAddressadble();
}

Routine Loading::DoUpdateAddressadble() {
    if (!Begin(HotState::Hash)) co_return;
    if (!serverAddress.empty()) {
        const int ownRun = run;
        const HttpReply reply = co_await Http::Get(serverAddress + ContentCatalog::FileName);
        if (run != ownRun) co_return;
        if (!reply.IsOk()) {
            VerionCheckError(reply.error);
            LogError("版本检测失败:" + reply.error);
            co_return;
        }
        if (!UpdateCatalog(reply.body)) co_return;
    }
    Log("热更资源总大小: " + GetSizeToMB(totalBytes));
    if (updateFiles.empty()) {
        Log("没有检测到更新 - 无需下载");
        EnterGame();
    } else {
        ResourceSize(totalBytes);
        StartDownLoad();
    }
}

bool Loading::UpdateCatalog(const std::string& text) {
    m_HotState = HotState::Json;
    try {
        updateFiles = ContentCatalog::Read(text).MissingIn(folder);
    } catch (const std::exception& problem) {
        LogError(std::string("版本更新失败:") + problem.what());
        VerionUpdateError(problem.what());
        return false;
    }
    totalBytes = loadedBytes = 0;
    for (const ContentFile& file : updateFiles)
        totalBytes += file.size;
    return true;
}

void Loading::StartDownLoad() {
    if (Begin(HotState::Download)) DownLoad();
}

Routine Loading::DownLoad() {
    const int ownRun = run;
    float retrySeconds = FirstRetrySeconds;
    while (!updateFiles.empty()) {
        ShowProgress();
        const ContentFile file = updateFiles.back();
        const HttpReply reply = co_await Http::Get(serverAddress + file.name, FileSeconds);
        if (run != ownRun) co_return;
        if (reply.IsOk() && ContentCatalog::Store(folder, file, reply.body)) {
            loadedBytes += file.size;
            updateFiles.pop_back();
            continue;
        }
        LogError("下载失败 - 重新尝试下载");
        co_await RealSeconds(retrySeconds);
        if (run != ownRun) co_return;
        retrySeconds = std::min(2.0f * retrySeconds, LongestRetrySeconds);
    }
    ShowProgress();
    EnterGame();
}

void Loading::ShowProgress() {
    DowonloadPercent(totalBytes > 0 ? static_cast<float>(loadedBytes) / static_cast<float>(totalBytes)
                                    : 1.0f);
    updateText->SetText("下载进度:" + GetSizeToMB(loadedBytes) + "/" + GetSizeToMB(totalBytes));
}

void Loading::EnterGame() {
    Log("进入游戏");
    GetScene().Create("LoadDll").Add<LoadDll>();
    GetObject().Destroy();
}
