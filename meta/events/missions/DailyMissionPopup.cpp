#include "meta/events/missions/DailyMissionPopup.h"

#include <algorithm>
#include <chrono>

#include "core/EventCenter.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimeLeft.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/missions/DailyMissionUIItem.h"
#include "meta/events/missions/FixedadMissionUI.h"
#include "meta/events/missions/LivenessUI.h"
#include "meta/events/missions/RedDot_MenuDailyMission_Root.h"
#include "meta/events/signin/SignInPopup.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/PurchaseResultPopup.h"

void DailyMissionPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, &DailyMissionPopup::Hide);
    everyDayBtn->onChange.Listen(*this, &DailyMissionPopup::OnLeafChange, ShowModel::DailyMission);
    weeklyDayBtn->onChange.Listen(*this, &DailyMissionPopup::OnLeafChange, ShowModel::WeeklyMission);
    signinBtn->onChange.Listen(*this, &DailyMissionPopup::OnLeafChange, ShowModel::SignIn);
    EventCenter::AddListener(UIEvent::BattlePass_PaymentPass, this, &DailyMissionPopup::UpdateModel);
    EventCenter::AddListener(UIEvent::UPDATE_DAILY_LIVENESS_GUI, this, &DailyMissionPopup::UpdateLiveness);
    if (DailyTimer* timer = DailyTimer::FindInstance())
        timer->AddDailyUpdateCallback(DailyTimer::DailyType::DailyMission,
                                      {this, &DailyMissionPopup::UpdateModel});
}

void DailyMissionPopup::OnDestroy() {
    if (DailyTimer* timer = DailyTimer::FindInstance())
        timer->RemoveDailyUpdateCallback(DailyTimer::DailyType::DailyMission,
                                         {this, &DailyMissionPopup::UpdateModel});
}

void DailyMissionPopup::OnShow() {
    PlayerData::Instance().AddReadFunc(Feature::DailyMissions);
    UpdateModel();
}

void DailyMissionPopup::ShowExample(std::string_view) {
    int place = 0;
    for (const auto& mission : DailyMissionManager::Instance().dmList)
        mission->AddProgress(mission->DestinationCount() / (place++ < 2 ? 1 : 2));
}

void DailyMissionPopup::OnClose() {
    BaseWindow::OnClose();
    RedDot_MenuDailyMission_Root::UpdateAll();
}

void DailyMissionPopup::OnLeafChange(ShowModel model, bool isOn) {
    if (!isOn) return;
    if (model == ShowModel::SignIn) {
        SocialManager::Instance().LogEvent("Game_UI", "SignIn");
        DTLogEvent::Logui_enter(DTLogEvent::ui_enter::signin);
    }
    showModel = model;
    UpdateModel();
}

void DailyMissionPopup::UpdateModel() {
    if (!IsActive()) return;
    const bool isCalendar = showModel == ShowModel::SignIn;
    missionNode->GetObject().SetActive(!isCalendar);
    signinNode->GetObject().SetActive(isCalendar);
    isCalendar ? signinNode->UpdateUI() : ShowCurrentMission();
    UpdateLiveness();
    fixedadMissionUI->UpdateFixedMission();
    RedDot_MenuDailyMission_Root::UpdateAll();
    shownSeconds = -1;
}

void DailyMissionPopup::UpdateLiveness() {
    livenessUI->Show(showModel);
}

void DailyMissionPopup::ShowCurrentMission() {
    const DailyMissionManager& manager = DailyMissionManager::Instance();
    std::vector<DailyMission*> shown;
    for (const auto& mission : showModel == ShowModel::DailyMission ? manager.dmList : manager.weeklyList) {
        if (mission->IsOffered()) shown.push_back(mission.get());
    }
    std::ranges::stable_sort(shown, std::greater(), &DailyMission::WeightInUIpanel);
    FillRows<DailyMissionUIItem>(
        *missionGenNode, shown,
        [this](DailyMissionUIItem& row, DailyMission* mission) { row.BindingMissionData(*mission, *this); });
    missionNode->Stop();
    missionNode->SetNormalizedPosition({0.0f, 1.0f});
}

// ---- A claim

void DailyMissionPopup::ShowClaimed(const DailyMission& mission) {
    const Object* before = FindRowOf(mission);
    const Vec2 from = before ? before->Position() : Vec2{};
    const float share = livenessUI->Share();
    UpdateModel();
    if (before && IsActive()) SendToEnd(FindRowOf(mission), from, share);
}

Object* DailyMissionPopup::FindRowOf(const DailyMission& mission) const {
    for (std::size_t i = 0; i < missionGenNode->ChildCount(); ++i) {
        Object& row = missionGenNode->Child(i);
        if (row.IsActive() && row.Get<DailyMissionUIItem>().Shows(mission)) return &row;
    }
    return nullptr;
}

Routine DailyMissionPopup::SendToEnd(Ref<Object> row, Vec2 from, float shareBefore) {
    co_await PurchaseResultPopup::UntilSeen();
    if (!row || !row->IsActive()) co_return;
    livenessUI->ShowGain(missionNode->GetObject(), shareBefore);
    const Rect seen = missionNode->View().WorldBox();
    const Vec2 place = row->Position();
    if (seen.Contains(place)) co_return FlyIn(*row, from, 0.3f);
    row->SetPosition(from);  // from here its picture flies to the list's lower edge
    FlyOff(*row, {from.x, seen.y}, 0.3f);
    row->SetPosition(place);
}

// ---- The countdown

std::int64_t DailyMissionPopup::SecondsLeft() const {
    using namespace std::chrono;
    const local_days day =
        floor<days>(LocalTime(milliseconds(PlayerData::Instance().data.dailyMission.dailyMissionTime)));
    const local_days end =
        showModel == ShowModel::WeeklyMission ? day - (weekday(day) - Monday) + weeks(1) : day + days(1);
    return std::max<std::int64_t>(floor<seconds>(end - TimerSvc::GetServerTime()).count(), 0);
}

void DailyMissionPopup::OnFrame() {
    if (!TimerSvc::CheckServerTime()) return;
    const std::int64_t seconds = SecondsLeft();
    if (std::exchange(shownSeconds, seconds) == seconds) return;
    timeLeft->SetText(TimeLeft::Text(seconds));
}
