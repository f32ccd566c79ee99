#include "battle/map/MapController.h"
#include "core/GameManager.h"
#include "engine/system/Preferences.h"

// What runs in each frame of a battle.

namespace {

constexpr float TimeStep = 5.0f;  // seconds; the menu reports abandoned battles by it

}  // namespace

void MapController::OnFrame() {
    if (!isInit) return;
    GameManager& game = GameManager::Instance();
    const float seconds = game.DeltaTime();
    game.gameTime += seconds;
    if (game.gameTime / TimeStep > static_cast<float>(game.gameTimeStep)) {
        ++game.gameTimeStep;
        if (game.gameMode == GameMode::Mission) Preferences::SetInt("GameTimeStep", game.gameTimeStep);
    }
    if (game.GameState() == GameStateStruct::Gaming) game.inGameTime += seconds;
}
