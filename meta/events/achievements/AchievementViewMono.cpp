/*
 * Draws a card for each entry of AchievementLooks, with progress and badge taken from
 * AchievementBook, and opens the group's own page on a tap. The cards are filled on show and again
 * at each RefreshAchievement while the page is active.
 */
#include "meta/events/achievements/AchievementViewMono.h"

#include "core/EventCenter.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/events/achievements/AchievementBook.h"
#include "meta/events/achievements/AchievementLooks.h"
#include "meta/events/achievements/AchievementTypeViewMono.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/widgets/ProgressBar.h"

void AchievementViewMono::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, &AchievementViewMono::Hide);
    EventCenter::AddListener(UIEvent::RefreshAchievement, this, &AchievementViewMono::OnRefreshAchievement);
}

void AchievementViewMono::ShowExample(std::string_view) {
    // The flag is static, so this switches achievements on for the whole game and not just for
    // this page.
    AchievementSystem::isUnlock = true;
    AchievementSystem::Init();
}

void AchievementViewMono::OnRefreshAchievement() {
    if (!IsActive()) return;
    FillRows(*content, AchievementLooks, [this](Object& card, const AchievementLook& look) {
        const AchievementBook::Group group = AchievementBook::GetGroup(look.type);
        card.Get<Image>().SetSprite(look.cloth);
        card.Get<Image>("icon").SetSprite(look.icon);
        card.Get<Image>("titleImage")
            .SetSprite(group.IsComplete() ? "interface/kit/level_tag" : "interface/kit/pill");
        card.Get<Text>("titleImage/titleText").SetTerm(std::string(look.title));
        ShowProgress(card.GetChild("slider"), group.completeLayers, group.layers);
        card.GetChild("redDot").SetActive(group.HasBadge());
        // The same card may be filled many times, so the handler has to replace the former one, or
        // a single tap would open the page repeatedly. The type is captured by value because
        // `look` is only a reference passed to this call.
        card.Get<Button>().onClick.ListenAnew(*this, [type = look.type] {
            GUIManager::Instance().ShowUI<AchievementTypeViewMono>(
                UIName::AchievementTypeView,
                [type](AchievementTypeViewMono& page) { page.shownType = type; });
        });
    });
}
