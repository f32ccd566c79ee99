#pragma once

#include "data/GameTypes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// The card tab: the cards that the player owns, and below them those still to be found.
class CardPanel final : public BaseWindow, public Uncovered {
public:
    /// The cell of this card, or of the first owned card when this one isn't owned.
    Object* GetCardCell(TrapType trapType) const;

    void OnCreate() override;
    void OnShow() override { Refresh(); }
    void OnUncovered() override { Refresh(); }
    /// "stocked" gives the player copies of the first card for every grade and a layer.
    void ShowExample(std::string_view which) override;

private:
    void Refresh();
    void SortCard();

    bool sortByLv = false;

    Ref<Text> txt_des_mycard, txt_sort;
    Ref<Button> btn_sort;
    Ref<Object> node_unlock, node_lock;

    FIELDS(CardPanel, txt_des_mycard, txt_sort, btn_sort, node_unlock, node_lock);
};
REGISTER_COMPONENT(CardPanel);
