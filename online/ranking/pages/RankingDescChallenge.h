#pragma once

#include <string>
#include <vector>

#include "online/ranking/pages/RankingBubble.h"

/// Shows the numbers of an endless run beside its row.
class RankingDescChallenge final : public RankingBubble {
public:
    struct DescInfoData {
        std::string title;
        std::string info;
    };

    /// Shows as many entries as there are tiles for them. Stays closed when there are no entries.
    void SetDescInfo(const std::vector<DescInfoData>& descInfos, Vec2 pos, bool arrowDown);

private:
    Ref<Object> infoRoot;

    DERIVED_FIELDS(RankingDescChallenge, RankingBubble, infoRoot);
};
REGISTER_COMPONENT(RankingDescChallenge);
