#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of a chapter's full chest.
class RedDot_MenuChapterStar_Root final : public RedDotGroup {
public:
    void Init() override;
    /// "Read" while there is nothing to claim.
    static void SetChapterStarRedDotIsRead(bool isRead);
};

template <class Visitor>
void Describe(Visitor&, RedDot_MenuChapterStar_Root&) {}
REGISTER_COMPONENT(RedDot_MenuChapterStar_Root);
