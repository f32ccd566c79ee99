#include "menu/MenuEntry.h"

#include "core/Tools.h"
#include "engine/ui/Button.h"
#include "ui/GUIManager.h"

void MenuEntry::OnCreate() {
    Button* button = GetObject().FindInChildren<Button>();
    if (button && page != UIName::None)
        button->onClick.Listen(*this, [this] { GUIManager::Instance().ShowUI(page); });
    if (function != 0 && !Tools::IsUnlockFunction(function)) GetObject().SetActive(false);
}
