#include "online/ranking/RankingProtocol.h"

#include <algorithm>

#include "data/GameTypes.h"
#include "engine/base/Json.h"
#include "engine/draw/TextMarkup.h"

namespace {

constexpr int LongestName = 15;  // as long as players may make them
constexpr std::size_t MostRows = 100;

/// Its beginning, in one line.
std::string ShortName(std::string_view name) {
    std::size_t end = 0;
    for (int i = 0; i < LongestName && end < name.size(); ++i) {
        const FirstCharacter next = ReadCharacter(name.substr(end));
        if (next.character < U' ') break;
        end += next.bytes;
    }
    return std::string(name.substr(0, end));
}

bool IsKnown(const UsedRoleData& hero) {
    return hero.Id >= 0 && hero.Id < RoleTypeCount;
}
bool IsKnown(const UsedTrapData& trap) {
    return trap.Id >= 0 && trap.Id < TrapTypeCount;
}

void Repair(ChapterRankingPull& row) {
    row.playerName = ShortName(row.playerName);
    row.ranking = std::max(row.ranking, 0);
    if (row.usedRole && !IsKnown(*row.usedRole)) row.usedRole.reset();
    if (row.usedTraps) std::erase_if(*row.usedTraps, [](const UsedTrapData& trap) { return !IsKnown(trap); });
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
    try {
        const Json json = ParseJson(reply);
        if (json.at("chapterRankings").is_null()) return std::nullopt;
        ChapterRankingResponse response;
        ReadJson(json, response);
        if (response.selfRanking) Repair(*response.selfRanking);
        if (response.chapterRankings.size() > MostRows) response.chapterRankings.resize(MostRows);
        std::ranges::for_each(response.chapterRankings, Repair);
        return response;
    } catch (const std::exception&) {
        return std::nullopt;
    }
}
