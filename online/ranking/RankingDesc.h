#pragma once

#include <optional>
#include <vector>

#include "data/save/OnlineRecords.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The box above a row of a ranking: the player's hero and traps. The next tap closes it.
class RankingDesc final : public BaseWindow {
public:
    /// Its tail ends at `pos`, a place in the world.
    void SetDescInfo(const std::vector<UsedTrapData>& traps, const std::optional<UsedRoleData>& hero,
                     Vec2 pos);

private:
    void ShowHero(const UsedRoleData& hero);
    void ShowTraps(const std::vector<UsedTrapData>& traps);
    void MoveTo(Vec2 pos);

    Ref<RectTransform> Bg;
    Ref<Object> roleInfo;
    Ref<Image> img_icon;
    Ref<Text> txt_level;
    Ref<Text> txt_name;
    Ref<Object> trap;  // the grid
    Ref<Object> arrow_down;

    FIELDS(RankingDesc, Bg, roleInfo, img_icon, txt_level, txt_name, trap, arrow_down);
};
REGISTER_COMPONENT(RankingDesc);
