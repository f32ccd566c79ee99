#include "menu/home/MenuEntry.h"

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "engine/ui/Button.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotItem.h"
#include "ui/pages/GUIManager.h"

void MenuEntry::OnCreate() {
    if (auto* button = GetObject().FindInChildren<Button>())
        button->onClick.Listen(*this, [this] { Open(); });
}

void MenuEntry::MatchUnlock() {
    if (feature != Feature::None) GetObject().SetActive(Tools::IsUnlockFunction(feature));
}

void MenuEntry::Open() const {
    if (marksSeen) {
        PlayerData::Instance().AddReadFunc(feature);
        RedDotSystem::Instance().UpdateRedDotState(GetObject().Get<RedDotItem>().redKey);
    }
    if (page != UIName::None) GUIManager::Instance().ShowUI(page);
    if (!report.empty()) SocialManager::Instance().LogEvent("Game_UI", report);
    if (!pageType.empty()) DTLogEvent::Logui_enter({pageType});
}
