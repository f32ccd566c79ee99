#include "start/ProgramLife.h"

#include "core/state/GameManager.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "engine/sound/SoundSource.h"
#include "engine/system/Input.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/window/ShopView.h"
#include "online/mail/MailManager.h"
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
    for (const InputEvent& event : Input::Events()) {
        const bool isLeft = event.kind == InputKind::Background || event.kind == InputKind::Quit;
        if (isLeft) PlayerData::Instance().SaveBeforeLeaving();
        if (isLeft || event.kind == InputKind::Foreground) SuspendSound(isLeft);
        if (event.kind != InputKind::Foreground) continue;
        TimerSvc::Instance().OnReturnFromBackground();
        SDKListener::OnForeground();
    }
    if (PlayerData::Instance().IsDayToSettle() && IsBetweenBattles()) BeginDay();
}

/// Repeats what `Start::InitManagers` and then the menu do for a new day, in their order, and nothing else of
/// them.
void ProgramLife::BeginDay() {
    PlayerData::Instance().MatchDayData();
    MonopolyMissionMono::CheckMissionStates();
    MailManager::Instance().MatchDayData();
    MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
    MonthlyCardSystem::Instance().CheckTodayMonthlyCard();
    ShopView::DetectShopUpdate(true);
    RedDotSystem::Instance().UpdateAll();
    ShowPagesAnew();
}
