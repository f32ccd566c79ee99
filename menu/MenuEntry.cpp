#include "menu/MenuEntry.h"

#include "core/Tools.h"
#include "engine/ui/Button.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"

void MenuEntry::OnCreate() {
    Button* button = GetObject().FindInChildren<Button>();
    if (button && page != UIName::None) button->onClick.Listen(*this, [this] { Open(); });
    if (function != 0 && !Tools::IsUnlockFunction(function)) GetObject().SetActive(false);
    if (page == UIName::AchievementView && !AchievementSystem::isUnlock) GetObject().SetActive(false);
}

void MenuEntry::Open() const {
    GUIManager::Instance().ShowUI(page);
    if (!report.empty()) SocialManager::Instance().LogEvent("Game_UI", report);
}
