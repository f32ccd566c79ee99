#include "meta/blessings/RedDot_Menu_Global_Buff_Root.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "meta/blessings/Blessings.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_Menu_Global_Buff_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen(Key, {}, [] {
        const PlayerData& player = PlayerData::Instance();
        RedDotDataMgr::Menu_GlobalBuff_Root_isRead =
            std::ranges::max(player.data.videoBuffTime) > 0 && player.IsReadFunc(Feature::Blessings);
        return !RedDotDataMgr::Menu_GlobalBuff_Root_isRead;
    })});
    RedDotSystem::Instance().UpdateParentToChildNode(Key);
}
