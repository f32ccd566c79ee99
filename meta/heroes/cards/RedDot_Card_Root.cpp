/*
 * Registers one badge node whose condition walks the player's card collection and lights up as
 * soon as one trap passes the test below. The result is also kept, inverted, in a flag of
 * RedDotDataMgr.
 */
#include "meta/heroes/cards/RedDot_Card_Root.h"

#include <algorithm>

#include "data/GameTypes.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

bool WantsAttention(TrapType trap) {
    // A trap with no step left never lights the badge, even while its card is unread.
    if (!CardGrowth::HasStepLeft(trap)) return false;
    if (!RedDotDataMgr::GetTrapRedDotDataById(DataManager::Instance().GetTrapIdByType(trap)).isRead)
        return true;
    return (CardGrowth::HasLevelLeft(trap) && CardGrowth::FindLack(trap).empty()) ||
           PlayerData::Instance().CampareCardCount(trap, CalcUtility::GetCardUpGradeConsume(trap));
}

}  // namespace

void RedDot_Card_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Card_Trap_Root", "", [] {
        RedDotDataMgr::Card_Trap_isRead =
            std::ranges::none_of(PlayerData::Instance().data.cardCollection, WantsAttention);
        return !RedDotDataMgr::Card_Trap_isRead;
    })});
}
