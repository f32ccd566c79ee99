#pragma once

#include "data/GameTypes.h"
#include "engine/ui/Text.h"
#include "ui/cards/TrapCell.h"
#include "ui/pages/BaseWindow.h"

/// A card of the collection, with its level, its spare copies and what can be done with it.
class CardItem final : public BaseWindow {
public:
    /// The card that the card window shows when it opens next.
    static inline TrapType s_CurTrapType = TrapType::Dart;

    void Show(TrapType trapType, bool isLock);
    /// Shows the card as it would be at that grade and layer.
    void ShowInGradeUpMode(TrapType trapType, int grade, int layer);
    TrapType Type() const { return m_Traptype; }

    void OnCreate() override;

private:
    void SetTrapcell(TrapType trapType, int grade);
    void ShowLevel(int cap);
    void CheckRedDotTips();
    void CardOnClick();

    TrapType m_Traptype = TrapType::Dart;
    bool isEnableClick = false;

    Ref<TrapCell> trapCell;
    Ref<Text> txt_des_unlock;
    Ref<Object> lvUpTips, gradeUpTips, img_lock;

    FIELDS(CardItem, isEnableClick, trapCell, txt_des_unlock, lvUpTips, gradeUpTips, img_lock);
};
REGISTER_COMPONENT(CardItem);
