#include "battle/map/controller/GameScene.h"

#include "battle/map/controller/MapController.h"
#include "core/boot/InitTestBattle.h"
#include "engine/draw/Camera.h"

void GameScene::Build(Scene& scene) {
    scene.Create("Main Camera").Add<Camera>();
    scene.Create("InitTestBattle").Add<InitTestBattle>();
    scene.Create("MapController").Add<MapController>();
}
