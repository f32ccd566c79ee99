#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of a chapter's full chests, and of the milestones of all stars.
class RedDot_MenuChapterStar_Root final : public RedDotGroup {
public:
    void Init() override;
    /// The badge counts as read while there is nothing to claim.
    static void SetChapterStarRedDotIsRead(bool isRead);
    /// From now on the badges of the three difficulties stand for this chapter.
    static void UpdateDifficultyRedDot(int chapterId);

    FIELDS(RedDot_MenuChapterStar_Root);
};
REGISTER_COMPONENT(RedDot_MenuChapterStar_Root);
