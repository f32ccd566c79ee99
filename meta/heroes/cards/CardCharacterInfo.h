#pragma once

#include "data/GameTypes.h"
#include "engine/base/Registration.h"
#include "ui/cards/TrapDescPopup.h"

/// Shows the two traits of one tier of a trap. Its place among its siblings says which tier. A tap explains a
/// trait.
class CardCharacterInfo final : public Component {
public:
    void UpdateInfo(TrapType trap, TrapDescPopup& bubble);

    void OnDisable() override;

private:
    Ref<TrapDescPopup> descPopip;

    FIELDS(CardCharacterInfo);
};
REGISTER_COMPONENT(CardCharacterInfo);
