#include "ui/widgets/OnClickPlaySound.h"

#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "engine/base/Log.h"
#include "engine/ui/Button.h"
#include "ui/widgets/UIEventTriggerTool.h"

void OnClickPlaySound::OnCreate() {
    const auto onClick = [self = Ref(this)](const PointerEvent&) {
        if (self) self->PlayUISound();
    };
    UIEventTriggerTool::OnClick(GetObject(), onClick, UIEventTriggerTool::ActionType::Add);
}

void OnClickPlaySound::PlayUISound() const {
    const Button* const button = GetObject().Find<Button>();
    if (button && !button->IsInteractable()) return;
    if (!SoundManager::Instance().IsInit()) return LogWarning("SoundManager no initialize...");
    SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
}
