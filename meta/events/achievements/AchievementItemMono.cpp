/*
 * Fills one row of the achievement window from what AchievementBook knows. UpdateAchievement asks
 * for the progress, the claimable state and the finished state, then sets the picture, texts, bar
 * and reward from them. The row doesn't follow later changes by itself, so it must be updated
 * again after them. A press on the claim button goes back to the book, whose receipt is then
 * shown.
 */
#include "meta/events/achievements/AchievementItemMono.h"

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "engine/base/Numbers.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/achievements/AchievementBook.h"
#include "ui/widgets/ProgressBar.h"

namespace {

/// The hero or the level that takes the place of "MM" in a description.
std::string SubjectOf(const Achievement& row) {
    const DataManager& tables = DataManager::Instance();
    const int id = row.moreData.empty() ? 0 : row.moreData.front();
    if (const auto* hero = tables.GetData<GameRole>(id); hero && row.moreDataType == 1)
        return Tools::GetLanguageText(*hero, "name");
    if (const auto* level = tables.GetData<Levels>(id); level && row.moreDataType == 2)
        return Campaign::NameOf(*level);
    // Returning the mark itself leaves the description as it was when neither a hero nor a level
    // applies.
    return "MM";
}

// Layers count from 0. Each mark is replaced once, at its first place in the text, and a missing
// mark changes nothing.
std::string DescribeLayer(const Achievement& row, int layer) {
    std::string text = Tools::GetLanguageText(row, "desc");
    const auto replace = [&text](std::string_view mark, const std::string& value) {
        if (const std::size_t place = text.find(mark); place != text.npos)
            text.replace(place, mark.size(), value);
    };
    replace("XX", std::to_string(Truncate(AchievementBook::GetLayerTarget(row, layer))));
    replace("MM", SubjectOf(row));
    return text;
}

}  // namespace

void AchievementItemMono::UpdateAchievement(const Achievement& row) {
    const AchievementBook::AchievementProgress progress = AchievementBook::Instance().GetProgress(row);
    const bool isClaimable = AchievementBook::IsClaimable(row),
               isFinished = AchievementBook::isAllGotAchievement(row);
    GetObject().Get<Image>().SetSprite(isFinished ? "interface/kit/row_done" : "interface/kit/row");
    // Both numbers are raised by one because loopLayer starts at 0 and LoopCount leaves out the
    // first layer: 0 with a LoopCount of 2 reads " (1/3)". A single layer shows no suffix.
    const std::string layer =
        " (" + std::to_string(progress.loopLayer + 1) + "/" + std::to_string(row.LoopCount + 1) + ")";
    nameText->SetText(Tools::GetLanguageText(row, "name") + (row.LoopCount >= 1 ? layer : ""));
    desc->SetText(DescribeLayer(row, progress.loopLayer));
    ShowProgress(*slider, Truncate(progress.nowProgress), Truncate(progress.maxProgress));

    // The two reward items take turns, so the one filled below must be the one made active here.
    reward->GetObject().SetActive(!isClaimable);
    claimBtn->GetObject().SetActive(isClaimable);
    (isClaimable ? claimReward : reward)->Show(AchievementBook::GetReward(row), "x", false);
    if (isFinished) reward->SetState(ShowRewardItemState::Done);
    reward->GetObject().Get<WidgetGroup>().takesTouch = !isFinished;
    // The listener holds the row by reference, so the achievement must outlive it.
    claimBtn->onClick.ListenAnew(*this, [&row] { AchievementBook::Instance().ClaimLayer(row).Show(); });
}
