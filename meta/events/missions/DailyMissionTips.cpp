/*
 * Plays waiting mission banners one at a time, as a coroutine that runs while the window is shown.
 * OnShow starts GenPage once per showing, and each round asks FindNext for a banner, fills the
 * card, waits and then calls Forget. FindNext only looks at the front of the queue, so a banner
 * stays queued until it has been shown for its full time, and one that was cut short comes back.
 * The queue is preTips of DailyMissionManager, with missionTip of MissionTaskSystem used once that
 * is empty.
 */
#include "meta/events/missions/DailyMissionTips.h"

#include "core/Tools.h"
#include "data/tables/MissionSheets.h"
#include "engine/base/Numbers.h"
#include "engine/time/Tween.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "ui/pages/Celebrations.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

void DailyMissionTips::Open() {
    if (UIManager::Instance().GetPageBean(UIName::DailyMissionTips))
        GUIManager::Instance().ShowUI(UIName::DailyMissionTips);
}

// The flag keeps a second OnShow from starting a second GenPage on the same card. OnDisable clears
// it.
void DailyMissionTips::OnShow() {
    if (!std::exchange(Showing, true)) GenPage();
}

void DailyMissionTips::ShowExample(std::string_view) {
    DailyMissionManager& missions = DailyMissionManager::Instance();
    if (!missions.dmList.empty()) missions.preTips.emplace_back(missions.dmList.front().get());
}

Routine DailyMissionTips::GenPage() {
    constexpr float growSeconds = 0.25f, fillSeconds = 0.6f, readSeconds = 1.0f, shrinkSeconds = 0.12f;
    Object& card = banner->GetObject();
    card.SetLocalScale({0.0f, 0.0f});
    co_await NextFrame();  // the code that opens the window must find it open
    while (const std::optional<Banner> next = FindNext()) {
        // Nothing has been taken off the queue here, so going round again after the wait simply
        // picks whatever is at the front by then.
        if (IsCelebrating()) {
            co_await Until([] { return !IsCelebrating(); });
            continue;  // the queue may have changed
        }
        Fill(*next);
        const bool areMissionsOpen = UIManager::Instance().IsOpen(UIName::DailyMissionPopup);
        card.SetPosition((areMissionsOpen ? placeOnMissions : usualPlace)->Position());
        ScaleTo(card, 1.0f, growSeconds).Ease(Easing::OutBack).InRealTime();
        Tween filling =
            StartTween(this, fillSeconds,
                       [this, target = next->target](float share) { SetDisplayProgress(share, target); })
                .Delay(growSeconds)
                .InRealTime();
        // The three parts follow each other, so a banner stands for 0.25 + 0.6 + 1.0 = 1.85
        // seconds before it shrinks.
        const double end = Time().realNow + growSeconds + fillSeconds + readSeconds;
        co_await Until([end] { return Time().realNow >= end || IsCelebrating(); });
        // Waking before the end means a celebration began. Both animations must be stopped first,
        // or they would go on changing the scale and the bar of a card that is meant to be gone.
        if (Time().realNow < end) {  // it gives way, and comes again later
            filling.Kill();
            KillTweensOf(card);
            card.SetLocalScale({0.0f, 0.0f});
            continue;
        }
        Forget(*next);
        ScaleTo(card, 0.0f, shrinkSeconds).InRealTime();
        co_await RealSeconds(0.5f);
    }
    Hide();
}

// Drops entries from the front that are null or no longer offered, then describes the first good
// one without removing it.
std::optional<DailyMissionTips::Banner> DailyMissionTips::FindNext() {
    auto& waiting = DailyMissionManager::Instance().preTips;
    while (!waiting.empty() && (!waiting.front() || !waiting.front()->IsOffered()))
        waiting.pop_front();
    if (!waiting.empty()) {
        const DailyMission& mission = *waiting.front();
        return Banner{&mission, Tools::GetLanguageText(mission.SheetData(), "desc"),
                      mission.DestinationCount(), mission.RewardList(), !mission.IsPaid()};
    }
    const auto& task = MissionTaskSystem::Instance().missionTip;
    if (!task) return std::nullopt;
    return Banner{nullptr, Tools::GetLanguageText(*task->mission, "desc"), task->ShownTarget(),
                  MissionTaskSystem::GetMissionReward(*task->mission), false};
}

/// Takes a banner off the queue that was seen to its end. It may have gone already, with the day or the task.
void DailyMissionTips::Forget(const Banner& shown) {
    auto& waiting = DailyMissionManager::Instance().preTips;
    if (!shown.mission) {
        MissionTaskSystem::Instance().missionTip.reset();
    } else if (!waiting.empty() && waiting.front().Get() == shown.mission) {
        // Compares addresses only, as the mission may no longer exist. If another one has moved to
        // the front, it stays for its own banner.
        waiting.pop_front();
    }
}

void DailyMissionTips::Fill(const Banner& next) {
    const bool isMainLine = !next.mission;
    banner->SetSprite(isMainLine ? "interface/kit/row_gold" : "interface/kit/row");
    kind->SetSprite(isMainLine ? "interface/icons/swords" : "treasure/reward/daily_score");
    descTxt->SetText(next.text);
    passMissionNode->SetActive(next.needsPass);
    rdNode->ResetNode();
    for (const ShowRewardData& reward : next.rewards) {
        if (reward.rdValue > 0) rdNode->AddDisplayItem(reward);
    }
    // No real count is -1, so the first call always writes the text, such as "0/5".
    shownCount = -1;
    SetDisplayProgress(0.0f, next.target);
}

void DailyMissionTips::SetDisplayProgress(float share, int target) {
    bar->SetValue(share);
    // Rounds down: with a target of 5, a share of 0.5 gives 2, and 5 appears only at the full
    // share. The text is written only when this number changes.
    const int count = Truncate(static_cast<float>(target) * share);
    if (std::exchange(shownCount, count) != count)
        progress->SetText(std::to_string(count) + "/" + std::to_string(target));
}
