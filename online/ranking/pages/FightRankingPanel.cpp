#include "online/ranking/pages/FightRankingPanel.h"

#include <algorithm>

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "online/ranking/RankingSystem.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"

void FightRankingPanel::Open(RankingType type) {
    GUIManager::Instance().ShowUI<FightRankingPanel>(
        [type](FightRankingPanel& page) { page.curRankingType = type; });
}

void FightRankingPanel::OnCreate() {
    BaseWindow::OnCreate();
    btn_back->onClick.Listen(*this, &FightRankingPanel::Hide);
    btn_tips->onClick.Listen(*this, &FightRankingPanel::Explain);
    tab_fight->onChange.Listen(*this, &FightRankingPanel::OnLeafChange, RankingType::Fight);
    tab_challenge->onChange.Listen(*this, &FightRankingPanel::OnLeafChange, RankingType::Challenge);
    TigBindGoogleBtn->onClick.Listen(*this, [this] {
        RankingSystem::SignIn([self = Ref(this)] {
            if (!self) return;
            self->UpdateTipBind();
            self->ChangePage(self->curRankingType);
        });
    });
    rankingRoot->fill = [this](Object& row, int index) {
        FillRow(row.Get<FightRankingItem>(), rankingTop->ChildCount() + static_cast<std::size_t>(index));
    };
}

void FightRankingPanel::ShowExample(std::string_view which) {
    curRankingType = which == "Challenge" ? RankingType::Challenge : RankingType::Fight;
}

void FightRankingPanel::OnShow() {
    (curRankingType == RankingType::Fight ? tab_fight : tab_challenge)->SetOn(true);
    ChangePage(curRankingType);
    UpdateTipBind();
}

void FightRankingPanel::OnClose() {
    BaseWindow::OnClose();
    CancalledMatchRanking();
}

void FightRankingPanel::OnLeafChange(RankingType type, bool isOn) {
    if (isOn && type != curRankingType) ChangePage(type);
}

void FightRankingPanel::ChangePage(RankingType type) {
    curRankingType = type;
    const bool isFight = type == RankingType::Fight;
    txt_title->SetTerm(isFight ? "Ranking_FightTitle" : "Ranking_ChallengeRankTitle");
    TextParameters minutes;
    minutes["S"] =
        std::to_string(isFight ? RankingSystem::FightKeptMinutes : RankingSystem::ChallengeKeptMinutes);
    txt_tip->SetText(Languages::Translate("Ranking_Renewed", minutes));

    CancalledMatchRanking();
    ShowPlayers(0);
    selfRanking->GetObject().SetActive(false);
    rankingDesc->Hide();
    rankingDescChallenge->Hide();
    wait->SetActive(true);
    filling = isFight ? MatchFightRanking() : MatchChallengeRanking();
}

void FightRankingPanel::CancalledMatchRanking() {
    filling.Stop();
    std::exchange(cancellation, std::stop_source()).request_stop();
}

Routine FightRankingPanel::MatchFightRanking() {
    RankingSystem& rankings = RankingSystem::Instance();
    fightRows = rankings.KeptFightRanking().rows;
    if (fightRows.empty()) {
        const auto reply = co_await rankings.PullFightRanking(1, cancellation.get_token());
        if (reply) fightRows = reply->fightRankings;
        ExplainEmptiness(reply.has_value());
    }
    ShowPlayers(fightRows.size());
    if (const auto& self = rankings.KeptFightRanking().self) SetSelfFightRanking(self->ranking);
}

Routine FightRankingPanel::MatchChallengeRanking() {
    RankingSystem& rankings = RankingSystem::Instance();
    challengeRows = rankings.KeptChallengeRanking().rows;
    if (challengeRows.empty()) {
        const auto reply = co_await rankings.PullChallengeRanking(1, cancellation.get_token());
        if (reply) challengeRows = reply->rankings;
        ExplainEmptiness(reply.has_value());
    }
    ShowPlayers(challengeRows.size());
    if (const auto& self = rankings.KeptChallengeRanking().self) SetSelfChallengeRanking(self->ranking);
}

void FightRankingPanel::ShowPlayers(std::size_t count) {
    wait->SetActive(false);
    const std::size_t podium = rankingTop->ChildCount();
    for (std::size_t place = 0; place < podium; ++place) {
        rankingTop->Child(place).SetActive(place < count);
        if (place < count) FillRow(rankingTop->Child(place).Get<FightRankingItem>(), place);
    }
    rankingRoot->Show(static_cast<int>(count - std::min(count, podium)));
    rankingRoot->ScrollToCell(0);
    for (int index = 0; Object* row = rankingRoot->FindCell(index); ++index)
        DriftIn(*row, {80.0f, 0.0f}, 0.2f, 0.04f * static_cast<float>(index));
}

void FightRankingPanel::ExplainEmptiness(bool isAnswered) {
    txt_nobody->SetTerm(!isAnswered                              ? "Ranking_PullRankingError"
                        : GameManager::Instance().hasLoginGoogle ? "Ranking_NobodyHere"
                                                                 : "Ranking_NobodyYet");
}

void FightRankingPanel::FillRow(FightRankingItem& row, std::size_t place) {
    if (curRankingType == RankingType::Fight) return row.SetFightRankingInfo(fightRows[place], *rankingDesc);
    row.SetChallengeRankingInfo(challengeRows[place], *rankingDescChallenge);
}

// ---- The player's own row: only the rank comes from the server

void FightRankingPanel::SetSelfFightRanking(int ranking) {
    const FightRankingPush own = RankingSystem::GetSelfFightingData();
    selfRanking->GetObject().SetActive(true);
    selfRanking->SetFightRankingInfo(
        {RankingSystem::GetCurPlayer(), ranking, own.fighting, own.highRole, own.highTraps}, *rankingDesc);
}

void FightRankingPanel::SetSelfChallengeRanking(int ranking) {
    const ChallengeRankingData& best = PlayerData::Instance().data.rankingData.highestChallengeRankingData;
    selfRanking->GetObject().SetActive(true);
    selfRanking->SetChallengeRankingInfo({RankingSystem::GetCurPlayer(), ranking, 0, "", best.difficulty,
                                          best.score, best.kill, best.win, best.survival},
                                         *rankingDescChallenge);
}

void FightRankingPanel::UpdateTipBind() {
    TipBindGoogleText->SetActive(!GameManager::Instance().hasLoginGoogle);
}

void FightRankingPanel::Explain() {
    const bool isFight = curRankingType == RankingType::Fight;
    GUIManager::Instance().ShowDynamicInfoPopup(
        Languages::Translate(isFight ? "Ranking_FightingRankInfo_Title" : "Ranking_ChallengeRankInfo_Title"),
        Languages::Translate(isFight ? "Ranking_FightingRankInfo_Info" : "Ranking_ChallengeRankInfo_Info"));
}
