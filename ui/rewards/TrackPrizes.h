#pragma once

#include <string>
#include <vector>

#include "core/Tools.h"
#include "data/rewards/ShowRewardData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/pages/BaseWindow.h"

/// The widget `TrackPrizes`: what one row of a pass or track gives, on a paper that the player taps to claim
/// it.
class TrackPrizes final : public BaseWindow {
public:
    /// An offered row shines and says "Claim".
    void Show(const std::vector<ShowRewardData>& rewards, ShowRewardItemState state, bool isOffered);
    /// Shows the row as being claimed together with others, until the next `Show`.
    void LightUp();
    CallBack<>& OnTap() const { return GetObject().Get<Button>().onClick; }

private:
    std::string paperSprite = "interface/kit/row";  // the paper's picture before it is claimed

    Ref<Image> paper;
    Ref<Object> cells, glow, btn_Claim, badge_claim, lock;

    FIELDS(TrackPrizes, paperSprite, paper, cells, glow, btn_Claim, badge_claim, lock);
};
REGISTER_COMPONENT(TrackPrizes);
