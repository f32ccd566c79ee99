#include "ui/badges/RedDotOnButtonClick.h"

#include "engine/base/Log.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

void RedDotOnButtonClick::OnCreate() {
    auto* button = GetObject().Find<Button>();
    if (!button) return LogError(GetObject().name + " has a RedDotOnButtonClick, but no button");
    button->onClick.Listen(*this, [this] {
        if (!RedDotDataMgr::SetFlag(redDotRoot_read, true))
            LogError("there is no badge flag " + redDotRoot_read);
        RedDotSystem::Instance().UpdateRedDotState(redDOtRoot);
    });
}
