#include <benchmark/benchmark.h>

#include "engine/scene/Scene.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

/// Arranges a page of 300 widgets in rows and columns after the size of the screen has changed.
static void LayPageOut(benchmark::State& state) {
    Scene scene;
    Object& page = scene.Create("page");
    page.Add<VerticalLayout>().fillsAcross = true;
    for (int row = 0; row < 50; ++row) {
        Object& line = page.AddChild("row");
        line.Add<HorizontalLayout>().fillsAlong = true;
        line.Add<ContentFitter>();
        for (int cell = 0; cell < 5; ++cell)
            line.AddChild("cell").Add<Image>();
    }
    float width = 1080.0f;
    for (auto _ : state) {
        width = width == 1080.0f ? 1000.0f : 1080.0f;
        page.Rect()->SetSize({width, 2340.0f});
        SettleLayouts();
    }
}
BENCHMARK(LayPageOut)->Unit(benchmark::kMicrosecond);
