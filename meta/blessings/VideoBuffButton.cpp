#include "meta/blessings/VideoBuffButton.h"

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "meta/blessings/Blessings.h"
#include "meta/blessings/RedDot_Menu_Global_Buff_Root.h"
#include "meta/events/missions/DailyMissionManager.h"

void VideoBuffButton::OnEnable() {
    constexpr int enoughForAnyMission = 32767;
    if (PlayerData::Instance().data.isBuyVideoBuffPack)
        DailyMissionManager::ReportProgress(DailyMissionType::UseVideoBuff, enoughForAnyMission);
    KeepFresh();
}

Routine VideoBuffButton::KeepFresh() {
    for (;;) {
        GameManager::Instance().MatchVideoBuff();
        bool isAnyActive = false;
        for (int slot = 0; slot < Blessings::Slots; ++slot) {
            list->Child(static_cast<std::size_t>(slot)).SetActive(Blessings::IsActive(slot));
            isAnyActive |= Blessings::IsActive(slot);
        }
        on->SetActive(isAnyActive);
        RedDotRoot::Instance().UpdateRedDotState(RedDot_Menu_Global_Buff_Root::Key);
        co_await RealSeconds(1.0f);
    }
}
