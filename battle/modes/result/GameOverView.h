#pragma once

#include <vector>

#include "battle/modes/rules/BattleResult.h"
#include "core/boot/GameLoader.h"
#include "data/rewards/RewardInfoContainer.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/UIName.h"

/// Shows what a finished battle has brought: stars, experience, rewards, one after the other. A tap hurries
/// the step that runs.
class GameOverView final : public BaseWindow {
public:
    void Init(const BattleResult& finished);

    void OnCreate() override;

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, GameOverView& page);

    void ShowWon();
    void ShowLost();
    void PrepareButtons();
    Routine RunSequence();
    Task<> ShowStars();
    Task<> ShowExperience();
    Task<> ShowRewards();
    void LightStar(std::size_t place);
    /// Until the seconds have passed, or the player taps.
    Task<> Pause(float realSeconds);
    void ShowButtons();

    void OnConfirmClick() { Leave(SceneName::Menu); }
    void OnAgainClick();
    void GoTo(UIName page);
    /// Once, however often a button is tapped.
    void Leave(SceneName scene);

    BattleResult result;
    bool isHurried = false;
    bool isClose = false;  // the player leaves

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
    Ref<Button> shopBtn;
    Ref<Button> cardBtn;
    Ref<Button> roleBtn;
    Ref<Button> talentBtn;
    Ref<Object> btns;
    Ref<Button> confirmBtn;
    Ref<Button> againBtn;
    Ref<Text> againCost;
    Ref<Object> winBtns;
    Ref<Object> loseBtns;
    Ref<Button> confirmBtn2;
    Ref<Button> againBtn2;
    Ref<Text> againCost2;
    Ref<Button> touchBtn;
};

template <class Visitor>
void Describe(Visitor& visitor, GameOverView& page) {
    visitor("winView", page.winView);
    visitor("loseView", page.loseView);
    visitor("stars", page.stars);
    visitor("winTitle", page.winTitle);
    visitor("hero", page.hero);
    visitor("list", page.list);
    visitor("levelNum", page.levelNum);
    visitor("expBar", page.expBar);
    visitor("items", page.items);
    visitor("loseGold", page.loseGold);
    visitor("loseList", page.loseList);
    visitor("shopBtn", page.shopBtn);
    visitor("cardBtn", page.cardBtn);
    visitor("roleBtn", page.roleBtn);
    visitor("talentBtn", page.talentBtn);
    visitor("btns", page.btns);
    visitor("confirmBtn", page.confirmBtn);
    visitor("againBtn", page.againBtn);
    visitor("againCost", page.againCost);
    visitor("winBtns", page.winBtns);
    visitor("loseBtns", page.loseBtns);
    visitor("confirmBtn2", page.confirmBtn2);
    visitor("againBtn2", page.againBtn2);
    visitor("againCost2", page.againCost2);
    visitor("touchBtn", page.touchBtn);
}
REGISTER_COMPONENT(GameOverView);
