/*
 * Runs units without a real battle: OnStart collects and initializes them, OnFrame advances the
 * game's clock and reads the keys, and OnFixedStep moves them.
 */
#include "tools/test_scenes/TestBattle.h"

#include <algorithm>

#include "battle/units/Unit.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/system/Input.h"
#include "engine/time/FrameTime.h"

void TestBattle::OnStart() {
    GameManager::Instance().SetGameState(GameStateStruct::Gaming);
    for (std::size_t i = 0; i < GetObject().ChildCount(); ++i) {
        // Each child needs a Unit, because Init is called on it at once.
        units.push_back(GetObject().Child(i).Find<Unit>());
        units.back()->Init(DataManager::Instance().GetRowDataList<UnitSheet>().front());
    }
}

void TestBattle::OnFrame() {
    GameManager& game = GameManager::Instance();
    game.gameTime += Time().delta;
    for (const InputEvent& event : Input::Events()) {
        if (event.kind != InputKind::KeyDown || event.isRepeated) continue;
        // Up gives 1, Down gives -1, any other key 0.
        const int change = (event.key == Key::Up) - (event.key == Key::Down);
        // Stops at 0: from 0.5, Down gives 0 and not -0.5.
        if (change != 0) game.SetTimeScale(std::max(game.TimeScale() + static_cast<float>(change), 0.0f));
    }
}

void TestBattle::OnFixedStep() {
    for (const Ref<Unit>& unit : units) {
        if (unit) unit->TestSceneMove();
    }
}
