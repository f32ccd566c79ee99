#include "battle/modes/result/GameOverView.h"

#include <algorithm>
#include <array>

#include "battle/modes/rules/BattleResult.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/time/Tween.h"
#include "engine/ui/Newcomers.h"
#include "menu/unlocks/LevelUpView.h"
#include "meta/heroes/cards/NewTrapView.h"
#include "meta/heroes/roster/NewRoleView.h"
#include "meta/shop/piggy/PiggyOverlay.h"
#include "online/ranking/RankingSystem.h"
#include "services/facade/SocialManager.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"
#include "ui/rewards/PurchaseResultPopup.h"

namespace {

float ShareOfLevel(std::int64_t exp, int level) {
    return std::clamp(static_cast<float>(exp) / static_cast<float>(CalcUtility::GetLevelTotalExp(level)),
                      0.0f, 1.0f);
}

}  // namespace

// ---- Opening

void GameOverView::OnCreate() {
    BaseWindow::OnCreate();
    touchBtn->onClick.Listen(*this, [this] { isHurried = true; });
    for (const Ref<Button>& button : {confirmBtn, confirmBtn2})
        button->onClick.Listen(*this, [this] { OnConfirmClick(); });
    for (const Ref<Button>& button : {againBtn, againBtn2})
        button->onClick.Listen(*this, [this] { OnAgainClick(); });
    videoGetBtn->onClick.Listen(*this, &GameOverView::OnVideoGetClick);
    shopBtn->onClick.Listen(*this, [this] { GoTo(UIName::ShopView); });
    cardBtn->onClick.Listen(*this, [this] { GoTo(UIName::CardView); });
    roleBtn->onClick.Listen(*this, [this] { GoTo(UIName::RoleView); });
    talentBtn->onClick.Listen(*this, [this] { GoTo(UIName::TalentView); });
}

void GameOverView::ShowExample(std::string_view which) {
    Init(SettleBattle(which != "lost"));
}

void GameOverView::Init(const BattleResult& finished) {
    result = finished;
    SoundManager::Instance().PauseBGM();
    winView->SetActive(result.isWin);
    loseView->SetActive(!result.isWin);
    result.isWin ? ShowWon() : ShowLost();
    PrepareButtons();
    RunSequence();
}

void GameOverView::ShowWon() {
    SoundManager::Instance().PlaySound(SoundDefine::gameover);
    winTitle->SetTerm("Battle_Victory");
    Tools::UpdateRoleSpine(
        DataManager::Instance().GetRoleSheetIdBytype(PlayerData::Instance().data.curUsedRole), *hero);
    for (std::size_t i = 0; i < result.stars.size(); ++i) {
        Object& row = list->Child(i);
        const LevelVictoryConditions* condition = result.stars[i].condition;
        row.Get<Text>("Text").SetText(condition ? Tools::GetLanguageText(*condition, "desc") : "");
        row.GetChild("StarOn").SetActive(false);
        row.GetChild("Done").SetActive(false);
        row.GetChild("UnDone").SetActive(false);
        stars->Child(i).GetChild("On").SetActive(false);
    }
    levelNum->SetText(Tools::FormatLevel(result.lastLevel));
    expBar->SetValue(ShareOfLevel(result.lastExp, result.lastLevel));
    items->ResetNode();
}

void GameOverView::ShowLost() {
    SoundManager::Instance().PlaySound(SoundDefine::gamefail);
    loseGold->SetText("+" + std::to_string(result.reward.resultGold));
    loseExGold->SetText(result.reward.resultGold);
    const bool advises = GameModeBase::Current().AdvisesAfterLoss();
    loseList->SetActive(advises);
    loseGold->GetObject().Parent()->SetActive(advises);
    loseExView->SetActive(!advises);
    talentBtn->GetObject().SetActive(PlayerData::Instance().data.missionProgress >=
                                     Globality::TalentLockMissionID);
}

/// Prepares the buttons, which are shown at the end.
void GameOverView::PrepareButtons() {
    btns->SetActive(false);
    winBtns->SetActive(result.isWin);
    loseBtns->SetActive(!result.isWin);
    const bool hasGained = result.reward.resultGold > 0 || !result.reward.rewards.empty();
    videoGetBtn->GetObject().SetActive(hasGained && GameModeBase::Current().DoubleOffer());
    for (const Ref<Button>& button : {againBtn, againBtn2})
        button->GetObject().SetActive(GameModeBase::Current().PriceOfAgain().has_value());
}

// ---- The steps, one after the other

/// Whatever fails on the way, the buttons come, as only they lead out of here.
Routine GameOverView::RunSequence() {
    try {
        if (result.isWin) {
            co_await ShowStars();
            GameModeBase::Current().MatchInterstitialAd();
            co_await ShowExperience();
            if (PlayerData::Instance().data.level > result.lastLevel) LevelUpView::Announce();
            co_await Until([] { return !UIManager::Instance().IsComing(UIName::LevelUpView); });
            co_await ShowRewards();
        } else {
            co_await Pause(0.6f);
        }
    } catch (const std::exception& problem) {
        LogError(std::string("GameOverView: ") + problem.what());
    }
    ShowButtons();
    result.reward.newTrap ? ShowNewTrap() : ShowNewHero();
}

/// Returns false when the page has gone meanwhile: a task, unlike a routine, outlives it.
Task<bool> GameOverView::Pause(float realSeconds) {
    const double end = Time().realNow + static_cast<double>(realSeconds);
    const Ref<GameOverView> page = this;
    co_await Until([&] { return !page || page->isHurried || Time().realNow >= end; });
    co_return static_cast<bool>(page);
}

Task<> GameOverView::ShowStars() {
    std::size_t lit = 0;
    for (std::size_t i = 0; i < result.stars.size(); ++i) {
        if (const bool isThere = co_await Pause(0.5f); !isThere) co_return;
        const bool isMet = result.stars[i].isMet;
        Object& row = list->Child(i);
        row.GetChild("StarOn").SetActive(isMet);
        row.GetChild("Done").SetActive(isMet);
        row.GetChild("UnDone").SetActive(!isMet);
        if (isMet) LightStar(lit++);
    }
    if (result.levelStarNum == BattleResult::PerfectStars) {
        winTitle->SetTerm("Battle_Perfect");
        winTitle->GetObject().SetLocalScale({1.6f, 1.6f});
        ScaleTo(winTitle->GetObject(), 1.0f, 0.3f).Ease(Easing::OutBack).InRealTime();
    }
    if (const bool isThere = co_await Pause(0.4f); !isThere) co_return;
    isHurried = false;
}

void GameOverView::LightStar(std::size_t place) {
    Object& star = stars->Child(place).GetChild("On");
    star.SetActive(true);
    star.SetLocalScale({1.5f, 1.5f});
    ScaleTo(star, 1.0f, 0.2f).InRealTime();
    Flash(star);
    SoundManager& sounds = SoundManager::Instance();
    if (star_sound_index >= 0) sounds.StopUISound(star_sound_index, SoundDefine::ui_one_star);
    star_sound_index = sounds.PlayUISound(SoundDefine::ui_one_star, static_cast<int>(place));
}

/// Fills the bar once for each level gained. At the highest level there is nothing to fill.
Task<> GameOverView::ShowExperience() {
    if (result.lastLevel >= DataManager::Instance().GameLimit().playerLevel_maxLv) co_return;
    const PlayerDataStruct& save = PlayerData::Instance().data;
    for (int level = result.lastLevel; level <= save.level; ++level) {
        levelNum->SetText(Tools::FormatLevel(level));
        if (level > result.lastLevel) SoundManager::Instance().PlayUISound(SoundDefine::ui_userLevel_up);
        const float from = level == result.lastLevel ? ShareOfLevel(result.lastExp, level) : 0.0f;
        const float to = level == save.level ? ShareOfLevel(save.exp, level) : 1.0f;
        Tween filling = ValueTo<float>(&*expBar, from, to, 0.5f, [bar = expBar](float share) {
                            bar->SetValue(share);
                        }).InRealTime();
        if (const bool isThere = co_await Pause(0.5f); !isThere) co_return;
        filling.Complete();
    }
    isHurried = false;
}

Task<> GameOverView::ShowRewards() {
    for (const ShowRewardData& reward : result.RewardsToShow()) {
        const bool isCard =
            reward.rewardType == ShowRewardType::Card || reward.rewardType == ShowRewardType::CardChip;
        const TrapSheet* trap = isCard ? DataManager::Instance().GetData<TrapSheet>(reward.rdKey) : nullptr;
        if (RewardShowItem* cell = items->AddDisplayItem(reward))
            cell->ShowNew(trap && trap == result.reward.newTrap);
        if (const bool isThere = co_await Pause(0.15f); !isThere) co_return;
    }
    isHurried = false;
    RankingSystem::ShowFightValueTips(result.tempfightvalueFrom, result.tempfightvalueTo);
}

void GameOverView::ShowButtons() {
    touchBtn->GetObject().SetActive(false);
    btns->SetActive(true);
    GuardNewcomer(*btns);
}

// What follows comes one after another: the piggy bank would fill and leave unseen behind a new trap or hero.

void GameOverView::ShowNewTrap() {
    GUIManager::Instance().ShowUI<NewTrapView>([this](NewTrapView& page) {
        page.Init(*result.reward.newTrap);
        page.CloseTickCallBack += {this, &GameOverView::ShowNewHero};
    });
}

void GameOverView::ShowNewHero() {
    NewRoleView::PresentWon({this, &GameOverView::ShowPiggy});
}

void GameOverView::ShowPiggy() {
    GetObject().Get<PiggyOverlay>("piggyBankPopup").ShowPiggy(result.lastPiggyCount);
}

// ---- Leaving

void GameOverView::OnConfirmClick() {
    GoTo(GameModeBase::Current().PageAfterResult());
}

void GameOverView::OnAgainClick() {
    if (!isClose && GameModeBase::Current().PayAgain()) Leave(SceneName::GameScene);
}

void GameOverView::OnVideoGetClick() {
    const std::optional<std::string> offer = GameModeBase::Current().DoubleOffer();
    if (isClose || !offer) return;
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this)](bool isWatched) {
            if (isWatched && page) page->ShowDoubled();
        },
        DTLogEvent::RewardADScene::dungeonDouble.name, *offer);
}

void GameOverView::ShowDoubled() {
    const Receipt receipt = GameModeBase::Current().DoubleReward(result.reward);
    if (!receipt) return;
    videoGetBtn->GetObject().SetActive(false);
    PurchaseResultPopup::Open(receipt.rewards, [this](PurchaseResultPopup& page) {
        page.CloseTickCallBack += {this, &GameOverView::OnConfirmClick};
    });
}

void GameOverView::GoTo(UIName page) {
    if (isClose) return;
    GameManager::Instance().menuOpenUI = page;
    Leave(SceneName::Menu);
}
