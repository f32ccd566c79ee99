#include <benchmark/benchmark.h>

#include "engine/scene/Scene.h"
#include "engine/ui/Image.h"
#include "ui/lists/UICircularScrollView.h"

/// Runs a frame of a list that is scrolled to and fro. The time should depend on the visible cells, not on
/// the list's length.
static void ScrollList(benchmark::State& state) {
    Scene scene;
    Object& object = scene.Create("list");
    object.Add<RectTransform>().SetSize({500.0f, 800.0f});
    auto& view = object.Add<ScrollView>();
    view.content = object.AddChild("content").Add<RectTransform>();
    view.content->SetPivot({0.5f, 1.0f});
    view.content->GetObject().AddChild("cell").Add<Image>();
    auto& list = object.Add<UICircularScrollView>();
    auto& cells = object.Get<ListView>();
    cells.cellsPerLine = 2;
    list.Init([](Object& cell, int number) { cell.Get<Image>().fillAmount = static_cast<float>(number); });
    list.ShowList(static_cast<int>(state.range(0)));
    int frame = 0;
    for (auto _ : state) {
        view.content->SetAnchoredPosition(
            {0.0f, 400.0f + 40.0f * static_cast<float>(std::abs(frame++ % 100 - 50))});
        cells.OnLateFrame();
        list.OnLateFrame();
    }
}
BENCHMARK(ScrollList)->Arg(50)->Arg(500);
