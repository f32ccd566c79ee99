/*
 * Feeds a demo battle with its own map and waves through currentDemoMap, which is set on creation
 * and cleared on destruction. The buttons try out parts of the endless challenge on it. Choosing a
 * piece of map is a small cycle: the offer opens under a pause, a pick puts the piece on trial,
 * and then "Keep" ends the pause while "Undo" returns to the offer.
 */
#include "tools/map_demo/MapDemoController.h"

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/endless/pages/MapCellPopup.h"
#include "core/state/DemoMap.h"
#include "core/state/GameManager.h"
#include "engine/assets/Assets.h"
#include "tools/map_editor/KeptMap.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

void MapDemoController::OnCreate() {
    currentDemoMap = {MapText(), LoadText(waveAddress)};
    buttons->Get<Button>("Test").onClick.Listen(*this, &MapDemoController::Test);
    buttons->Get<Button>("Buffs").onClick.Listen(*this, &MapDemoController::ShowChallengeModePopup);
    buttons->Get<Button>("Pieces").onClick.Listen(*this, &MapDemoController::ShowMapCellPopup);
    buttons->Get<Button>("FloorTest").onClick.Listen(*this, &MapDemoController::FloorTest);
    buttons->Get<Button>("Keep").onClick.Listen(*this, &MapDemoController::ConfirmPiece);
    buttons->Get<Button>("Undo").onClick.Listen(*this, &MapDemoController::UndoPiece);
    // Nothing waits yet, so this hides "Keep" and "Undo" from the start.
    MatchPieceButtons();
}

MapDemoController::~MapDemoController() {
    // The value outlives the controller, so without this a later battle would still find the
    // demo's map.
    currentDemoMap.reset();
}

std::string MapDemoController::MapText() const {
    const std::string edited = playsEditedMap ? KeptMap::ReadMap() : "";
    // The map at mapAddress is used both when the edited one isn't wanted and when nothing has
    // been kept.
    return edited.empty() ? LoadText(mapAddress) : edited;
}

void MapDemoController::Test() {
    GameManager::Instance().gameMode = GameMode::Challenge;
    GUIManager::Instance().ShowTipViewByI2("Editor_EndlessNext");
}

void MapDemoController::ShowChallengeModePopup() {
    GUIManager& pages = GUIManager::Instance();
    if (!ChallengeMode::Find()) return pages.ShowTipViewByI2("Editor_NoRun");
    if (UIManager::Instance().IsOpen(UIName::ChallengeModeBuffPopup))
        return pages.CloseUI(UIName::ChallengeModeBuffPopup);
    pages.ShowUI(UIName::ChallengeModeBuffPopup);
}

void MapDemoController::ShowMapCellPopup() {
    // A held pause means that a choice is still open; a second draw would change the offer under
    // it.
    if (piecePause || !MapController::Instance().field) return;
    deck.Draw();
    // Leaves before the pause is taken, since without an offer there would be no pick and so no
    // "Keep" to end it.
    if (deck.Offer().empty()) return;
    deck.BeginChoice();
    piecePause = GameManager::Instance().HoldPause();
    OfferPieces();
}

void MapDemoController::OfferPieces() {
    GUIManager::Instance().ShowUI<MapCellPopup>(
        [this](MapCellPopup& page) { page.InitUI(deck, [this](std::size_t index) { SelectPiece(index); }); });
}

void MapDemoController::SelectPiece(std::size_t index) {
    // The index counts within the current offer, so the deck must not be drawn again between
    // opening the page and this call.
    mcc.AddMapCell(deck.Offer()[index]);
    GUIManager::Instance().CloseUI(UIName::MapCellPopup);
    MatchPieceButtons();
}

void MapDemoController::ConfirmPiece() {
    mcc.ConfirmChange();
    // Giving up the hold lets the battle go on, and also allows the next choice to be opened.
    piecePause = {};
    MatchPieceButtons();
}

void MapDemoController::UndoPiece() {
    mcc.UndoChange();
    MatchPieceButtons();
    // Shows the same offer again, without a new draw. The pause is still held from the first
    // opening, so the battle stands still throughout.
    OfferPieces();
}

void MapDemoController::MatchPieceButtons() {
    // Both buttons make sense only while a piece is on trial, so each step that may change this
    // calls here.
    for (const char* name : {"Keep", "Undo"})
        buttons->GetChild(name).SetActive(mcc.Waiting() != nullptr);
}

void MapDemoController::FloorTest() {
    struct Change {
        int row;
        int col;
        TileType type;
    };
    constexpr Change Changes[] = {{13, 9, TileType::Floor}, {13, 10, TileType::Lava},
                                  {13, 11, TileType::Wall}, {13, 12, TileType::Lava},
                                  {12, 13, TileType::Rail}, {13, 13, TileType::Rail},
                                  {14, 13, TileType::Rail}, {12, 14, TileType::Rail}};
    // The rail's ends lie one cell beyond the rail tiles laid above: it starts at row 15 below
    // (14, 13), turns at (12, 13), and ends at column 15 beside (12, 14).
    constexpr RailData Rail{.StartRow = 15,
                            .StartCol = 13,
                            .StartDirection = 3,
                            .EndRow = 12,
                            .EndCol = 15,
                            .EndDirection = 2,
                            .Interval = 3.0f};
    Field* field = MapController::Instance().field;
    if (!field) return;
    for (const Change& change : Changes) {
        // Cells that the current map doesn't have are left out.
        if (Tile* tile = field->GetTile(change.row, change.col)) tile->ChangeTileType(change.type, true);
    }
    // Follows the tile changes, so that the rail is set up over cells that already are rail tiles.
    field->InitRails({Rail}, false);
    field->Redraw();
}
