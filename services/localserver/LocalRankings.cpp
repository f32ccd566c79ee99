#include "services/localserver/LocalRankings.h"

#include <array>

#include "engine/base/Json.h"
#include "services/platform/StoredRecord.h"

namespace {

constexpr auto RankingsKey = "LOCAL_SERVER_RANKINGS";

struct RankingKind {
    std::string_view push;
    std::string_view pull;
    const char* list;
    bool isByLevel;
};
constexpr auto RankingKinds = std::to_array<RankingKind>({
    {"setUserInfo", "getUserInfo", "fightRankings", false},
    {"setUserLevelInfo", "getUserLevelInfo", "chapterRankings", true},
    {"setUserChallengeInfo", "getUserChallengeInfo", "rankings", false},
});

std::string RowKey(const RankingKind& kind, const Json& request) {
    return kind.list + (kind.isByLevel ? request.at("level").dump() : "");
}

Json KeepRows(const Json& rows) {
    WriteStoredRecord(RankingsKey, rows);
    return {{"result", "OK"}};
}

Json RankingOf(const RankingKind& kind, const Json& rows, const Json& request) {
    Json answer{{"selfRanking", nullptr}, {kind.list, Json::array()}};
    const auto row = rows.find(RowKey(kind, request));
    if (row == rows.end()) return answer;
    answer["selfRanking"] = *row;
    if (request.value("pageIndex", 1) <= 1) answer[kind.list].push_back(*row);
    return answer;
}

}  // namespace

std::optional<Json> LocalRankings::Answer(std::string_view operation, const Json& request) {
    Json rows = ReadStoredRecord<Json>(RankingsKey);
    if (!rows.is_object()) rows = Json::object();
    for (const RankingKind& kind : RankingKinds) {
        if (operation == kind.pull) return RankingOf(kind, rows, request);
        if (operation != kind.push) continue;
        // The game only sends results that are better than the last.
        Json& row = rows[RowKey(kind, request)] = request;
        row["ranking"] = 1;
        return KeepRows(rows);
    }
    if (operation != "updateUserName") return std::nullopt;
    for (Json& row : rows) {
        for (const char* field : {"playerName", "headId", "frameId"})
            row[field] = request.at(field);
    }
    return KeepRows(rows);
}
