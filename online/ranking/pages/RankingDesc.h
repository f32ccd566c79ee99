#pragma once

#include <optional>
#include <vector>

#include "data/save/OnlineRecords.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/ranking/pages/RankingBubble.h"

/// Shows the hero and the traps of a row in a ranking.
class RankingDesc final : public RankingBubble {
public:
    void SetDescInfo(const std::vector<UsedTrapData>& traps, const std::optional<UsedRoleData>& hero,
                     Vec2 pos, bool arrowDown);

private:
    void ShowHero(const UsedRoleData& hero);
    void ShowTraps(const std::vector<UsedTrapData>& traps);

    Ref<Object> roleInfo;
    Ref<Image> img_icon;
    Ref<Text> txt_level;
    Ref<Text> txt_name;
    Ref<Object> trap;  // the grid of cards

    DERIVED_FIELDS(RankingDesc, RankingBubble, roleInfo, img_icon, txt_level, txt_name, trap);
};
REGISTER_COMPONENT(RankingDesc);
