/*
 * Draws one row of the growth fund, with its level and the prizes of the tracks in the states that
 * GrowthFundSystem gives. A tap on a prize either explains why it cannot be taken or has
 * GrowthFundPanel claim the whole page, not this prize alone.
 */
#include "meta/events/fund/GrowthFundItem.h"

#include "data/tables/PackSheets.h"
#include "meta/events/fund/GrowthFundPanel.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/NodePath.h"

void GrowthFundItem::OnCreate() {
    BaseWindow::OnCreate();
    for (const GrowthArgType track : GrowthFundSystem::Tracks)
        PrizesOf(track).OnTap().Listen(*this, &GrowthFundItem::OnInfoClick, track);
}

TrackPrizes& GrowthFundItem::PrizesOf(GrowthArgType track) const {
    if (track == GrowthArgType::Arg01) return *arg01;
    return track == GrowthArgType::Arg02 ? *arg02 : *arg03;
}

// The panel's list calls this whenever it fills a row, so everything that depends on the page or
// the index is set again here.
void GrowthFundItem::Init(int page, int rowIndex, const GrowthFund& row) {
    NodePath::LinkNode(*this);
    curPage = page;
    index = rowIndex;
    GetObject().name = "Reward_" + std::to_string(index + 1);
    for (const GrowthArgType track : GrowthFundSystem::Tracks) {
        const ShowRewardItemState state = GrowthFundSystem::GetState(page, index, track);
        PrizesOf(track).Show(GrowthFundSystem::GetRewardData(row, track), state,
                             state == ShowRewardItemState::Claim);
    }
    // Rows count from 0, and the last reached index is -1 if the level has reached none. With 2 as
    // the last reached index, rows 0 to 2 are lit.
    img_level->SetSprite(index <= GrowthFundSystem::GetIndexByPage(page) ? "interface/kit/step_on"
                                                                         : "interface/kit/step_off");
    txt_level->SetText(row.user_level);
}

void GrowthFundItem::OnInfoClick(GrowthArgType track) {
    GUIManager& pages = GUIManager::Instance();
    // The state is worked out anew at the tap and not kept from the drawing, since the level or
    // the save may have changed.
    switch (GrowthFundSystem::GetState(curPage, index, track)) {
        case ShowRewardItemState::None:
            return;
        case ShowRewardItemState::Done:
            return pages.ShowTipViewByI2("BattlePass_ReceivedRewards");
        case ShowRewardItemState::Lock:
            // Lock has two causes. On an open track the level is still too low; otherwise the
            // track has not been bought.
            return pages.ShowTipViewByI2(GrowthFundSystem::IsOpen(curPage, track)
                                             ? "BattlePass_InsufficientLevel"
                                             : "GrowthFund_Tips_Unlock");
        case ShowRewardItemState::Claim:
            return pages.FindUI<GrowthFundPanel>()->GetCurPageAllReward();
    }
}
