#pragma once

#include "data/save/OnlineRecords.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Shows another player's trap as an animated figure on a tile.
class RankingTrapInfo final : public BaseWindow {
public:
    void SetDescInfo(const UsedTrapData& trap);

private:
    Ref<Image> bg_trap;
    Ref<Puppet> figure;
    Ref<Text> txt_level;

    FIELDS(RankingTrapInfo, bg_trap, figure, txt_level);
};
REGISTER_COMPONENT(RankingTrapInfo);
