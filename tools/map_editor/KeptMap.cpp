#include "tools/map_editor/KeptMap.h"

#include <filesystem>
#include <utility>

#include "engine/base/Log.h"
#include "engine/system/PreferencesFile.h"
#include "services/platform/Platform.h"
#include "ui/pages/GUIManager.h"

namespace {

std::string PathOf(const char* name) {
    return (Platform::folder / name).string();
}
std::string OwnPath() {
    return PathOf("map_editor.sqlite");
}

}  // namespace

KeptMap::KeptMap() = default;
KeptMap::~KeptMap() = default;

bool KeptMap::Open() {
    if (Platform::folder.empty()) return false;
    try {
        file = std::make_unique<PreferencesFile>(OwnPath());
        if (!file->Values().empty()) return true;
        for (const char* key : {BackupKey, PathKey})
            Set(key, PreferencesFile::ReadText(PathOf("save.sqlite"), key));
    } catch (const std::exception& problem) {
        LogWarning(OwnPath() + ": " + problem.what());
    }
    return file != nullptr;
}

std::string KeptMap::Get(const std::string& key) const {
    return file ? PreferencesFile::TextOf(file->Values(), key) : std::string();
}

void KeptMap::Set(const std::string& key, const std::string& text) {
    if (!file) return;
    try {
        (void)file->Write({{key, std::make_shared<const std::string>(text)}}, false);
        isFailing = false;
    } catch (const std::exception& problem) {
        LogWarning(OwnPath() + ": " + problem.what());
        if (!std::exchange(isFailing, true)) GUIManager::Instance().ShowTipViewByI2("Editor_KeepingFails");
    }
}

std::string KeptMap::ReadMap() {
    return Platform::folder.empty() ? std::string() : PreferencesFile::ReadText(OwnPath(), BackupKey);
}
