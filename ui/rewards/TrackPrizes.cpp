#include "ui/rewards/TrackPrizes.h"

#include "ui/motion/Flourish.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/RewardShowItem.h"

void TrackPrizes::Show(const std::vector<ShowRewardData>& rewards, ShowRewardItemState state,
                       bool isOffered) {
    NodePath::LinkNode(*this);
    const bool isLocked = state == ShowRewardItemState::Lock;
    FillRows<RewardShowItem>(*cells, rewards, [&](RewardShowItem& cell, const ShowRewardData& reward) {
        cell.Init(reward);
        cell.SetState(isLocked ? ShowRewardItemState::None : state);  // the row has one lock for all
    });
    paper->SetSprite(state == ShowRewardItemState::Done ? "interface/kit/row_done" : paperSprite);
    lock->SetActive(isLocked);
    for (const Ref<Object>& mark : {glow, btn_Claim, badge_claim})
        mark->SetActive(isOffered);
}

void TrackPrizes::LightUp() {
    glow->SetActive(true);
    btn_Claim->SetActive(false);
    badge_claim->SetActive(false);
    Bump(*cells, 1.3f, 0.25f);
}
