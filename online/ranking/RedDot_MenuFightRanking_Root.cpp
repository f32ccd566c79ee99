#include "online/ranking/RedDot_MenuFightRanking_Root.h"

#include "core/Tools.h"
#include "engine/system/Preferences.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr auto Menu_FightRanking_Root_Save = "RedDot_MenuFightRanking_Root_Menu_FightRanking";

}  // namespace

void RedDot_MenuFightRanking_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Menu_FightRanking_Root", "", [] {
        return Preferences::GetInt(Menu_FightRanking_Root_Save) != 1 ||
               !Tools::IsUnlockFunction(Feature::Rankings);
    })});
}

void RedDot_MenuFightRanking_Root::SetFightRankingRedDotState(bool isRead) {
    Preferences::SetInt(Menu_FightRanking_Root_Save, isRead ? 1 : 0);
    RedDotSystem::Instance().UpdateRedDotState("Menu_FightRanking_Root");
}
