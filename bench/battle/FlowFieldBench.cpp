#include <benchmark/benchmark.h>

#include "battle/BattleContext.h"
#include "battle/map/field/Field.h"
#include "engine/scene/Scene.h"

namespace {

/// Makes a map of 40 x 40 cells with blocks of walls, and six routes from the top to the bottom.
MapDataStruct LargeMap() {
    MapDataStruct map;
    map.Field.emplace(40, std::string(40, '0'));
    for (std::size_t row = 2; row < 38; row += 3) {
        for (std::size_t col = row % 2 * 3; col + 3 < 40; col += 6)
            (*map.Field)[row].replace(col, 3, "111");
    }
    for (std::size_t i = 0; i < 6; ++i)
        (*map.Field)[0][3 + 6 * i] = "ABCDEF"[i];
    (*map.Field)[39][10] = '9';
    (*map.Field)[39][30] = '8';
    map.Routes = {{{"A", "9"}, {"B", "8"}, {"C", "9"}, {"D", "8"}, {"E", "9"}, {"F", "8"}}};
    return map;
}

}  // namespace

/// Finds all ways of all routes again, for walking and flying units. This happens in each frame in which a
/// trap is built.
static void FlowFieldsOfALargeMap(benchmark::State& state) {
    Scene scene;
    const BattleContext battle;
    Field& field = scene.Create("battle").Add<Field>();
    field.Init(LargeMap());
    for (int i = 0; i < 200; ++i)  // these are never used again, so they must cost nothing
        field.WayToTile(*field.GetTile(i / 40, i % 40));
    for (auto _ : state)
        field.UpdateFlowField(false);
}
BENCHMARK(FlowFieldsOfALargeMap)->Unit(benchmark::kMillisecond);
