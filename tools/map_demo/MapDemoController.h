#pragma once

#include <string>

#include "battle/modes/endless/MapCellController.h"
#include "battle/modes/endless/MapCellDeck.h"
#include "core/state/PauseHold.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"

/// Makes its battle play a map and waves that are no level's: the map that the editor has kept, if there is
/// one.
class MapDemoController : public Component {
public:
    static inline Ref<MapDemoController> Instance;

    std::string MapText() const;
    std::string WaveText() const;

    void Test();
    /// Outside a run the page has nothing to pick, so the same button closes it.
    void ShowChallengeModePopup();
    /// The battle rests until a piece has been chosen and kept.
    void ShowMapCellPopup();
    /// Lays a short rail at fixed cells.
    void FloorTest();

    void OnCreate() override;

private:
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
