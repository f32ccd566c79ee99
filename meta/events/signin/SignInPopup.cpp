/*
 * Fills the calendar with one cell for each row of the table, whenever it is shown, uncovered or
 * told to refresh. The cells claim by themselves and report back through the refresh event.
 */
#include "meta/events/signin/SignInPopup.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "meta/events/signin/SignInCalendar.h"
#include "meta/events/signin/SignInItem.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/Rows.h"

void SignInPopup::OnCreate() {
    BaseWindow::OnCreate();
    if (Object* close = GetObject().FindBelow("btnClose"))
        close->Get<Button>().onClick.Listen(*this, &SignInPopup::Hide);
    EventCenter::AddListener(UIEvent::Menu_SignInPopup_RefreshUI, this, &SignInPopup::UpdateUI);
}

void SignInPopup::UpdateUI() {
    RedDotSystem::Instance().UpdateRedDotState("Menu_SignIn_Root");
    // Must come before the rows, which read their state from the calendar; otherwise a finished
    // cycle would still show its claimed days.
    SignInCalendar::MatchCycle();
    FillRows<SignInItem>(*signInRoot, DataManager::Instance().GetRowDataList<SignIn>(),
                         [](SignInItem& cell, const SignIn& row) { cell.Show(row); });
}

bool SignInPopup::IsGetAllReward() {
    // False again once MatchCycle has begun a new cycle. An empty table gives true.
    return std::ranges::all_of(DataManager::Instance().GetRowDataList<SignIn>(), [](const SignIn& row) {
        return SignInCalendar::StateOf(row.id) == ShowRewardItemState::Done;
    });
}
