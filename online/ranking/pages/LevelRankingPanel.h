#pragma once

#include <optional>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/time/Tasks.h"
#include "engine/ui/ListView.h"
#include "online/ranking/RankingProtocol.h"
#include "online/ranking/pages/LevelRankingItem.h"

/// The best players of a level, and below them the player's own row.
class LevelRankingPanel final : public BaseWindow {
public:
    /// Fetches the ranking and shows it. The routine ends when the player leaves the panel, so a late answer
    /// never appears under another level.
    Routine ShowRanking(int missionId);

    Ref<RankingDesc> rankingDesc;  // the popup that shows the hero and the traps of a row

    void OnCreate() override;
    void OnEnable() override;

private:
    void HideAllChildren();
    void SetWaitState(bool isWait);
    /// Changes nothing when there is no response.
    void SetRankingInfo(const std::optional<ChapterRankingResponse>& response, int missionId);
    void SetSelfRankingInfo(const ChapterRankingPull& self, int missionId);

    std::vector<LevelRankingInfo> levelRankings;

    Ref<ListView> rankRoot;
    Ref<Object> wait;
    Ref<Object> nobody;  // the text for an empty ranking
    Ref<Object> self;    // the player's own row and the line above it
    Ref<LevelRankingItem> selfLevelRanking;

    FIELDS(LevelRankingPanel, rankRoot, wait, nobody, self, selfLevelRanking);
};
REGISTER_COMPONENT(LevelRankingPanel);
