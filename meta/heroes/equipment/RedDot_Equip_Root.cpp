#include "meta/heroes/equipment/RedDot_Equip_Root.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/save/BaseEquipItem.h"
#include "data/save/PlayerData.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

bool WantsWearOrLevel(const EquipItem& item) {
    if (item->apparel != ApparelState::Equipped) return !EquipRules::FindWorn(EquipRules::RowOf(*item).area);
    return EquipRules::IsUpgradable(*item);
}

bool HasUpgradeBadge() {
    if (!Tools::IsUnlockFunction(Feature::Equipment)) return false;
    RedDotDataMgr::Equip_Upgrade_isRead =
        std::ranges::any_of(PlayerData::Instance().data.equipAll, WantsWearOrLevel);
    return RedDotDataMgr::Equip_Upgrade_isRead || RedDotDataMgr::Equip_Compound_isRead;
}

bool HasMergeBadge() {
    RedDotDataMgr::Equip_Compound_isRead =
        Tools::IsUnlockFunction(Feature::Equipment) &&
        std::ranges::any_of(PlayerData::Instance().data.equipAll, &BaseEquipItem::IsCompounded);
    return RedDotDataMgr::Equip_Compound_isRead;
}

}  // namespace

void RedDot_Equip_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree(
        {BadgeWhen("Equipment_Upgrade_Root", "", HasUpgradeBadge),
         BadgeWhen("Equip_Compound_Root", "Equipment_Upgrade_Root", HasMergeBadge)});
    RedDotSystem::Instance().UpdateParentToChildNode("Equipment_Upgrade_Root");
}
