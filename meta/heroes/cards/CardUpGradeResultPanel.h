#pragma once

#include "data/GameTypes.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Text.h"
#include "meta/heroes/cards/CardItem.h"
#include "ui/pages/BaseWindow.h"

/// Shows the card in `CardItem::s_CurTrapType` and then, one after another, what its last level has improved.
/// A tap leads back to the card window.
class CardUpGradeResultPanel final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;

private:
    Routine ShowEntries(TrapType trap);
    void OnTap();

    Routine sequence;

    Ref<Text> txt_Tag;
    Ref<CardItem> node_cardItem;
    Ref<Object> node_abilityGroup;

    FIELDS(CardUpGradeResultPanel, txt_Tag, node_cardItem, node_abilityGroup);
};
REGISTER_COMPONENT(CardUpGradeResultPanel);
