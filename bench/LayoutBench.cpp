#include <benchmark/benchmark.h>

#include <string>

#include "engine/draw/TextLayout.h"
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

/// Sets a description of three lines, which has just changed or (argument 0) is the same as in the last
/// frame.
static void SetText(benchmark::State& state) {
    TextStyle style;
    style.size = 34.0f;
    TextLayout layout;
    std::string text =
        "Freezes an area for 3 seconds. Ready every 25.0 seconds, and sooner with each of its levels.";
    for (auto _ : state) {
        if (state.range(0) != 0) text[0] = text[0] == 'F' ? 'f' : 'F';
        layout.Arrange(text, style, {0.0f, 0.0f, 620.0f, 200.0f});
        benchmark::DoNotOptimize(layout.Size());
    }
}
BENCHMARK(SetText)->Arg(0)->Arg(1)->Unit(benchmark::kNanosecond);
