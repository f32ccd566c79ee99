#include "meta/board/MonopolyMissionMono.h"

#include <algorithm>

#include "data/tables/EventSheets.h"
#include "data/tables/NeededRow.h"
#include "meta/board/MonopolyMissionItemMono.h"
#include "meta/board/rules/BoardMissions.h"
#include "ui/pages/Rows.h"

void MonopolyMissionMono::ResetMissions() {
    using enum MomopolyMissionDefine;
    missionDefines = {Mission1, Mission2, Mission3, Mission4, Mission5, Mission6};
}

void MonopolyMissionMono::CheckMissionStates() {
    std::ranges::for_each(missionDefines, CheckMomopolyMissionAccomplish);
}

bool MonopolyMissionMono::CheckMomopolyMissionAccomplish(MomopolyMissionDefine mission) {
    return BoardMissions::Accomplish(static_cast<int>(mission));
}

void MonopolyMissionMono::OnShow() {
    CheckMissionStates();
    UpdateSortOrder();
}

void MonopolyMissionMono::UpdateSortOrder() {
    std::vector<const MonopolyEventMission*> rows;
    for (const MomopolyMissionDefine mission : missionDefines) {
        const auto& row = NeededRow<MonopolyEventMission>(static_cast<int>(mission));
        if (row.id != 0) rows.push_back(&row);
    }
    std::ranges::stable_sort(rows, {}, [](const auto* row) { return BoardMissions::StateOf(row->id); });
    FillRows<MonopolyMissionItemMono>(*missionContentObj, rows,
                                      [this](auto& item, const auto* row) { item.Init(*this, *row); });
}
