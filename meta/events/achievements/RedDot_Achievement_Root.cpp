/*
 * Ties the badge of the achievements' button to the badges of the groups, and offers a call that
 * has its node updated.
 */
#include "meta/events/achievements/RedDot_Achievement_Root.h"

#include "meta/events/achievements/AchievementBook.h"
#include "ui/badges/RedDotSystem.h"

void RedDot_Achievement_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen("Menu_AchievementIconButton", "", [] {
        // The first group with a badge settles the answer. Count is the end mark and is not asked.
        for (int group = 0; group < static_cast<int>(achievementType::Count); ++group) {
            if (AchievementBook::GetGroup(static_cast<achievementType>(group)).HasBadge()) return true;
        }
        return false;
    })});
}

void RedDot_Achievement_Root::UpdateAchievementRedDot() {
    RedDotSystem::Instance().UpdateParentToChildNode("Menu_AchievementIconButton");
}
