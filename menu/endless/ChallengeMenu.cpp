#include "menu/endless/ChallengeMenu.h"

#include <algorithm>

#include "battle/modes/endless/ChallengeRun.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/boot/GameLoader.h"
#include "core/sound/SoundManager.h"
#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/system/Languages.h"
#include "menu/endless/RedDot_ChallengeMode_Root.h"
#include "menu/home/HomeMenuList.h"
#include "menu/home/MenuEntry.h"
#include "ui/UIEvent.h"
#include "ui/common/LoadingView.h"
#include "ui/pages/GUIManager.h"

namespace {

bool IsChallengeOpen() {
    return Tools::IsUnlockFunction(Feature::EndlessChallenge);
}

}  // namespace

void ChallengeMenu::OnCreate() {
    BaseWindow::OnCreate();
    btn_challenge_arrowLeft->onClick.Listen(*this, &ChallengeMenu::Step, -1);
    btn_challenge_arrowRight->onClick.Listen(*this, &ChallengeMenu::Step, 1);
    btn_challenge_start->onClick.Listen(*this, &ChallengeMenu::OnBtnChallengeStartClick);
    rt_challenge_start_lock->Get<Button>().onClick.Listen(*this, &ChallengeMenu::OnBtnChallengeStartClick);
    btn_challenge_return->onClick.Listen(*this, &ChallengeMenu::OnBtnChallengeReturnClick);
    btn_challenge_shop->onClick.Listen(*this,
                                       [] { GUIManager::Instance().ShowUI(UIName::ChallengeMenuShop); });
    btn_challenge_ranking->onClick.Listen(*this, [] { HomeMenuList::RankingClick(); });
    EventCenter::AddListener(UIEvent::GOLD_CHANGE, this, &ChallengeMenu::RefeashChallengeCoin);
    MatchChallengeProgress();
}

void ChallengeMenu::OnShow() {
    btn_challenge_ranking->GetObject().Get<MenuEntry>().MatchUnlock();
    MatchChallengeListChange();
}

void ChallengeMenu::MatchChallengeProgress() {
    challengeDifficultyMaxNum =
        static_cast<int>(DataManager::Instance().GetRowDataList<ChallengeModeSheet>().size());
    challengeDifficultyProgress =
        std::clamp(PlayerData::Instance().data.challengeModeProgress - 1, 0, challengeDifficultyMaxNum);
    challengeDifficultySelectNum = std::min(challengeDifficultyMaxNum, challengeDifficultyProgress + 1);
}

const ChallengeModeSheet& ChallengeMenu::Chosen() const {
    return NeededRow<ChallengeModeSheet>(challengeDifficultySelectNum);
}

// ---- What it shows

void ChallengeMenu::MatchChallengeListChange() {
    for (std::size_t slot = 0; slot < list_challenge_levelList->ChildCount(); ++slot)
        ShowToken(list_challenge_levelList->Child(slot),
                  challengeDifficultySelectNum + static_cast<int>(slot) - 1);
    RefeashChallengeCoin();
    ShowStartButton();
}

void ChallengeMenu::ShowToken(Object& token, int number) const {
    token.SetActive(number >= 1 && number <= challengeDifficultyMaxNum);
    token.Get<Text>("Num").SetText(number);
    if (number == challengeDifficultySelectNum) return;
    const bool isLocked = number > challengeDifficultyProgress + 1;
    token.Get<Image>().SetSprite(isLocked ? "interface/kit/token_off" : "interface/kit/token_done");
    token.GetChild("lock").SetActive(isLocked);
    token.GetChild("check").SetActive(number <= challengeDifficultyProgress);
}

void ChallengeMenu::RefeashChallengeCoin() {
    const int cost = Chosen().cost;
    txt_challenge_cost->SetText(
        Tools::GetShowColor(PlayerData::Instance().data.gold, cost, std::to_string(cost)));
    btn_challenge_start->LookDisabled(!PlayerData::Instance().CampareGold(cost));
}

void ChallengeMenu::ShowStartButton() {
    btn_challenge_start->GetObject().SetActive(IsChallengeOpen());
    rt_challenge_start_lock->SetActive(!IsChallengeOpen());
    const auto [chapter, level] = Tools::GetChapterAndLevelByLevelId(
        NeededRow<Function>(static_cast<int>(Feature::EndlessChallenge)).need);
    TextParameters numbers;
    numbers["[chapter]"] = std::to_string(chapter);
    numbers["[level]"] = std::to_string(level);
    txt_challenge_start_lock->SetText(Languages::Translate("Common_UnlockBychapter_level", numbers));
}

// ---- What the player does

void ChallengeMenu::Step(int by) {
    const int highest = std::min(challengeDifficultyProgress + 1, challengeDifficultyMaxNum);
    challengeDifficultySelectNum = std::max(std::min(challengeDifficultySelectNum + by, highest), 1);
    MatchChallengeListChange();
}

void ChallengeMenu::OnBtnChallengeStartClick() {
    if (isLeaving) return;
    GUIManager& pages = GUIManager::Instance();
    if (!IsChallengeOpen()) return pages.ShowTipView(txt_challenge_start_lock->GetText());
    if (!ChallengeRun::Enter(Chosen())) return pages.ShowTipViewByI2(I2KeysDefine::TIPS_NOTENOUGHGOLD);
    isLeaving = true;
    LoadingView::LeadTo(SceneName::GameScene);
}

void ChallengeMenu::OnBtnChallengeReturnClick() {
    EventCenter::Broadcast(UIEvent::Menu_Bottom_Click, 0);
    SoundManager::Instance().PlayBGM(SoundDefine::Main_BGM);
}
