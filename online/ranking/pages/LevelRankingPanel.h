#pragma once

#include <optional>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/time/Tasks.h"
#include "engine/ui/ListView.h"
#include "online/ranking/RankingProtocol.h"
#include "online/ranking/pages/LevelRankingItem.h"

/// The best players of a level, and below them the player himself.
class LevelRankingPanel final : public BaseWindow {
public:
    /// Fetches the ranking. Ends when the panel is left, so a late answer never shows another level's.
    Routine ShowRanking(int missionId);

    Ref<RankingDesc> rankingDesc;  // where a row shows its hero and traps

    void OnCreate() override;
    void OnEnable() override;

private:
    void HideAllChildren();
    void SetWaitState(bool isWait);
    /// Without a response everything stays as it is.
    void SetRankingInfo(const std::optional<ChapterRankingResponse>& response, int missionId);
    void SetSelfRankingInfo(const ChapterRankingPull& self, int missionId);

    std::vector<LevelRankingInfo> levelRankings;

    Ref<ListView> rankRoot;
    Ref<Object> wait;
    Ref<Object> nobody;  // said while there is nothing to show
    Ref<Object> self;    // the player's own row and the line above it
    Ref<LevelRankingItem> selfLevelRanking;

    FIELDS(LevelRankingPanel, rankRoot, wait, nobody, self, selfLevelRanking);
};
REGISTER_COMPONENT(LevelRankingPanel);
