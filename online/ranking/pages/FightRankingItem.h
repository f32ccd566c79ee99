#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/ranking/PlayerHeadItem.h"
#include "online/ranking/RankingProtocol.h"

class RankingDesc;
class RankingDescChallenge;

/// One player in the ranking of combat power or of endless runs: on the podium, in the list, or the own row.
/// Its button shows details in the given popup.
class FightRankingItem final : public BaseWindow {
public:
    void SetFightRankingInfo(const FightRankingPull& row, RankingDesc& popup);
    void SetChallengeRankingInfo(const ChallengeRankingPull& row, RankingDescChallenge& popup);

private:
    void SetDefultRankingInfo(const RankingPlayer& player, int ranking, bool isFight);

    bool arrowDown = true;  // whether the popup stands above the row

    Ref<Image> img_rank;
    Ref<Text> txt_ranking;
    Ref<Text> txt_name;
    Ref<PlayerHeadItem> playerHeadItem;
    Ref<Object> fightValueItem;
    Ref<Text> txt_fight;
    Ref<Object> challengeValueItem;
    Ref<Text> txt_stage;
    Ref<Text> txt_score;
    Ref<Button> btn_info;
    Ref<Object> descPos;

    FIELDS(FightRankingItem, arrowDown, img_rank, txt_ranking, txt_name, playerHeadItem, fightValueItem,
           txt_fight, challengeValueItem, txt_stage, txt_score, btn_info, descPos);
};
REGISTER_COMPONENT(FightRankingItem);
