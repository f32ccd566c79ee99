#include "meta/board/rules/BoardHero.h"

#include "data/save/PlayerData.h"
#include "meta/board/rules/BoardCells.h"

bool BoardHero::IsOwned() {
    return PlayerData::Instance().IsUnlockRole(eventUnlockRole);
}

void BoardHero::UnlockIfComplete() {
    if (GetMonopolyData().roleClipNum >= ROLEUNLOCKNEEDCLIPS && !IsOwned())
        PlayerData::Instance().UnlockRole(eventUnlockRole);
}
