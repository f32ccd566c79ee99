#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the rankings' button. It shows until the button is used for the first time.
class RedDot_MenuFightRanking_Root final : public RedDotGroup {
public:
    void Init() override;
    static void SetFightRankingRedDotState(bool isRead);
};
REGISTER_COMPONENT(RedDot_MenuFightRanking_Root);
