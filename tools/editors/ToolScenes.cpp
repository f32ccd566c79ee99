/*
 * Builds each tool scene from the template that its Address names. The two demos first get the
 * game's own scene and then their template; the others go through ToolScene::Build, which puts
 * them under a quiet battle.
 */
#include "tools/editors/ToolScenes.h"

#include "battle/map/controller/GameScene.h"
#include "engine/scene/Template.h"
#include "tools/editors/ToolScene.h"

namespace {

void BuildDemo(Scene& scene, std::string_view name) {
    // Comes first, so that the player's record is already barred from writing when the game's
    // scene is built.
    ToolScene::PrepareTools();
    GameScene::Build(scene);
    Instantiate(name);
}

}  // namespace

void MapEditorScene::Build(Scene& scene) {
    ToolScene::Build(scene, Address);
}

void SpawnEditorScene::Build(Scene& scene) {
    ToolScene::Build(scene, Address);
}

void MapDemoScene::Build(Scene& scene) {
    BuildDemo(scene, Address);
}

void MoveDemoScene::Build(Scene& scene) {
    BuildDemo(scene, Address);
}

void TestBattleScene::Build(Scene& scene) {
    ToolScene::Build(scene, Address);
}

void TestTrapScene::Build(Scene& scene) {
    ToolScene::Build(scene, Address);
}

void TestLaserScene::Build(Scene& scene) {
    ToolScene::Build(scene, Address);
}

void TestFrameWaitScene::Build(Scene& scene) {
    ToolScene::Build(scene, Address);
}

void LauncherScene::Build(Scene& scene) {
    ToolScene::Build(scene, Address);
}
