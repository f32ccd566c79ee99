#pragma once

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/BattleScreens.h"
#include "battle/units/Unit.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/ui/Button.h"
#include "tests/TestGame.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

/// A battle of one mode with all its pages, after the camera has shown the map.
class ModeBattle : public TestGame {
public:
    explicit ModeBattle(GameMode mode) {
        BeginPlaying();
        GetBattlePages() = BattleScreens::Pages();
        GameManager::Instance().gameMode = mode;
    }
    ~ModeBattle() { GetBattlePages() = {}; }

    void Open() {
        OpenScene("GameScene");
        RunSeconds(2.3f);
    }
    static Unit& Enemy(UnitType type, const Tile* tile = nullptr) {
        MapController& battle = MapController::Instance();
        if (!tile) tile = battle.GetField().GetRouteInfo(0).StartingPoints.front();
        return *battle.SpawnMonsterByPosition(*DataManager::Instance().GetUnitSheetByType(type),
                                              tile->LocalPosition(), 0, nullptr, true);
    }
    static bool IsOpen(UIName page) { return UIManager::Instance().IsOpen(page); }
    static void Click(UIName page, std::string_view node) {
        GUIManager::Instance().GetUI(page)->FindBelow(node)->Get<Button>().Click();
    }
};
