#include "online/ranking/RankingProtocol.h"

#include <algorithm>

#include "data/GameTypes.h"
#include "engine/base/Json.h"
#include "engine/draw/TextMarkup.h"

namespace {

constexpr int LongestName = 15;  // the same as `PlayerName::Longest`
constexpr int MostRows = 100;

/// The beginning of the name, without line breaks.
std::string ShortName(std::string_view name) {
    std::size_t end = 0;
    for (int i = 0; i < LongestName && end < name.size(); ++i) {
        const FirstCharacter next = ReadCharacter(name.substr(end));
        if (next.character < U' ') break;
        end += next.bytes;
    }
    return std::string(name.substr(0, end));
}

void Repair(std::optional<UsedRoleData>& hero) {
    if (!hero) return;
    hero->level = std::max(hero->level, 0);
    if (hero->Id < 0 || hero->Id >= RoleTypeCount) hero.reset();
}

void Repair(std::vector<UsedTrapData>& traps) {
    constexpr int BestGrade = 4, HighestLevel = 999;
    std::erase_if(traps, [](const UsedTrapData& trap) { return trap.Id < 0 || trap.Id >= TrapTypeCount; });
    for (UsedTrapData& trap : traps) {
        trap.level = std::clamp(trap.level, 0, HighestLevel);
        trap.quality = std::clamp(trap.quality, 0, BestGrade);
    }
}

void Repair(ChapterRankingPull& row) {
    Repair(row.usedRole);
    if (row.usedTraps) Repair(*row.usedTraps);
}

void Repair(FightRankingPull& row) {
    Repair(row.highRole);
    Repair(row.highTraps);
}

void Repair(ChallengeRankingPull& row) {
    row.kill = std::max(row.kill, 0);
    row.survival = std::max(row.survival, 0);
}

template <class Response, class Row>
std::optional<Response> ReadRanking(const std::string& reply, const char* listName,
                                    std::vector<Row> Response::*list) {
    const auto repair = [](Row& row) {
        row.playerName = ShortName(row.playerName);
        row.ranking = std::max(row.ranking, 0);
        Repair(row);
    };
    try {
        Json json = ParseJson(reply);
        Json& listed = json.at(listName);
        if (listed.is_null()) return std::nullopt;
        if (listed.is_array() && listed.size() > MostRows)
            listed.erase(listed.begin() + MostRows, listed.end());
        Response response;
        ReadJson(json, response);
        if (response.selfRanking) repair(*response.selfRanking);
        std::vector<Row>& rows = response.*list;
        std::ranges::for_each(rows, repair);
        return response;
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

}  // namespace

bool IsAccepted(const std::string& reply) {
    try {
        return FromJson<PushResponse>(reply).result == "OK";
    } catch (const std::exception&) {
        return false;
    }
}

std::optional<ChapterRankingResponse> ReadChapterRanking(const std::string& reply) {
    return ReadRanking(reply, "chapterRankings", &ChapterRankingResponse::chapterRankings);
}

std::optional<FightRankingResponse> ReadFightRanking(const std::string& reply) {
    return ReadRanking(reply, "fightRankings", &FightRankingResponse::fightRankings);
}

std::optional<ChallengeRankingResponse> ReadChallengeRanking(const std::string& reply) {
    return ReadRanking(reply, "rankings", &ChallengeRankingResponse::rankings);
}
