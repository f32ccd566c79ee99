/*
 * Shows one achievement group and lets the player open its chest. Whoever opens the page chooses
 * the group through shownType. UpdatePage then draws everything from a newly fetched Group, both
 * when the page is shown and when RefreshAchievement is sent.
 */
#include "meta/events/achievements/AchievementTypeViewMono.h"

#include "core/EventCenter.h"
#include "meta/events/achievements/AchievementItemMono.h"
#include "meta/events/achievements/AchievementLooks.h"
#include "ui/UIEvent.h"
#include "ui/pages/Rows.h"
#include "ui/widgets/ProgressBar.h"

void AchievementTypeViewMono::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, &AchievementTypeViewMono::Hide);
    blackCloseBtn->onClick.Listen(*this, &AchievementTypeViewMono::Hide);
    chestClick->onClick.Listen(*this, &AchievementTypeViewMono::OnChestClick);
    EventCenter::AddListener(UIEvent::RefreshAchievement, this, &AchievementTypeViewMono::UpdatePage);
}

void AchievementTypeViewMono::UpdatePage() {
    // A refresh that arrives while the page is hidden can be skipped, because OnShow runs the same
    // update.
    if (!IsActive()) return;
    // The enum's number is the index here, so AchievementLooks has to keep the order of
    // achievementType.
    const AchievementLook& look = AchievementLooks.at(static_cast<std::size_t>(shownType));
    const AchievementBook::Group group = AchievementBook::GetGroup(shownType);
    title->SetTerm(std::string(look.title));
    iconText->SetTerm(group.isChestOpened ? "Common_Completed" : "Achievement_FinishAll");
    groupIcon->SetSprite(look.icon);
    ShowProgress(*groupBar, group.completeLayers, group.layers);
    chest->SetSprite(group.isChestOpened ? "treasure/puppet/chest_grand_open"
                                         : "treasure/puppet/chest_grand");
    chestLight->SetActive(group.IsChestReady());
    redDot->SetActive(group.IsChestReady());
    itemDetailShow->GetObject().SetActive(false);
    FillRows<AchievementItemMono>(
        *content, group.rows,
        [](AchievementItemMono& item, const Achievement* row) { item.UpdateAchievement(*row); });
    // Ends a scroll that is still running, which could otherwise move the list on from the
    // position set next.
    list->Stop();
    list->SetNormalizedPosition({0.0f, 1.0f});
}

void AchievementTypeViewMono::OnChestClick() {
    const AchievementBook::Group group = AchievementBook::GetGroup(shownType);
    // A ready chest is claimed. One that is not ready yet only shows its rewards below the button,
    // and an opened one ignores the tap.
    if (group.IsChestReady()) return AchievementBook::OpenChest(shownType).Show();
    if (!group.isChestOpened)
        itemDetailShow->ShowBelow(*chestClick->GetObject().Rect(),
                                  AchievementBook::GetChestRewards(shownType));
}
