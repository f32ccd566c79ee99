/*
 * Registers one badge node that lights up while at least one trap in the card collection is unread
 * in the trap-select data. With an empty collection all_of is true, so the badge stays off.
 */
#include "meta/heroes/cards/RedDot_Game_TrapSelect_Root.h"

#include <algorithm>

#include "data/GameTypes.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_Game_TrapSelect_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Game_TrapSelect_Root", "", [] {
        RedDotDataMgr::Game_TrapSelect_Root_isRead =
            std::ranges::all_of(PlayerData::Instance().data.cardCollection, [](TrapType trap) {
                return RedDotDataMgr::GetTrapSelectRedDotDataById(
                           DataManager::Instance().GetTrapIdByType(trap))
                    .isRead;
            });
        return !RedDotDataMgr::Game_TrapSelect_Root_isRead;
    })});
}
