#include "online/profile/RedDot_Menu_Profile.h"

#include "data/save/PlayerData.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

bool HasNewAvatar() {
    return !PlayerData::Instance().data.profile.redDotAvatar.empty();
}
bool HasNewFrame() {
    return !PlayerData::Instance().data.profile.redDotFrame.empty();
}

}  // namespace

void RedDot_Menu_Profile::Init() {
    RedDotSystem& badges = RedDotSystem::Instance();
    badges.InitlizateRedDotTree({
        BadgeWhen("Menu_Profile", "", [] { return HasNewAvatar() || HasNewFrame(); }),
        BadgeWhen("Menu_ProfileAvatar", "Menu_Profile", HasNewAvatar),
        BadgeWhen("Menu_ProfileFrame", "Menu_Profile", HasNewFrame),
        BadgeWhen("Menu_ProfileNameChange", "Menu_Profile",
                  [] { return !RedDotDataMgr::redDot_Data().isReadNameChange; }),
    });
    badges.UpdateParentToChildNode("Menu_Profile");
}
