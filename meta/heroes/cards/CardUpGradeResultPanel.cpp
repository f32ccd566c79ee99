/*
 * Empties the ability list each time the window shows, then fills it row by row in a coroutine for
 * the trap in the shared `CardItem::s_CurTrapType`. That static and the raised level must both be
 * in place beforehand, because the gains are worked out from level - 1 to the current level. A tap
 * closes the window and opens the card window again with its upgrades on offer.
 */
#include "meta/heroes/cards/CardUpGradeResultPanel.h"

#include <vector>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/CardAbilityDisplayContainer.h"
#include "data/UIName.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "engine/ui/Button.h"
#include "meta/heroes/cards/CardUpGradePanelObsolete.h"
#include "meta/heroes/cards/CardUpgradePanel.h"
#include "ui/UIEvent.h"
#include "ui/cards/CardUpGradeAbilityPage.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void CardUpGradeResultPanel::OnCreate() {
    BaseWindow::OnCreate();
    GetObject().Get<Button>().onClick.Listen(*this, &CardUpGradeResultPanel::OnTap);
}

void CardUpGradeResultPanel::OnShow() {
    const TrapType trap = CardItem::s_CurTrapType;
    txt_Tag->SetText(Tools::GetLanguageText(
        NeededRow<TrapSheet>(DataManager::Instance().GetTrapIdByType(trap)), "trapName"));
    node_cardItem->Show(trap, false);
    // Stopped before the rows are cleared, so that a run left over from an earlier showing can't
    // add entries to the emptied list.
    sequence.Stop();
    ShowRows(*node_abilityGroup, 0);
    sequence = ShowEntries(trap);
}

Routine CardUpGradeResultPanel::ShowEntries(TrapType trap) {
    const int level = PlayerData::Instance().GetTrapLv(trap);
    const std::vector<AbilityItem> items =
        CardAbilityDisplayContainer::Game().Containers.at(static_cast<std::size_t>(trap)).abilityItems;
    std::size_t shown = 0;
    for (const AbilityItem& item : items) {
        if (!item.isUp) continue;
        // `shown` counts the improved items alone, so skipped ones leave no gap: the first
        // improved item makes the count 1 and fills child 0.
        ShowRows(*node_abilityGroup, ++shown);
        const Object& entry = node_abilityGroup->Child(shown - 1);
        entry.Get<CardUpGradeAbilityPage>().UpdateInfo(item, trap);
        entry.Get<Text>("txt_ab_value")
            .SetText(CardUpGradeAbilityPage::GetAbilityCharArray(item, trap, level - 1, level).text);
        // The pause shrinks as the list grows: 0.1 s after the first entry, 0.05 s after the
        // second, 0.025 s after the fourth.
        co_await GameSeconds(0.1f / static_cast<float>(shown));
    }
}

void CardUpGradeResultPanel::OnClose() {
    sequence.Stop();
    BaseWindow::OnClose();
}

void CardUpGradeResultPanel::OnTap() {
    GUIManager::Instance().CloseUI(UIName::CardUpGradeResultPanel);
    GUIManager::Instance().ShowUI(UIName::CardUpgradePanel, [](Object& page) {
        if (auto* window = page.Find<CardUpgradePanel>()) window->SetBtnUpgradeActive(true);
        if (auto* earlier = page.Find<CardUpGradePanelObsolete>()) earlier->SetBtnUpgradeActive(true);
    });
    EventCenter::Broadcast(UIEvent::SHOW_MENU_ViEW);
    GameManager::Instance().MatchGuide();
}
