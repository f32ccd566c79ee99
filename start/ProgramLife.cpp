#include "start/ProgramLife.h"

#include "core/state/GameManager.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "engine/sound/SoundSource.h"
#include "engine/system/Input.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/events/SeasonWatch.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/window/ShopView.h"
#include "online/mail/MailManager.h"
#include "services/ads/AdsLogDataMgr.h"
#include "services/facade/SDKListener.h"
#include "start/Start.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/Uncovered.h"

namespace {

/// False during the start, too: it settles the day itself, and mails that are sent before it has read the box
/// would replace those in it.
bool IsBetweenBattles() {
    return !GameManager::Instance().IsInLevel() && ActiveSceneName() != StartScene::Address;
}

}  // namespace

void ProgramLife::OnFrame() {
    saveWarning.Watch();
    bool hasReturned = false;
    for (const InputEvent& event : Input::Events()) {
        const bool isLeft = event.kind == InputKind::Background || event.kind == InputKind::Quit;
        if (isLeft) PlayerData::Instance().SaveBeforeLeaving();
        if (isLeft || event.kind == InputKind::Foreground) SuspendSound(isLeft);
        if (event.kind != InputKind::Foreground) continue;
        TimerSvc::Instance().OnReturnFromBackground();
        SDKListener::OnForeground();
        hasReturned = true;
    }
    if (!IsBetweenBattles()) return;
    SeasonWatch::Instance().Watch();
    const bool isNewDay = PlayerData::Instance().IsDayToSettle();
    if (!isNewDay && !hasReturned) return;
    if (isNewDay) BeginDay();
    // Within a day, too, free crates come back and idle rewards fill their store.
    ShopView::DetectShopUpdate(true);
    RedDotSystem::Instance().UpdateAll();
    ShowPagesAnew();
}

/// Repeats what `Start::InitManagers` does for a new day, in its order, and nothing else of it.
void ProgramLife::BeginDay() {
    AdsLogDataMgr::LoginDayByFirst();
    PlayerData::Instance().MatchDayData();
    MonopolyMissionMono::CheckMissionStates();
    MailManager::Instance().MatchDayData();
    MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
}
