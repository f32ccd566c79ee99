/*
 * Declares the level tab, which remembers one trap between calls and works on it whenever a button
 * is tapped. The window hands that trap over through `UpdateGUI` and can later refresh the prices
 * alone.
 */
#pragma once

#include "data/GameTypes.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/cards/CardItem.h"
#include "ui/cards/VideoPlayPanel.h"
#include "ui/pages/BaseWindow.h"

/// The card window's first tab: what the trap does, and its next level.
class CardUpgrade_LevelPart final : public BaseWindow {
public:
    // Redraws everything, prices included, and makes `shown` the trap that later taps will level
    // up.
    void UpdateGUI(TrapType shown);
    /// Shows what the next level costs and what the player has of it.
    void UpdateConsume();
    Button* BtnCardLevelUp() const { return btn_upgrade.Get(); }

    void OnCreate() override;

private:
    // Tries to gain up to `most` levels and tells whether there was at least one. On failure it
    // shows the player a tip itself, so callers needn't.
    bool LevelUp(int most);
    Routine CheerTheCard();

    TrapType trap = TrapType::Dart;

    Ref<CardItem> cardItem;
    Ref<VideoPlayPanel> videoPlayPanel;
    Ref<Text> txt_card_desc, txt_card_lv_cur, txt_card_lv_next, txt_consume_gold, txt_consume_gear,
        node_lock_info;
    Ref<Object> node_lv_preview, node_preview_lock, node_bottom, node_ability_content, tips_bottom_lvmax;
    Ref<Button> btn_upgrade, btn_allUpgrade;
    Ref<ParticleSystem> paidGold, paidGear, levelSparks;

    FIELDS(CardUpgrade_LevelPart, cardItem, videoPlayPanel, txt_card_desc, txt_card_lv_cur, txt_card_lv_next,
           txt_consume_gold, txt_consume_gear, node_lock_info, node_lv_preview, node_preview_lock,
           node_bottom, node_ability_content, tips_bottom_lvmax, btn_upgrade, btn_allUpgrade, paidGold,
           paidGear, levelSparks);
};
REGISTER_COMPONENT(CardUpgrade_LevelPart);
