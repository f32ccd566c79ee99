#include "core/boot/ProgramLife.h"

#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "engine/sound/SoundSource.h"
#include "engine/system/Input.h"
#include "services/facade/SDKListener.h"

void ProgramLife::OnFrame() {
    saveWarning.Watch();
    for (const InputEvent& event : Input::Events()) {
        const bool isLeft = event.kind == InputKind::Background || event.kind == InputKind::Quit;
        if (isLeft) PlayerData::Instance().SaveBeforeLeaving();
        if (isLeft || event.kind == InputKind::Foreground) SuspendSound(isLeft);
        if (event.kind != InputKind::Foreground) continue;
        TimerSvc::Instance().OnReturnFromBackground();
        SDKListener::OnForeground();
    }
}
