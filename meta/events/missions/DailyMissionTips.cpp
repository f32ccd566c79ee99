#include "meta/events/missions/DailyMissionTips.h"

#include "core/Tools.h"
#include "data/tables/MissionSheets.h"
#include "engine/base/Numbers.h"
#include "engine/time/Tween.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

void DailyMissionTips::Open() {
    if (UIManager::Instance().GetPageBean(UIName::DailyMissionTips))
        GUIManager::Instance().ShowUI(UIName::DailyMissionTips);
}

void DailyMissionTips::OnShow() {
    if (!std::exchange(Showing, true)) GenPage();
}

void DailyMissionTips::ShowExample(std::string_view) {
    DailyMissionManager& missions = DailyMissionManager::Instance();
    if (!missions.dmList.empty()) missions.preTips.emplace_back(missions.dmList.front().get());
}

Routine DailyMissionTips::GenPage() {
    Object& card = banner->GetObject();
    card.SetLocalScale({0.0f, 0.0f});
    co_await NextFrame();  // the code that opens the window must find it open
    while (const std::optional<Banner> next = TakeNext()) {
        Fill(*next);
        co_await ScaleTo(card, 1.0f, 0.25f).Ease(Easing::OutBack).InRealTime();
        const Tween filling = StartTween(this, 0.6f, [this, target = next->target](float share) {
                                  SetDisplayProgress(share, target);
                              }).InRealTime();
        co_await filling;
        co_await RealSeconds(1.0f);
        ScaleTo(card, 0.0f, 0.12f).InRealTime();
        co_await RealSeconds(0.5f);
    }
    Hide();
}

std::optional<DailyMissionTips::Banner> DailyMissionTips::TakeNext() {
    auto& waiting = DailyMissionManager::Instance().preTips;
    while (!waiting.empty()) {
        const Ref<const DailyMission> mission = waiting.front();
        waiting.pop_front();
        if (!mission || !mission->IsOffered()) continue;
        return Banner{Tools::GetLanguageText(mission->SheetData(), "desc"), mission->DestinationCount(),
                      mission->RewardList(), false, !mission->IsPaid()};
    }
    const auto task = std::exchange(MissionTaskSystem::Instance().missionTip, std::nullopt);
    if (!task) return std::nullopt;
    return Banner{Tools::GetLanguageText(*task->mission, "desc"), task->ShownTarget(),
                  MissionTaskSystem::GetMissionReward(*task->mission), true, false};
}

void DailyMissionTips::Fill(const Banner& next) {
    banner->SetSprite(next.isMainLine ? "interface/kit/row_gold" : "interface/kit/row");
    kind->SetSprite(next.isMainLine ? "interface/icons/swords" : "treasure/reward/daily_score");
    descTxt->SetText(next.text);
    passMissionNode->SetActive(next.needsPass);
    rdNode->ResetNode();
    for (const ShowRewardData& reward : next.rewards) {
        if (reward.rdValue > 0) rdNode->AddDisplayItem(reward);
    }
    shownCount = -1;
    SetDisplayProgress(0.0f, next.target);
}

void DailyMissionTips::SetDisplayProgress(float share, int target) {
    bar->SetValue(share);
    const int count = Truncate(static_cast<float>(target) * share);
    if (std::exchange(shownCount, count) != count)
        progress->SetText(std::to_string(count) + "/" + std::to_string(target));
}
