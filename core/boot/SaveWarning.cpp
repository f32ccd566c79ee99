#include "core/boot/SaveWarning.h"

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "engine/system/Preferences.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

constexpr double WarningSeconds = 60.0;

bool IsFighting() {
    return GameManager::Instance().GameState() == GameStateStruct::Gaming;
}

/// Returns whether a warning can be shown now. While the scene changes, it would vanish with the old one, and
/// it must not replace another question.
bool MayInterrupt() {
    if (!UIManager::IsLaunch()) return false;
    const UIManager& pages = UIManager::Instance();
    return pages.GetPageBean(UIName::ConfirmView) && !pages.IsOpen(UIName::ConfirmView) &&
           !pages.IsOpen(UIName::LoadingView);
}

}  // namespace

void SaveWarning::Watch() {
    const bool isFailing = Preferences::IsFailing();
    wasMended |= Preferences::TakeMended();
    if ((!isFailing && !hasWarned && !wasMended) || !MayInterrupt()) return;
    if (!isFailing) {
        GUIManager::Instance().ShowTipViewByI2(wasMended ? "Save_Mended" : "Save_SafeAgain");
        *this = {};
    } else if (Time().realNow >= nextWarning || (wasInBattle && !IsFighting())) {
        Warn();
    }
}

/// During a battle only a line is shown, which doesn't cover it. The question follows when the battle has
/// ended.
void SaveWarning::Warn() {
    hasWarned = true;
    wasInBattle = IsFighting();
    nextWarning = Time().realNow + WarningSeconds;
    if (wasInBattle) return GUIManager::Instance().ShowTipViewByI2("Save_Failing");
    GUIManager::Instance().ShowConfirmView(Languages::Translate("Save_FailingQuestion"), [this] {
        PlayerData::Instance().SaveNow();
        nextWarning = 0.0;
    });
}
