#include "menu/endless/ChallengeMenuShop.h"

#include <chrono>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "menu/endless/ChallengeMenuShopItem.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void ChallengeMenuShop::OnCreate() {
    BaseWindow::OnCreate();
    btn_close->onClick.Listen(*this, [this] { Hide(); });
    btn_add->onClick.Listen(*this, [] { GUIManager::Instance().ShowUI(UIName::ChallengeCoinBuyPopup); });
    EventCenter::AddListener(UIEvent::ChallengeCoinChange, this, &ChallengeMenuShop::UpdateUI);
}

void ChallengeMenuShop::OnShow() {
    clock.Stop();
    clock = KeepTime();
}

void ChallengeMenuShop::UpdateUI() {
    txt_challengeCoin->SetText(Tools::FormatNum(PlayerData::Instance().data.challengeCoin));
    FillRows<ChallengeMenuShopItem>(
        *shopItemRoot, DataManager::Instance().GetRowDataList<ChallengeShop>(),
        [](ChallengeMenuShopItem& item, const ChallengeShop& row) { item.Init(row); });
}

/// Refreshes the page from time to time, because the week may end while it is open.
Routine ChallengeMenuShop::KeepTime() {
    while (true) {
        UpdateUI();
        UpdateTime();
        co_await RealSeconds(updateTime);
    }
}

void ChallengeMenuShop::UpdateTime() {
    if (!TimerSvc::CheckServerTime()) return;
    txt_time_local->Run([] { return Tools::GetNextWeekByDay(std::chrono::Monday); });
}
