#pragma once

#include <ranges>

#include "battle/BattleContext.h"
#include "battle/map/field/Field.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "tests/TestGame.h"

/// A battlefield from its rows, "1111 1A91 1111", top row first, without a battle around it.
class TestField : public TestGame {
public:
    using Routes = std::vector<std::vector<std::string>>;

    explicit TestField(std::string_view rows, Routes routes = {{"A", "9"}}) {
        MapDataStruct map;
        map.Field.emplace();
        for (const auto row : std::views::split(rows, ' '))
            map.Field->emplace_back(row.begin(), row.end());
        map.Routes = std::move(routes);
        Build(map);
    }
    explicit TestField(const MapDataStruct& map) { Build(map); }

    BattleContext battle;
    Field& field = Create("battle").Add<Field>();

private:
    void Build(const MapDataStruct& map) {
        BeginPlaying();
        EffectManager::Instance().Init();
        GameManager::Instance().SetGameState(GameStateStruct::Gaming);
        field.Init(map);
    }
};
