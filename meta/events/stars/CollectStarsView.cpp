#include "meta/events/stars/CollectStarsView.h"

#include <algorithm>
#include <vector>

#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "engine/base/Numbers.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "meta/events/stars/CollectStarsItem.h"
#include "ui/lists/Track.h"
#include "ui/pages/GUIManager.h"

void CollectStarsView::OnCreate() {
    BaseWindow::OnCreate();
    rewardList->fill = [](Object& row, int index) {
        row.Get<CollectStarsItem>().Init(
            DataManager::Instance().GetRowDataList<CollectStars>().at(static_cast<std::size_t>(index)));
    };
    btn_back->onClick.Listen(*this, [] { GUIManager::Instance().CloseUI(UIName::CollectStarsView); });
    btn_tip->onClick.Listen(*this, [] { GUIManager::Instance().ShowTipViewByI2("Tips_MenuTotalStarInfo"); });
}

void CollectStarsView::RefreshItems() {
    const auto& milestones = DataManager::Instance().GetRowDataList<CollectStars>();
    const int total = CollectStarSystem::CalcTotalStar();
    txt_starNum->SetText(total);
    rewardList->Show(static_cast<int>(milestones.size()));

    std::vector<int> marks;
    for (const CollectStars& milestone : milestones)
        marks.push_back(milestone.star);
    const float rowHeight = rewardList->cell->Rect()->Height(), filled = GetFilledRows(total, marks);
    rail->SetHeight((static_cast<float>(marks.size()) - 0.5f) * rowHeight);
    railFill->SetHeight(filled * rowHeight);

    const auto ready =
        std::ranges::find(milestones, ShowRewardItemState::Claim, CollectStarSystem::GetMilestoneState);
    const auto target = ready == milestones.end() ? Floor(filled - 0.5f) : ready - milestones.begin();
    GlideTo(*rewardRootScroll, (static_cast<float>(target) + 0.5f) * rowHeight);
}
