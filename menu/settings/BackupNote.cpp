#include "menu/settings/BackupNote.h"

#include "services/account/CloudCopy.h"

void BackupNote::OnFrame() {
    const bool isHeld = CloudCopy::IsHeld();
    if (isShownAsHeld == isHeld) return;
    isShownAsHeld = isHeld;
    Text& text = GetObject().Get<Text>();
    text.SetTerm(isHeld ? "Setting_NotBackedUp" : "Setting_Linked");
    text.color = isHeld ? held : linked;
}
