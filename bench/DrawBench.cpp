#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "bench/BenchWindow.h"
#include "bench/Rounds.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Font.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextLayout.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Scene.h"

namespace {

/// A phone's screen that shows 20 world units from top to bottom, until the benchmark ends.
class Stage {
public:
    Stage() {
        OpenBenchWindow();
        SetScreenSize({1080.0f, 1920.0f});
        scene.Create("camera").Add<Camera>().size = 10.0f;
    }

    void AddSprites(int count) {
        const Sprite* const pictures[] = {
            FindSprite("traps/Dart_1"), FindSprite("figures/Knight"), FindSprite("treasure/reward/gold"),
            FindSprite("interface/icons/heart"), FindSprite("tiles/c1/wall/255")};
        for (int i = 0; i < count; ++i) {
            SpriteRenderer& sprite = AddObject().Add<SpriteRenderer>();
            sprite.sprite = pictures[i % std::size(pictures)];
            sprite.gray = i % 7 == 0 ? 1.0f : 0.0f;
            sprite.isAdditive = i % 11 == 0;
        }
    }

    void AddPuppets(int count) {
        for (int i = 0; i < count; ++i)
            AddObject().Add<Puppet>().SetFigure("Knight");
    }

    Object& AddObject() {
        Object& object = scene.Create("thing");
        object.SetPosition({random.Range(-5.0f, 5.0f), random.Range(-10.0f, 10.0f)});
        object.SetLocalScale({0.25f, 0.25f});
        return object;
    }

    Scene scene;
    Random random;
};

void Draw(benchmark::State& state) {
    DrawEverything();  // the first frame loads the textures
    for (auto _ : state) {
        DrawEverything();
        glFinish();
    }
}

}  // namespace

/// Draws pictures of about 32 pixels, as many as a huge battle with all its effects might show.
static void Draw5000Sprites(benchmark::State& state) {
    Stage stage;
    stage.AddSprites(5000);
    Draw(state);
}
BENCHMARK(Draw5000Sprites)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

static void Draw5000SpritesAnd200Puppets(benchmark::State& state) {
    Stage stage;
    stage.AddSprites(5000);
    stage.AddPuppets(200);
    Draw(state);
}
BENCHMARK(Draw5000SpritesAnd200Puppets)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

/// Draws a page of Chinese text whose letters haven't been drawn before.
static void DrawNewLetters(benchmark::State& state) {
    const Stage stage;
    char32_t next = 0x4E00;
    for (auto _ : state)
        benchmark::DoNotOptimize(Font::GetPicture(Font::GetGlyph(next++)));
}
BENCHMARK(DrawNewLetters)->Iterations(Rounds(1000))->Unit(benchmark::kMicrosecond);

static void ArrangeText(benchmark::State& state) {
    TextLayout layout;
    TextStyle style;
    bool isFirst = false;
    for (auto _ : state) {
        isFirst = !isFirst;
        layout.Arrange(isFirst ? "Build traps along their way, and <color=red>mind</color> the honey."
                               : "The portal calls the wooden figures. Build traps!",
                       style, {0.0f, 0.0f, 400.0f, 300.0f});
    }
}
BENCHMARK(ArrangeText)->Unit(benchmark::kMicrosecond);
