#include "meta/board/rules/DiceBattle.h"

#include "core/Tools.h"
#include "meta/board/rules/OpenTurn.h"

int DrawDieFace() {
    return Tools::RandomNum(1, DieFaces + 1);
}

void DiceBattle::Throw() {
    if (IsOver()) return;
    --nowChallengeTime;
    const bool isDouble = Tools::RandomNum(0, 101) < 16;
    diceOne = diceTwo = DrawDieFace();
    while (!isDouble && diceTwo == diceOne)
        diceTwo = DrawDieFace();
    if (std::optional<OpenTurn> turn = OpenTurn::Find()) {
        ++turn->throwsMade;
        turn->Keep();
    }
    if (!isDouble) return;
    OpenTurn::Close();
    prize = Settle({.source = DTLogEvent::common_source::monopolyEvent,
                    .rewards = {{ShowRewardType::MonopolyControlDice, -1, 1}}});
}
