#pragma once

#include <string>

#include "data/CardAbilityDisplayContainer.h"
#include "data/GameTypes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The text of a value, followed in green by what the next level adds.
struct AbilityText {
    std::string text;
    bool isShowUpper = false;
};

/// A line in the list of a card's abilities: the widget `CardUpGradeAbilityPage`.
class CardUpGradeAbilityPage final : public BaseWindow {
public:
    /// Shows the value at the level of the player's card, and what the next level adds if there is one.
    void UpdateInfo(const AbilityItem& item, TrapType trapType);

    static AbilityText GetAbilityCharArray(const AbilityItem& item, TrapType trapType);
    static AbilityText GetAbilityCharArray(const AbilityItem& item, TrapType trapType, int curLv, int nextLv);
    static AbilityText Compare(const AbilityItem& item, float cur, float next);

private:
    Ref<Image> img_icon;
    Ref<Text> txt_ab_name;
    Ref<Text> txt_ab_value;

    FIELDS(CardUpGradeAbilityPage, img_icon, txt_ab_name, txt_ab_value);
};
REGISTER_COMPONENT(CardUpGradeAbilityPage);
