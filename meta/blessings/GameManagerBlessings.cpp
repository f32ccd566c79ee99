// Blessings are bonuses for rewarded videos. Three slots last for a while after a video; further steps stay
// for good once enough videos were watched.

#include <algorithm>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/formulas/VideoBuff.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/ModeSheets.h"
#include "meta/blessings/Blessings.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "online/ranking/RankingSystem.h"
#include "services/facade/SocialManager.h"

namespace {

bool IsRunning(const BlessingBuff& row, std::int64_t stampedAt) {
    constexpr std::int64_t minute = 60'000;
    return Tools::GetTimestamp() - stampedAt <= row.duration * minute;
}

int SlotLevel(std::span<const BlessingBuff> levels, int level) {
    return std::clamp(level, 0, static_cast<int>(levels.size()) - 1);
}

}  // namespace

void GameManager::EnableVideoBuff(int index) {
    const std::span<const BlessingBuff> levels = Blessings::RowsOfKind(index + 1);
    if (levels.empty()) return;
    PlayerDataStruct& data = PlayerData::Instance().data;
    int& level = data.videoBuffLevels[index];
    level = SlotLevel(levels, level);

    data.videoBuffTime[index] = Tools::GetTimestamp();
    const int needed = levels[level].conditionQuantity;
    if (++data.videoBuffCount[index] >= needed) {
        data.videoBuffCount[index] -= needed;
        const int risen = SlotLevel(levels, level + 1);
        if (risen > level) {
            level = risen;
            SocialManager::Instance().LogEvent("Game_VideoBuff", "buff" + std::to_string(levels[level].type) +
                                                                     "_LV" + std::to_string(level));
        }
    }
    data.videoBuffIDs[index] = levels[level].id;
    PlayerData::Instance().Save();
    DailyMissionManager::ReportProgress(DailyMissionType::UseVideoBuff, 1);
}

void GameManager::MatchVideoBuff() {
    VideoBuff::Reset();  // the blessings of another account must not stay
    PlayerDataStruct& data = PlayerData::Instance().data;
    for (int slot = 0; slot < static_cast<int>(data.videoBuffIDs.size()); ++slot) {
        const BlessingBuff* row = DataManager::Instance().GetData<BlessingBuff>(data.videoBuffIDs[slot]);
        if (!row || !IsRunning(*row, data.videoBuffTime[slot])) {
            if (data.isBuyVideoBuffPack) {
                EnableVideoBuff(slot);
            } else if (data.videoBuffIDs[slot] != 0) {
                data.videoBuffIDs[slot] = 0;
                data.videoBuffTime[slot] = 0;
                PlayerData::Instance().Save();
            }
            row = DataManager::Instance().GetData<BlessingBuff>(data.videoBuffIDs[slot]);
        }
        if (row) VideoBuff::AddBuff(row->type, row->reward);
    }

    int videoCount = 0, videoMax = 0;
    const int level = GetVideoBuffVip(videoCount, videoMax);
    for (const int type : {Blessings::TrapAttackKind, Blessings::HeartsKind}) {
        for (const BlessingBuff& row : Blessings::RowsOfKind(type)) {
            if (row.level == level) VideoBuff::AddBuff(type, row.reward);
        }
    }
}

int GameManager::GetVideoBuffVip(int& videoCount, int& videoMax) {
    PlayerDataStruct& data = PlayerData::Instance().data;
    videoCount = data.videoCount;
    videoMax = 0;
    int level = 0;
    for (const BlessingBuff& step : Blessings::RowsOfKind(Blessings::TrapAttackKind)) {
        videoMax = step.conditionQuantity;
        if (videoCount < videoMax) break;
        level = step.level;
        videoCount -= videoMax;
    }
    if (data.videoBuffVip < level) {
        data.videoBuffVip = level;
        SocialManager::Instance().LogEvent("Game_VideoBuff", "VIP" + std::to_string(level));
        RankingSystem::CalcFighting(true);
    }
    return level;
}
