#include "meta/heroes/roster/RedDot_Role_Root.h"

#include "data/GameTypes.h"
#include "data/save/PlayerData.h"
#include "meta/heroes/roster/Heroes.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_Role_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Card_Role_Root", "", [] {
        const RedDot_Data& unseen = PlayerData::Instance().data.redDot_Data;
        bool isShown = !unseen.preSelectRole.empty() || unseen.preSelectRoleSkill.Size() > 0;
        for (int hero = 0; hero < Heroes::Count && !isShown; ++hero)
            isShown = Heroes::IsAnythingAffordable(static_cast<RoleType>(hero));
        return isShown;
    })});
}
