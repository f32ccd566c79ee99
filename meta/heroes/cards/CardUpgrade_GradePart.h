#pragma once

#include "data/GameTypes.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/cards/CardItem.h"
#include "ui/cards/TrapDescPopup.h"
#include "ui/pages/BaseWindow.h"

/// The card window's second tab: the next grade or layer, and the traits that each grade opens.
class CardUpgrade_GradePart final : public BaseWindow {
public:
    void UpdateGUI(TrapType shown);
    /// Shows how many cards the next step takes and how many the player has.
    void UpdateConsume();
    Button* BtnCardUpgrade() const { return btn_gradeup.Get(); }

    void OnCreate() override;

private:
    void UpdateGradeUpPreview();
    void UpdateCCGroup(Object& group, int gradeId);
    void OnGradeUpBtnClick();
    Routine ShowUpgradeVFX(bool isLayer);
    void PlayAllParticle(bool isLayer);
    void PlayLockVFX();
    /// The node with the traits that this grade opens.
    Object& GroupOfGrade(int grade) const;

    TrapType trap = TrapType::Dart;
    float upGradeVFXDuration = 0.6f;
    Routine stepEffect;

    Ref<CardItem> cardItemA, cardItemB;
    Ref<Text> txt_grade_bonus, txt_consume, txt_step, node_lock_info;
    Ref<Object> node_preview_bonus, node_cc, node_maxgrade_tips, node_bottom;
    Ref<Button> btn_gradeup;
    Ref<TrapDescPopup> ccDescPopup;
    Ref<ParticleSystem> paidChips, vfx_preview, vfx_down_line, vfx_cc, vfx_card_fire;

    FIELDS(CardUpgrade_GradePart, upGradeVFXDuration, cardItemA, cardItemB, txt_grade_bonus, txt_consume,
           txt_step, node_lock_info, node_preview_bonus, node_cc, node_maxgrade_tips, node_bottom,
           btn_gradeup, ccDescPopup, paidChips, vfx_preview, vfx_down_line, vfx_cc, vfx_card_fire);
};
REGISTER_COMPONENT(CardUpgrade_GradePart);
