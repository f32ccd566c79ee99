#pragma once

#include <stop_token>
#include <vector>

#include "engine/time/Tasks.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Toggle.h"
#include "online/ranking/pages/FightRankingItem.h"
#include "online/ranking/pages/RankingDesc.h"
#include "online/ranking/pages/RankingDescChallenge.h"

/// The rankings of combat power and of endless runs: a podium, a list, and below them the player's own row.
class FightRankingPanel final : public BaseWindow {
public:
    enum class RankingType { Fight, Challenge };

    static void Open(RankingType type);

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    /// "Challenge" opens the second tab.
    void ShowExample(std::string_view which) override;

private:
    void OnLeafChange(RankingType type, bool isOn);
    void ChangePage(RankingType type);
    void CancalledMatchRanking();
    Routine MatchFightRanking();
    Routine MatchChallengeRanking();
    void ShowPlayers(std::size_t count);
    void ExplainEmptiness(bool isAnswered);
    void FillRow(FightRankingItem& row, std::size_t place);
    void SetSelfFightRanking(int ranking);
    void SetSelfChallengeRanking(int ranking);
    void UpdateTipBind();
    void Explain();

    RankingType curRankingType = RankingType::Fight;
    std::vector<FightRankingPull> fightRows;
    std::vector<ChallengeRankingPull> challengeRows;
    Routine filling;
    std::stop_source cancellation;

    Ref<Text> txt_title;
    Ref<Text> txt_tip;
    Ref<Button> btn_tips;
    Ref<Button> btn_back;
    Ref<Toggle> tab_fight;
    Ref<Toggle> tab_challenge;
    Ref<Object> rankingTop;  // the places of the podium, beginning with the first
    Ref<ListView> rankingRoot;
    Ref<Text> txt_nobody;
    Ref<Object> wait;
    Ref<FightRankingItem> selfRanking;
    Ref<RankingDesc> rankingDesc;
    Ref<RankingDescChallenge> rankingDescChallenge;
    Ref<Object> TipBindGoogleText;
    Ref<Button> TigBindGoogleBtn;

    FIELDS(FightRankingPanel, txt_title, txt_tip, btn_tips, btn_back, tab_fight, tab_challenge, rankingTop,
           rankingRoot, txt_nobody, wait, selfRanking, rankingDesc, rankingDescChallenge, TipBindGoogleText,
           TigBindGoogleBtn);
};
REGISTER_COMPONENT(FightRankingPanel);
