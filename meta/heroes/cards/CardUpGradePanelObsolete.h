#pragma once

#include "data/GameTypes.h"
#include "engine/base/Operations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/heroes/cards/TrapAbilityPanel.h"
#include "ui/cards/TrapDescPopup.h"
#include "ui/pages/BaseWindow.h"

/// The earlier form of the card window: level, grade and traits in one view, at the prices of that time. It
/// can replace `CardUpgradePanel`. Every upgrade leads to the result window.
class CardUpGradePanelObsolete final : public BaseWindow {
public:
    void ShowInfo(TrapType trap);
    /// Takes effect with the next `ShowInfo`.
    void SetBtnUpgradeActive(bool active) { btn_upgrade_state = active; }

    Button* BtnCardUpgrade() const { return btn_card_upgrade.Get(); }
    Button* BtnClose() const { return btn_close.Get(); }
    OPERATIONS(CardUpGradePanelObsolete, BtnCardUpgrade, BtnClose);

    void OnCreate() override;
    void OnShow() override;
    void ShowExample(std::string_view) override { SetBtnUpgradeActive(true); }
    /// Does nothing during a lesson.
    void Hide() override;

private:
    bool IsMax() const;
    void ShowTitle(const TrapSheet& row);
    void ShowLevel(bool isOwned);
    void ShowPrices();
    void CardAbiliyUp();
    void CardBreak();
    static void ShowResult(int sound);

    TrapType curType = TrapType::Dart;
    bool btn_upgrade_state = false;

    Ref<Image> img_grade;
    Ref<Text> txt_grade, txt_tarp_name, txt_card_lv_cur, txt_card_lv_next, txt_card_maxlv, txt_consume_gear,
        txt_consume_break, txt_upgrade, txt_break;
    Ref<TrapAbilityPanel> trapAbilityPanel;
    Ref<Object> node_character, node_lv_preview, node_card_max, node_consume_group, node_break;
    Ref<Button> btn_card_upgrade, btn_card_break, btn_close;
    Ref<TrapDescPopup> descPopup;

    FIELDS(CardUpGradePanelObsolete, img_grade, txt_grade, txt_tarp_name, txt_card_lv_cur, txt_card_lv_next,
           txt_card_maxlv, txt_consume_gear, txt_consume_break, txt_upgrade, txt_break, trapAbilityPanel,
           node_character, node_lv_preview, node_card_max, node_consume_group, node_break, btn_card_upgrade,
           btn_card_break, btn_close, descPopup);
};
REGISTER_COMPONENT(CardUpGradePanelObsolete);
