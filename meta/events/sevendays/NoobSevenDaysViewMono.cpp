/*
 * Draws the seven-day window from the saved record and the tables: the vitality bar with its
 * prizes, the day buttons and the missions of one day. OnShow fills all of it. OpenPage changes
 * the page: it lets the system check the missions, limits the wanted day to the open ones, stores
 * it in nowPageIdx and redraws buttons and missions from there. Later the vitality part redraws on
 * its event, and a claimed row redraws the list.
 */
#include "meta/events/sevendays/NoobSevenDaysViewMono.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "data/save/MissionRecords.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "engine/time/Tween.h"
#include "meta/events/sevendays/NoobSevenDaysMissionItemMono.h"
#include "meta/events/sevendays/NoobSevenDaysStepRewardItemMono.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "ui/UIEvent.h"
#include "ui/common/AboveTopCanvasManager.h"
#include "ui/lists/Track.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/FlyContainer.h"

namespace {

// Keeps the result usable as a day number: a checkDay of 0 gives 1, and one of 9 gives 7.
int OpenDayCount() {
    return std::clamp(NoobSevenDaysSystem::Record().checkDay, 1, NoobSevenDaysSystem::DayCount);
}

/// Sorts a day's missions: claimable ones first, claimed ones last.
int PlaceInDay(const MissionProgress& mission) {
    const ShowRewardItemState state = NoobSevenDaysSystem::GetState(mission);
    if (state == ShowRewardItemState::Claim) return 0;
    return state == ShowRewardItemState::Done ? 2 : 1;
}

}  // namespace

void NoobSevenDaysViewMono::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    // Children count from 0 and days from 1, so the order of the buttons in the layout decides
    // which day each one opens.
    for (std::size_t i = 0; i < dayButtons->ChildCount(); ++i)
        dayButtons->Child(i).Get<Button>().onClick.Listen(*this, &NoobSevenDaysViewMono::OpenPage,
                                                          static_cast<int>(i) + 1);
    EventCenter::AddListener(UIEvent::NoobSevenDays_GainVitality, this, &NoobSevenDaysViewMono::ShowVitality);
    EventCenter::AddListener(UIEvent::NoobSevenDays_GainVitalityShowClose, this,
                             &NoobSevenDaysViewMono::OnGainVitalityShowClose);
}

void NoobSevenDaysViewMono::OnShow() {
    remainTimeText->Run(NoobSevenDaysSystem::GetTimeLeft);
    itemDetailShow->GetObject().SetActive(false);
    ShowVitality();
    sliderScrollView->SetNormalizedPosition({});
    OpenPage(nowPageIdx);
}

void NoobSevenDaysViewMono::OpenPage(int day) {
    NoobSevenDaysSystem::Instance().CheckAllMissionStates();  // a day may have begun
    // A locked day falls back to the last open one: with three days open, a request for 5 shows 3.
    // The former page is kept to tell the direction of the slide.
    const int before = std::exchange(nowPageIdx, std::clamp(day, 1, OpenDayCount()));
    ShowDayButtons();
    UpdateDayMissions();
    // The contents are fresh by now, but a page that merely refreshes itself, as in OnUncovered,
    // shouldn't slide.
    if (nowPageIdx == before) return;
    constexpr float slide = 120.0f, seconds = 0.2f;
    RectTransform& rows = *missionScrollView->content;
    // Quick taps could otherwise leave two tweens moving the same rows.
    KillTweensOf(rows.GetObject());
    rows.SetAnchoredPosition({nowPageIdx > before ? slide : -slide, 0.0f});
    MoveAnchoredTo(rows, {}, seconds).Ease(Easing::OutCubic).InRealTime();
}

void NoobSevenDaysViewMono::ShowDayButtons() {
    for (int day = 1; day <= NoobSevenDaysSystem::DayCount; ++day) {
        Object& button = dayButtons->Child(static_cast<std::size_t>(day - 1));
        const bool isOpen = day <= OpenDayCount();
        const char* const otherDay = isOpen ? "interface/kit/cell_blue" : "interface/kit/cell_grey";
        button.Get<Button>().SetInteractable(isOpen);
        button.Get<Image>("paper").SetSprite(day == nowPageIdx ? "interface/kit/cell_gold" : otherDay);
        button.GetChild("dayTextNum").SetActive(isOpen);
        button.GetChild("lockObj").SetActive(!isOpen);
        for (const std::string_view number : {"dayTextNum", "lockObj/number"})
            button.Get<Text>(number).SetText(day);
    }
}

void NoobSevenDaysViewMono::UpdateDayMissions() {
    std::vector<MissionProgress> missions = NoobSevenDaysSystem::Instance().GetMissionsOf(nowPageIdx);
    // Reversing before a stable sort puts later table rows first within each group. With A, B, C,
    // D in the table, B claimed and D claimable, the order becomes D, C, A, B.
    std::ranges::reverse(missions);
    std::ranges::stable_sort(missions, {}, PlaceInDay);
    FillRows<NoobSevenDaysMissionItemMono>(
        missionScrollView->content->GetObject(), missions,
        [this](NoobSevenDaysMissionItemMono& row, const MissionProgress& mission) {
            row.Init(mission);
            row.onClaimed.ListenAnew(*this, [this] { UpdateDayMissions(); });
        });
}

void NoobSevenDaysViewMono::ShowVitality() {
    const int vitality = NoobSevenDaysSystem::Record().vitalityValue;
    const auto& steps = DataManager::Instance().GetRowDataList<NoobSevenDayStepRewards>();
    std::vector<int> marks;
    FillRows<NoobSevenDaysStepRewardItemMono>(
        *stepRewardParent, steps,
        [&](NoobSevenDaysStepRewardItemMono& item, const NoobSevenDayStepRewards& step) {
            // The last prize is recognised by its address, so the rows must be passed on by
            // reference and not as copies.
            item.ResetReward(step, &step == &steps.back(), *itemDetailShow);
            marks.push_back(step.vitalityNeed);
        });
    vitalityNumText->SetText(vitality);
    const float count = static_cast<float>(steps.size());
    // Needs the filled rows: the first cell's width stands for all of them, so the table must hold
    // at least one step.
    sliderScrollView->content->SetWidth(count * stepRewardParent->Child(0).Rect()->Width());
    // With 5 prizes the divisor is 4.5, so 4.5 filled rows make a full bar.
    stepRewardSlider->SetValue(GetFilledRows(vitality, marks) /
                               (count - 0.5f));  // the bar ends at the last prize
}

void NoobSevenDaysViewMono::OnGainVitalityShowClose(const ShowRewardData& reward) {
    // The listener is added in OnCreate, so the event can also arrive while the window is hidden.
    if (!GetObject().IsActive()) return;
    FlyContainer& flights = AboveTopCanvasManager::Instance().Flights();
    flights.PlayFly(*vitalityIcon, reward);
    flights.AddSound(reward);
}
