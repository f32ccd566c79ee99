#include "meta/heroes/talents/RedDot_Talent_Root.h"

#include "data/save/PlayerData.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_Talent_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree(
        {BadgeWhen("Talent_Root", "", [] { return PlayerData::Instance().data.talent >= 1; })});
}
