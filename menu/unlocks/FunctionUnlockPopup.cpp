#include "menu/unlocks/FunctionUnlockPopup.h"

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "menu/unlocks/FunctionUnlock.h"
#include "menu/ways/UIGetWays.h"
#include "ui/pages/NodePath.h"

void FunctionUnlockPopup::OnCreate() {
    BaseWindow::OnCreate();
    NodePath::LinkNode(*BGImage);
    BGImage->ContinueButton().onClick.Listen(*this, &FunctionUnlockPopup::OnViewClick);
}

void FunctionUnlockPopup::GoNext() {
    if (funcList.empty()) return Hide();
    funcId = funcList.back();
    funcList.pop_back();
    if (const auto* row = DataManager::Instance().GetData<Function>(static_cast<int>(funcId)))
        fucName->SetText(Tools::GetLanguageText(*row, "name"));
    constexpr float swings[] = {-10, 10, -30, 30, -50, 50, -80, 80};
    BGImage->Unlock(FunctionUnlock::IconOf(funcId), swings);
}

void FunctionUnlockPopup::OnViewClick() {
    const Object* target = UIGetWays::GetHomeListTarget(funcId);
    BGImage->FlyTo(target && target->IsActive() ? target : nullptr, 0.15f, [this] { GoNext(); });
}
