#pragma once

#include "data/GameTypes.h"
#include "engine/base/Operations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "meta/heroes/cards/CardUpgrade_GradePart.h"
#include "meta/heroes/cards/CardUpgrade_LevelPart.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// The window of the card in `CardItem::s_CurTrapType`, with one tab for its level and one for its grade.
class CardUpgradePanel final : public BaseWindow, public Uncovered {
public:
    /// Shows a card that is on offer somewhere, without its upgrades.
    static void Preview(TrapType trap);
    /// Takes effect until the window closes.
    void SetBtnUpgradeActive(bool active) { offersUpgrades = active; }
    bool OffersUpgrades() const { return offersUpgrades; }

    Button* BtnCardLevelUp() const { return cardUpgrade_LevelPart->BtnCardLevelUp(); }
    Toggle* BtnUpgradeTag() const { return btn_part_grade.Get(); }
    Button* BtnCardUpgrade() const { return cardUpgrade_gradePart->BtnCardUpgrade(); }
    Button* BtnUpgradeClose() const { return btn_close.Get(); }
    OPERATIONS(CardUpgradePanel, BtnCardLevelUp, BtnUpgradeTag, BtnCardUpgrade, BtnUpgradeClose);

    void OnCreate() override;
    /// `which` is the name of a `TrapType`.
    void ShowExample(std::string_view which) override;
    void OnShow() override;
    void OnUncovered() override;
    void OnClose() override;

private:
    void ShowPart(bool isGrade);
    void UpdateTitleAndRedDot();
    void OnCloseBtnClick();

    TrapType curTrapType = TrapType::Dart;
    bool offersUpgrades = true;

    Ref<Text> txt_card_name, txt_card_grade_name;
    Ref<Image> img_card_grade;
    Ref<Button> btn_close;
    Ref<Toggle> btn_part_lv, btn_part_grade;
    Ref<CardUpgrade_LevelPart> cardUpgrade_LevelPart;
    Ref<CardUpgrade_GradePart> cardUpgrade_gradePart;
    Ref<Object> node_lvUp_redDot, node_gradeUp_redDot;

    FIELDS(CardUpgradePanel, txt_card_name, txt_card_grade_name, img_card_grade, btn_close, btn_part_lv,
           btn_part_grade, cardUpgrade_LevelPart, cardUpgrade_gradePart, node_lvUp_redDot,
           node_gradeUp_redDot);
};
REGISTER_COMPONENT(CardUpgradePanel);
