#include "meta/shop/offers/RolePushPopup.h"

#include "core/Tools.h"
#include "core/time/DailyTimer.h"
#include "data/GameTypes.h"
#include "data/UIName.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/pass/pages/BattlePassPayPopup.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/GUIManager.h"

void RolePushPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    getBtn->onClick.Listen(*this, &RolePushPopup::GetBtnCallBack);
}

void RolePushPopup::OnShow() {
    const GameRole& hero = *DataManager::Instance().GetRoleSheetByType(RoleType::EvilLolita);
    titleText->SetText(Tools::GetLanguageText(hero, "name"));
    Tools::UpdateRoleSpine(hero.id, *star);
}

void RolePushPopup::GetBtnCallBack() {
    if (DailyTimer* timer = DailyTimer::FindInstance()) timer->ClearPushItems();
    Hide();
    if (!BattlePassSystem::Instance().IsUnLockPass())
        return GUIManager::Instance().ShowTipViewByI2("Ranking_PullRankingError");
    if (!BattlePassSystem::Instance().IsGoldPass()) BattlePassPayPopup::Open(BP_IAP_PayClickState::Main);
}
