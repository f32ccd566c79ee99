#include "battle/modes/dungeon/CardModeRewardDetect.h"

#include <memory>

#include "battle/modes/dungeon/CardMode.h"
#include "battle/units/Unit.h"

void CardModeRewardDetect::Bind(Unit& boss) {
    boss.OnBeAttack +=
        [detect = std::make_shared<CardModeRewardDetect>()](Unit& hit) { detect->OnUnitBeAttack(hit); };
}

void CardModeRewardDetect::OnUnitBeAttack(Unit& boss) {
    constexpr float InvincibleSeconds = 2.0f;
    if (rewardProcess >= Steps) return;
    const float threshold = boss.unitData.hp * 0.2f * static_cast<float>(Steps - 1 - rewardProcess);
    if (boss.curHp > threshold) return;
    ++rewardProcess;
    boss.curHp = threshold;  // first, because the dead take no state
    if (auto* mode = dynamic_cast<CardMode*>(&GameModeBase::Current())) mode->ThrowCard(boss.RootPosition());
    if (rewardProcess < Steps) boss.SetToInvicibleState(InvincibleSeconds);
}
