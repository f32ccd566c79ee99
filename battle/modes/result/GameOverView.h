#pragma once

#include <vector>

#include "battle/modes/result/ResultView.h"
#include "battle/modes/rules/BattleResult.h"
#include "data/UIName.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/rewards/RewardInfoContainer.h"

/// Shows what a finished battle has brought, one after the other: stars, experience, rewards. A tap speeds up
/// the present step.
class GameOverView final : public ResultView {
public:
    void Init(const BattleResult& finished) override;

    void OnCreate() override;
    /// Settles the running battle as won, or as "lost".
    void ShowExample(std::string_view which) override;

private:
    void ShowWon();
    void ShowLost();
    void PrepareButtons();
    Routine RunSequence();
    Task<> ShowStars();
    Task<> ShowExperience();
    Task<> ShowRewards();
    void LightStar(std::size_t place);
    /// Waits until the seconds have passed or the player taps.
    Task<bool> Pause(float realSeconds);
    void ShowButtons();
    void ShowNewTrap();
    void ShowNewHero();
    void ShowPiggy();

    void OnConfirmClick();
    void OnAgainClick();
    void OnVideoGetClick();
    void ShowDoubled();
    void GoTo(UIName page);

    BattleResult result;
    bool isHurried = false;
    int star_sound_index = -1;

    Ref<Object> winView;
    Ref<Object> loseView;
    Ref<Object> stars;
    Ref<Text> winTitle;
    Ref<Puppet> hero;
    Ref<Object> list;
    Ref<Text> levelNum;
    Ref<Slider> expBar;
    Ref<RewardInfoContainer> items;
    Ref<Text> loseGold;
    Ref<Object> loseList;
    Ref<Object> loseExView;
    Ref<Text> loseExGold;
    Ref<Button> shopBtn;
    Ref<Button> cardBtn;
    Ref<Button> roleBtn;
    Ref<Button> talentBtn;
    Ref<Object> btns;
    Ref<Button> confirmBtn;
    Ref<Button> againBtn;
    Ref<Object> winBtns;
    Ref<Object> loseBtns;
    Ref<Button> confirmBtn2;
    Ref<Button> againBtn2;
    Ref<Button> videoGetBtn;
    Ref<Button> touchBtn;

    FIELDS(GameOverView, winView, loseView, stars, winTitle, hero, list, levelNum, expBar, items, loseGold,
           loseList, loseExView, loseExGold, shopBtn, cardBtn, roleBtn, talentBtn, btns, confirmBtn, againBtn,
           winBtns, loseBtns, confirmBtn2, againBtn2, videoGetBtn, touchBtn);
};
REGISTER_COMPONENT(GameOverView);
