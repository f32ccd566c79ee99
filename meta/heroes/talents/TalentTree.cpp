#include "meta/heroes/talents/TalentTree.h"

#include <charconv>
#include <utility>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "online/ranking/RankingSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"

namespace {
int TalentIndex(const TalentTree::Row& talent) {
    return DataManager::Instance().GetTypeByID<TalentTree::Row>(talent.id);
}

std::string TalentNumber(float value) {
    char digits[32];
    return {digits, std::to_chars(digits, digits + sizeof digits, value).ptr};
}

std::string TalentPercent(float share) {
    return TalentNumber(static_cast<float>(RoundHalfEven(share * 10000.0f)) / 100.0f) + "%";
}

void ReportTalent(const std::string& what) {
    SocialManager::Instance().LogEvent("Game_Talent", what);
}

bool PayForTalent(const DTLogEvent::Details& details) {
    PlayerData& player = PlayerData::Instance();
    if (player.data.talent > 0)
        return player.MinusTalentSpCount(1, DTLogEvent::sp_spend_source::telentLearn, details);
    const int price = TalentTree::StudyPrice();
    if (!player.CampareGem(price) ||
        !player.CostGem(price, DTLogEvent::gem_spend_source::talentLearn, details))
        return false;
    ReportTalent("TalentDiamondLearning_Times" + std::to_string(++player.data.talentStudyCount));
    return true;
}

bool PayForReset() {
    PlayerData& player = PlayerData::Instance();
    if (std::exchange(player.data.talentFree, false)) {
        ReportTalent("TalentReset_Free");
        return true;
    }
    const int price = TalentTree::ResetPrice();
    if (!player.CampareGem(price) || !player.CostGem(price, DTLogEvent::gem_spend_source::talentReset))
        return false;
    ReportTalent("TalentReset_" + std::to_string(++player.data.talentResetCount));
    return true;
}

}  // namespace

std::vector<TalentTree::Line> TalentTree::Lines() {
    std::vector<Line> lines(1);
    for (const Row& talent : DataManager::Instance().GetRowDataList<Row>()) {
        if (talent.unlock > lines.back().threshold) lines.push_back({talent.unlock, {}});
        lines.back().talents.push_back(&talent);
    }
    return lines;
}

int TalentTree::LevelOf(const Row& talent) {
    return PlayerData::Instance().GetTalentLv(static_cast<TalentType>(TalentIndex(talent)));
}

int TalentTree::CapOf(const Row& talent) {
    return talent.levelLimit == -1 ? DataManager::Instance().GameLimit().talent_maxLv : talent.levelLimit;
}

bool TalentTree::IsOpen(const Row& talent) {
    return PlayerData::Instance().data.talentCost >= talent.unlock;
}

std::string TalentTree::MatchDesc(const Row& talent) {
    const auto steps = static_cast<float>(std::max(LevelOf(talent) - 1, 0));
    const float third = talent.arg3.empty() ? 0.0f : talent.arg3.front();
    const std::pair<std::string_view, std::string> values[] = {
        {"[arg1]", TalentPercent(talent.arg1 + talent.arg2 * steps)},
        {"[arg2]", TalentNumber(talent.arg1 + talent.arg2 * steps)},
        {"[arg3]", TalentNumber(third + talent.arg4 * steps)},
        {"[arg4]", TalentPercent(talent.arg1 - talent.arg2 * steps)},
        {"[arg5]", TalentNumber(talent.arg1 - talent.arg2 * steps)},
        {"[arg10]", TalentNumber((talent.arg2 + third * steps + 1.0f) *
                                 static_cast<float>(PlayerData::Instance().data.level))},
        {"[arg11]", std::to_string(RoundHalfEven((steps + 1.0f) * 0.3973f + 1.4414f))},
        {"[arg12]", TalentNumber(talent.arg1 - third * steps)},
        {"[arg13]", TalentPercent(talent.arg2 * (steps + 1.0f))},
    };
    std::string text = Tools::GetLanguageText(talent, "desc");
    for (const auto& [mark, value] : values) {
        for (std::size_t place = text.find(mark); place != std::string::npos; place = text.find(mark))
            text.replace(place, mark.size(), value);
    }
    return text;
}

int TalentTree::StudyPrice() {
    const auto& rows = DataManager::Instance().GetRowDataList<TalentStudy>();
    return rows
        .at(std::min(static_cast<std::size_t>(PlayerData::Instance().data.talentStudyCount), rows.size() - 1))
        .gem;
}

int TalentTree::ResetPrice() {
    const int paidToday = PlayerData::Instance().data.talentResetCount;
    return 50 * paidToday * paidToday + 50;
}

bool TalentTree::Learn(const Row& talent) {
    const int level = LevelOf(talent) + 1;
    const auto rise = [&] {
        auto& save = PlayerData::Instance().data;
        const auto index = static_cast<std::size_t>(TalentIndex(talent));
        save.talentStudy.resize(std::max(save.talentStudy.size(), index + 1));
        save.talentStudy[index] = level;
        ++save.talentCost;
        RankingSystem::CalcFighting(true);
        ReportTalent("Talent" + std::to_string(talent.id) + "_Lv" + std::to_string(level));
        EventCenter::Broadcast(UIEvent::TALENT_CHANGE);
        MissionTaskSystem::CheckMissionProgress();
        AchievementSystem::ReportCount(AchievementSystem::Counter::talentLearn, 1);
    };
    return Settle({.check = [&] { return level <= CapOf(talent); },
                   .charge =
                       [&] {
                           return PayForTalent({std::to_string(talent.id), std::to_string(level)});
                       },
                   .mark = rise})
        .isDone;
}

bool TalentTree::Reset() {
    PlayerData& player = PlayerData::Instance();
    const auto forget = [&] {
        player.data.talentStudy.clear();
        player.data.talentAside.Clear();
        player.AddTalentSpCount(std::exchange(player.data.talentCost, 0),
                                DTLogEvent::sp_get_source::talentReset);
        RankingSystem::CalcFighting(true);
        AchievementSystem::ReportCount(AchievementSystem::Counter::talentReset, 1);
    };
    return Settle(
               {.check = [&] { return player.data.talentCost > 0; }, .charge = PayForReset, .mark = forget})
        .isDone;
}
