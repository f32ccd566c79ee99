#include <benchmark/benchmark.h>

#include "engine/puppet/Puppet.h"
#include "engine/scene/Scene.h"
#include "engine/time/FrameTime.h"

namespace {

/// The figures of a full wave.
struct Crowd {
    explicit Crowd(int count) {
        constexpr std::string_view Figures[] = {"Knight", "Wizard", "Ram", "Bat"};
        for (int i = 0; i < count; ++i) {
            Puppet& puppet = scene.Create("figure").Add<Puppet>();
            puppet.SetFigure(Figures[i % 4]);
            puppet.Play(i % 3 == 0 ? "attack" : "run");
            puppets.push_back(&puppet);
        }
        Time().delta = 1.0f / 60.0f;
    }

    Scene scene;
    std::vector<Puppet*> puppets;
};

}  // namespace

static void AdvanceFigures(benchmark::State& state) {
    const Crowd crowd(static_cast<int>(state.range(0)));
    for (auto _ : state)
        AdvancePuppets();
}
BENCHMARK(AdvanceFigures)->Arg(500)->Unit(benchmark::kMicrosecond);

static void PoseAndDrawFigures(benchmark::State& state) {
    const Crowd crowd(static_cast<int>(state.range(0)));
    DrawList list;
    for (auto _ : state) {
        AdvancePuppets();
        list.Begin(100.0f);
        for (Puppet* puppet : crowd.puppets)
            puppet->Draw(list);
        benchmark::DoNotOptimize(list);
    }
}
BENCHMARK(PoseAndDrawFigures)->Arg(200)->Arg(500)->Unit(benchmark::kMicrosecond);
