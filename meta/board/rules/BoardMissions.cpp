#include "meta/board/rules/BoardMissions.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "core/delog.h"
#include "data/save/PlayerData.h"
#include "data/tables/EventSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Numbers.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/board/RedDot_MenuMonopolyEvnet_Root.h"
#include "meta/board/rules/BoardCells.h"

namespace {

bool Holds(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

BoardMissions::Progress Counted(std::int64_t count, int target) {
    return {Saturate32(count), target, count >= target};
}

}  // namespace

BoardMissions::State BoardMissions::StateOf(int id) {
    if (Holds(GetMonopolyData().yieldGetMissions, id)) return State::Claimable;
    return Holds(GetMonopolyData().notAccomplishedMissions, id) ? State::Open : State::Claimed;
}

BoardMissions::Progress BoardMissions::Measure(int id) {
    const PlayerDataStruct& save = PlayerData::Instance().data;
    const float playSeconds = PlayerData::Instance().dayPlayTimeData.dayPlayTime;
    switch (static_cast<MomopolyMissionDefine>(id)) {
        case MomopolyMissionDefine::Mission1:
            return {0, 1, true};
        case MomopolyMissionDefine::Mission2:
            return {Floor(playSeconds / 60.0f), 30, playSeconds > 1800.0f};
        case MomopolyMissionDefine::Mission3:
            return Counted(save.missionModeClearTimeDaily, 3);
        case MomopolyMissionDefine::Mission4:
            return Counted(std::int64_t{save.afkData.gemQBC} + save.afkData.videoQBC, 1);
        case MomopolyMissionDefine::Mission5:
            return Counted(save.dayKillCount, 500);
        case MomopolyMissionDefine::Mission6:
            return Counted(save.dungeonClearCount, 1);
        case MomopolyMissionDefine::None:
            break;
    }
    throw std::invalid_argument("CheckMissionAccomplish TypeError");
}

bool BoardMissions::Accomplish(int id) {
    MonopolyData& board = GetMonopolyData();
    if (!Measure(id).isMet || std::erase(board.notAccomplishedMissions, id) == 0) return false;
    if (Holds(board.yieldGetMissions, id)) return false;
    delog::Log("MonopolyMissionAccomplish:Mission" + std::to_string(id));
    board.yieldGetMissions.push_back(id);
    RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot();
    return true;
}

Receipt BoardMissions::Claim(int id) {
    MonopolyData& board = GetMonopolyData();
    if (std::erase(board.yieldGetMissions, id) == 0) return {};
    const Receipt receipt = Settle(
        {.source = DTLogEvent::common_source::monopolyEvent,
         .check = [&] { return !Holds(board.hasGotMissions, id); },
         .rewards = {{ShowRewardType::MonopolyDice, -1, NeededRow<MonopolyEventMission>(id).rewardNum}},
         .mark = [&] { board.hasGotMissions.push_back(id); }});
    RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot();
    return receipt;
}
