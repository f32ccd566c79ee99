#pragma once

#include <optional>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/ranking/PlayerHeadItem.h"
#include "online/ranking/RankingProtocol.h"
#include "ui/pages/BaseWindow.h"

class RankingDesc;

/// What a row of a level's ranking shows.
struct LevelRankingInfo {
    int ranking = 0;  // 0 without a rank
    RankingPlayer player;
    int star = 0;
    std::int64_t passTime = 0;  // milliseconds
    std::optional<UsedRoleData> usedRole;
    std::optional<std::vector<UsedTrapData>> descTraps;
    bool noRecord = false;  // the player has never won the level
};

/// One player in the ranking of a level. A tap shows the hero and the traps with which they won it.
class LevelRankingItem final : public BaseWindow {
public:
    void SetRankingInfo(const LevelRankingInfo& info);

    Ref<RankingDesc> rankingDesc;  // the popup that a tap opens

    void OnCreate() override;

private:
    void SetStarItem(int star);
    void ShowTrapsInfo();

    LevelRankingInfo rankingInfo;

    Ref<Image> img_rank;
    Ref<Text> txt_ranking;
    Ref<Text> txt_name;
    Ref<Object> time;
    Ref<Text> txt_passTime;
    Ref<Object> txt_info;  // the hint that a tap shows more
    Ref<Object> txt_noInfo;
    Ref<PlayerHeadItem> playerHeadItem;
    Ref<Object> stars;
    Ref<Object> descPos;

    FIELDS(LevelRankingItem, img_rank, txt_ranking, txt_name, time, txt_passTime, txt_info, txt_noInfo,
           playerHeadItem, stars, descPos);
};
REGISTER_COMPONENT(LevelRankingItem);
