#include "battle/map/GameScene.h"

#include "battle/map/MapController.h"
#include "core/InitTestBattle.h"
#include "engine/draw/Camera.h"

void GameScene::Build(Scene& scene) {
    scene.Create("Main Camera").Add<Camera>();
    scene.Create("InitTestBattle").Add<InitTestBattle>();
    scene.Create("MapController").Add<MapController>();
}
