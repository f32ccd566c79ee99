#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of a chapter's full chests, and of the milestones of all stars.
class RedDot_MenuChapterStar_Root final : public RedDotGroup {
public:
    void Init() override;
    /// "Read" while there is nothing to claim.
    static void SetChapterStarRedDotIsRead(bool isRead);
    /// The badges of the three difficulties speak of this chapter from now on.
    static void UpdateDifficultyRedDot(int chapterId);
};

template <class Visitor>
void Describe(Visitor&, RedDot_MenuChapterStar_Root&) {}
REGISTER_COMPONENT(RedDot_MenuChapterStar_Root);
