#include "meta/board/window/MonopolyBattleViewMono.h"

#include <string>
#include <utility>

#include "core/sound/SoundManager.h"
#include "engine/puppet/Puppet.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/board/window/BoardDie.h"
#include "meta/board/window/MonopolyPlayerMono.h"

void MonopolyBattleViewMono::InitProperty() {
    battleBtn->onClick.Listen(*this, [this] {
        if (!throwing.IsRunning()) throwing = OnBattleBtnClicked();
    });
}

void MonopolyBattleViewMono::OnShow() {
    battle = {};
    ShowCurrentHero(*hero);
    prison->Stop();
    prisonBack->Stop();
    leftDie->ShowFace(4);
    rightDie->ShowFace(2);
    ShowThrowsLeft();
}

void MonopolyBattleViewMono::OnClose() {
    BaseWindow::OnClose();
    if (onClose) std::exchange(onClose, nullptr)();
}

/// Throws both dice. The second one rests a little later, which keeps the player in suspense.
Routine MonopolyBattleViewMono::OnBattleBtnClicked() {
    constexpr float leftSeconds = 0.8f, rightSeconds = 1.1f, lookSeconds = 0.35f, cageSeconds = 0.5f;
    battle.Throw();
    ShowThrowsLeft();
    leftDie->Roll(leftSeconds);
    rightDie->Roll(rightSeconds);
    SoundManager::Instance().PlaySound(SoundDefine::Monopoly_Dice);
    co_await GameSeconds(leftSeconds);
    leftDie->ShowFace(battle.diceOne);
    co_await GameSeconds(rightSeconds - leftSeconds);
    rightDie->ShowFace(battle.diceTwo);
    if (battle.prize) {
        ShowDoubles();
        co_await GameSeconds(cageSeconds);
    }
    co_await GameSeconds(lookSeconds);
    if (!battle.IsOver()) co_return;
    battle.prize.Show();
    Hide();
}

void MonopolyBattleViewMono::ShowThrowsLeft() {
    TextParameters parts;
    parts["time"] = "<color=red>" + std::to_string(battle.nowChallengeTime) + "</color>";
    canBattleTime->SetText(Languages::Translate("MonopolyBattleTimes", parts));
}

void MonopolyBattleViewMono::ShowDoubles() {
    leftDie->Flash();
    rightDie->Flash();
    prison->Play("open", PlayMode::Once);
    prisonBack->Play("open", PlayMode::Once);
}
