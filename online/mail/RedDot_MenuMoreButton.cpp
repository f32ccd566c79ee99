#include "online/mail/RedDot_MenuMoreButton.h"

#include <algorithm>

#include "online/mail/MailManager.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_MenuMoreButton::Init() {
    const auto isMailWaiting = [] {
        return std::ranges::any_of(MailManager::Instance().data.mailDatas, [](const MailConfig& mail) {
            return !mail.isReceived && mail.cdKeyBake.empty() && !mail.IsExpired();
        });
    };
    RedDotSystem& badges = RedDotSystem::Instance();
    badges.InitlizateRedDotTree({BadgeWhen("Menu_MoreButton", "", isMailWaiting),
                                 BadgeWhen("Menu_MailButton", "Menu_MoreButton", isMailWaiting)});
    badges.UpdateParentToChildNode("Menu_MoreButton");
}
