#pragma once

#include <string>

#include "battle/modes/endless/MapCellController.h"
#include "battle/modes/endless/MapCellDeck.h"
#include "core/state/PauseHold.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"

/// Makes its battle use a map and waves that belong to no level. The map is the one last edited in the map
/// editor, if there is one.
class MapDemoController : public Component {
public:
    ~MapDemoController() override;

    void Test();
    /// Opens the page, or closes it when it is open: outside of an endless challenge it offers nothing to
    /// pick.
    void ShowChallengeModePopup();
    /// Pauses the battle until a piece of map has been chosen and confirmed.
    void ShowMapCellPopup();
    /// Builds a short rail on fixed cells.
    void FloorTest();

    void OnCreate() override;

private:
    std::string MapText() const;
    void OfferPieces();
    void SelectPiece(std::size_t index);
    void ConfirmPiece();
    void UndoPiece();
    void MatchPieceButtons();

    MapCellDeck deck;
    MapCellController mcc;
    PauseHold piecePause;

    std::string mapAddress;
    std::string waveAddress;
    bool playsEditedMap = false;
    Ref<Object> buttons;

    FIELDS(MapDemoController, mapAddress, waveAddress, playsEditedMap, buttons);
};
REGISTER_COMPONENT(MapDemoController);
