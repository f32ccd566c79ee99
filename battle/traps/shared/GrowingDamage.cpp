#include "battle/traps/shared/GrowingDamage.h"

#include <algorithm>

#include "data/tables/TrapSheets.h"

void GrowingDamage::Learn(const TrapCharacter& row) {
    step = row.attackUp;
    most = row.maxAttackUp;
    secondsPerStep = row.param1;
}

void GrowingDamage::Grow(float elapsed) {
    seconds += elapsed;
    if (seconds < secondsPerStep) return;
    seconds = 0.0f;
    share = std::min(share + step, most);
}
