/*
 * Draws the level tab for one trap and buys levels for it, either one or as many as possible.
 * `UpdateGUI` stores the trap that the buttons and `UpdateConsume` rely on, so it has to run
 * before they are used. `LevelUp` leaves the purchase to `CardGrowth`, then redraws the tab with
 * the new level and starts the celebration on top of it.
 */
#include "meta/heroes/cards/CardUpgrade_LevelPart.h"

#include <string>

#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/CardAbilityDisplayContainer.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "meta/heroes/cards/CardUpgradePanel.h"
#include "ui/cards/CardUpGradeAbilityPage.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"

void CardUpgrade_LevelPart::OnCreate() {
    BaseWindow::OnCreate();
    btn_upgrade->onClick.Listen(*this, [this] {
        if (LevelUp(1)) GameManager::Instance().MatchGuide();
    });
    // The level cap serves as a count that is at least as large as the number of levels left: at
    // level 7 with a cap of 30 it asks for 30, though 23 remain.
    btn_allUpgrade->onClick.Listen(*this, [this] { LevelUp(PlayerData::Instance().GetCardMaxLv(trap)); });
}

void CardUpgrade_LevelPart::UpdateGUI(TrapType shown) {
    NodePath::LinkNode(*this);
    trap = shown;
    const PlayerData& player = PlayerData::Instance();
    const auto& row = NeededRow<TrapSheet>(DataManager::Instance().GetTrapIdByType(trap));
    const bool isOwned = player.HasTrap(trap), isMaxLv = player.IsCardMaxLv(trap);
    node_lv_preview->SetActive(isOwned);
    node_preview_lock->SetActive(!isOwned);
    node_lock_info->SetText(isOwned ? "" : CardGrowth::UnlockText(trap));
    // The part must sit below a `CardUpgradePanel`, whose pointer is used unchecked. The buttons
    // vanish both when no level is left and when the window merely previews the card.
    node_bottom->SetActive(CardGrowth::HasLevelLeft(trap) &&
                           GetObject().FindInParents<CardUpgradePanel>()->OffersUpgrades());
    tips_bottom_lvmax->SetActive(isMaxLv);
    txt_card_desc->SetText(Tools::GetLanguageText(row, "trapDescription"));
    cardItem->Show(trap, false);
    videoPlayPanel->PlayVideo(row.path);
    FillRows<CardUpGradeAbilityPage>(
        *node_ability_content,
        CardAbilityDisplayContainer::Game().Containers.at(static_cast<std::size_t>(trap)).abilityItems,
        [this](CardUpGradeAbilityPage& line, const AbilityItem& item) { line.UpdateInfo(item, trap); });
    UpdateConsume();
    // A card that isn't owned has no level to show. Its level texts keep their old content, hidden
    // with `node_lv_preview`.
    if (!isOwned) return;
    txt_card_lv_cur->SetText(Tools::FormatLevel(player.GetTrapLv(trap)));
    txt_card_lv_next->SetText(isMaxLv ? "Max" : Tools::FormatLevel(player.GetTrapLv(trap) + 1));
}

void CardUpgrade_LevelPart::UpdateConsume() {
    const auto show = [](Text& text, int held, int price) {
        text.GetObject().Parent()->SetActive(price > 0);
        text.SetText(Tools::GetShowColor(held, price, Tools::FormatNum(held)) + "/" +
                     Tools::FormatNum(price));
    };
    const PlayerData& player = PlayerData::Instance();
    // Without a next level there is no price to look up, so the texts and buttons stay as they
    // were.
    if (!player.HasTrap(trap) || player.IsCardMaxLv(trap)) return;
    const CardLevelUpConsume price = CalcUtility::GetCardConsumeWithLv(player.GetTrapLv(trap));
    show(*txt_consume_gold, player.GetGoldCount(), price.gold);
    show(*txt_consume_gear, player.GetGearCount(), price.gear);
    // Both buttons follow the same check, since buying many levels also starts with affording the
    // next one.
    for (const Ref<Button>& button : {btn_upgrade, btn_allUpgrade})
        button->LookDisabled(!CardGrowth::FindLack(trap).empty());
}

bool CardUpgrade_LevelPart::LevelUp(int most) {
    // A result of 0 means that no level was gained. If levels are left, the tip names what is
    // lacking; otherwise a general message appears. The false result also keeps the single-level
    // button from calling `MatchGuide`.
    if (CardGrowth::LevelUp(trap, most) == 0) {
        GUIManager& pages = GUIManager::Instance();
        CardGrowth::HasLevelLeft(trap) ? pages.ShowTipViewByI2(CardGrowth::FindLack(trap))
                                       : pages.ShowTipView("Error!");
        return false;
    }
    SoundManager::Instance().PlaySound(CardGrowth::LevelSound);
    UpdateGUI(trap);
    CheerTheCard();
    return true;
}

Routine CardUpgrade_LevelPart::CheerTheCard() {
    constexpr float cardSize = 1.15f;
    for (const Ref<ParticleSystem>& paid : {paidGold, paidGear}) {
        paid->target = &cardItem->GetObject();
        paid->Play();
    }
    Bump(txt_card_lv_cur->GetObject(), 1.4f, 0.3f);
    // Waits in real time for as long as the level number's bump lasts, so the card's own sparks,
    // bump and flash follow it instead of overlapping.
    co_await RealSeconds(0.3f);
    levelSparks->Play();
    Bump(cardItem->GetObject(), 1.15f, 0.3f, cardSize);
    Flash(cardItem->GetObject());
}
