#pragma once

#include <functional>

#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/DiceBattle.h"
#include "ui/pages/BaseWindow.h"

class BoardDie;

/// The hero in the cage, and the two dice that may free them. It closes by itself when the `DiceBattle` is
/// over.
class MonopolyBattleViewMono final : public BaseWindow {
public:
    /// Called once, when the window closes next.
    std::function<void()> onClose;

    void InitProperty() override;
    void OnShow() override;
    void OnClose() override;

private:
    Routine OnBattleBtnClicked();
    void ShowThrowsLeft();
    void ShowDoubles();

    DiceBattle battle;
    Routine throwing;

    Ref<Button> battleBtn;
    Ref<Text> canBattleTime;
    Ref<BoardDie> leftDie, rightDie;
    Ref<Puppet> hero, prison, prisonBack;

    FIELDS(MonopolyBattleViewMono, battleBtn, canBattleTime, leftDie, rightDie, hero, prison, prisonBack);
};
REGISTER_COMPONENT(MonopolyBattleViewMono);
