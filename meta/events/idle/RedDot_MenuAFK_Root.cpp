#include "meta/events/idle/RedDot_MenuAFK_Root.h"

#include "data/save/PlayerData.h"
#include "meta/events/idle/AFKCalcBonus.h"
#include "meta/events/idle/IdleRewards.h"
#include "ui/badges/RedDotSystem.h"

namespace {

bool HasQuickForVideo() {
    return IdleRewards::VideoUsesLeft() > 0;
}

/// Uses that only a monthly card allows are not advertised by the badge.
bool HasQuickForGems() {
    PlayerData& player = PlayerData::Instance();
    return player.GetAFKData().gemQBC < IdleRewards::GEM_COUNT_LIMIT &&
           player.CampareGem(IdleRewards::GetCurConsumeGem());
}

}  // namespace

void RedDot_MenuAFK_Root::Init() {
    RedDotSystem& badges = RedDotSystem::Instance();
    badges.InitlizateRedDotTree({
        BadgeWhen("Menu_AFK_Root", "",
                  [] {
                      return AFKCalcBonus::IsFull() ||
                             !PlayerData::Instance().IsReadFunc(Feature::IdleRewards);
                  }),
        BadgeWhen("AFK_Get_Root", "Menu_AFK_Root", AFKCalcBonus::IsFull),
        BadgeWhen("AFK_QGet_Root", "", [] { return HasQuickForVideo() || HasQuickForGems(); }),
        BadgeWhen("AFK_QGet_Free_Root", "AFK_QGet_Root", HasQuickForVideo),
        BadgeWhen("AFK_QGet_Gem_Root", "AFK_QGet_Root", HasQuickForGems),
    });
    badges.UpdateParentToChildNode("Menu_AFK_Root");
    badges.UpdateParentToChildNode("AFK_QGet_Root");
}
