#include "menu/settings/VersionCanvas_Test.h"

#include "core/remote/Version.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"

void VersionCanvas_Test::OnCreate() {
    GetObject().MakePersistent();
    txt_version = &GetObject().Child(0).Get<Text>();
    txt_version->SetText("");
}

void VersionCanvas_Test::OnFrame() {
    if (isSetVersion || !DataManager::Instance().IsInit()) return;
    isSetVersion = true;
    txt_version->SetText(std::string(GameVersion) + (GameManager::Instance().abControl != 0 ? ".B" : ".A"));
}
