#include "battle/modes/endless/pages/CMGameOver.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "battle/map/controller/MapController.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/tables/ChallengeSheets.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "ui/cards/TrapCell.h"

namespace {

std::string ClockText(int seconds) {
    char text[16];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
    return text;
}

}  // namespace

void CMGameOver::OnCreate() {
    BaseWindow::OnCreate();
    touchBtn->onClick.Listen(*this, &CMGameOver::BgClick);
}

void CMGameOver::Init(const BattleResult&) {
    Show(ChallengeMode::Current().run);
}

void CMGameOver::ShowExample(std::string_view which) {
    ChallengeRun example;
    const std::int64_t score = ChallengeRun::CalcScoreValue(1512, 684, 24, 0);
    example.tally = {1512, 684, 24, which != "lost", score, score};
    example.prize = {{ShowRewardType::ChallengeCoin, -1, 8}, {ShowRewardType::Gold, -1, 400}};
    Show(example);
}

void CMGameOver::Show(const ChallengeRun& finished) {
    run = finished;
    const ChallengeRun::Tally& tally = run.tally;
    TextParameters number;
    number["NUMBER"] = std::to_string(GameManager::Instance().challengeDifficultySelect);
    txt_title->SetText(Languages::Translate(tally.isWin ? "Endless_Won" : "Endless_Over", number));
    ribbon->SetSprite(tally.isWin ? "interface/kit/ribbon" : "interface/kit/ribbon_lost");
    rays->SetActive(tally.isWin);
    txt_survival_time->SetText(ClockText(tally.second));
    txt_kill->SetText(tally.killCount);
    txt_wave->SetText(tally.wave);
    node_tips->SetActive(false);
    node_tap_continue->SetActive(false);
    ShowScore(0);
    ShowChest(0);
    RunSequence();
}

// ---- The steps, one after the other

Routine CMGameOver::RunSequence() {
    SoundManager& sounds = SoundManager::Instance();
    scoreSoundId = sounds.PlaySound(SoundDefine::challenge_mode_score, 0, 1.0f, true);
    co_await CountUp(run.tally.totalScore, scoreSpeed, &CMGameOver::ShowScore);
    sounds.StopSound(std::exchange(scoreSoundId, -1), SoundDefine::challenge_mode_score);
    co_await CountUp(run.tally.chestScore, chestLvSpeed, &CMGameOver::ShowChest);
    ShowPrize();
    co_await RealSeconds(1.0f);
    node_tap_continue->SetActive(true);
}

void CMGameOver::OnDisable() {
    SoundManager* sounds = SoundManager::FindInstance();
    if (sounds && scoreSoundId >= 0)
        sounds->StopSound(std::exchange(scoreSoundId, -1), SoundDefine::challenge_mode_score);
}

/// Counts the points up, faster and faster.
Task<> CMGameOver::CountUp(std::int64_t points, float speed, void (CMGameOver::*show)(std::int64_t)) {
    constexpr std::int64_t LeastStep = 7;
    const Ref<CMGameOver> page = this;
    scale = 1.0f;
    for (std::int64_t shown = 0; page && shown < points;) {
        shown = std::min(shown + std::max(LeastStep, Truncate64(Time().realDelta * speed * scale)), points);
        scale += Time().realDelta * 70.0f;
        (this->*show)(shown);
        co_await NextFrame();
    }
}

void CMGameOver::ShowScore(std::int64_t points) {
    txt_total_score->SetText(points);
}

void CMGameOver::ShowChest(std::int64_t points) {
    const ChallengeRun::ChestProgress progress = ChallengeRun::ChestAt(points);
    chestBar->SetValue(progress.share);
    if (std::exchange(chestLv, progress.chestLv) == progress.chestLv) return;
    txt_chestLv->SetText(Tools::FormatLevel(chestLv));
    skeletonGraphic->SetSkin(ChallengeRun::ChestOf(chestLv).itemPath);
    if (chestLv == 1) return;
    SoundManager::Instance().PlayUISound(SoundDefine::challengeMode_chestUp);
    skeletonGraphic->Flash();
    Object& chest = skeletonGraphic->GetObject();
    KillTweensOf(chest);
    chest.SetLocalScale({1.25f, 0.75f});
    ScaleTo(chest, 1.0f, 0.3f).Ease(Easing::OutBack).InRealTime();
}

void CMGameOver::ShowPrize() {
    const TrialChest& chest = ChallengeRun::ChestOf(chestLv);
    node_tips->SetActive(true);
    chestIcon->SetSkin(chest.itemPath);
    chestFrame->SetSprite(PathDefine::GetGradePicture("cell", chest.quality - 1));
    txt_chestName->SetText(Tools::GetLanguageText(chest, "chestName"));
    txt_chestGrade->SetTerm(std::string(TrapCell::GradeTerm(chest.quality - 1)));
}

// ---- The chest

void CMGameOver::BgClick() {
    constexpr float Hurried = 300.0f;
    if (++clickCount == 1) scale = Hurried;
    if (!node_tap_continue->IsActiveSelf()) return;
    node_tap_continue->SetActive(false);
    ChestReveal reveal;
    reveal.rewards = run.prize;
    reveal.chestSkinName = skeletonGraphic->Skin();
    reveal.closeCallBack = [page = Ref(this)] {
        if (page) page->OnCloseChestPanel();
    };
    EquipmentChestOpenPanel::Open(std::move(reveal));
}

void CMGameOver::OnCloseChestPanel() {
    if (MapController::FindInstance()) GameManager::Instance().MatchToShowInterstitialAd(false);
    Leave(SceneName::Menu);
}
