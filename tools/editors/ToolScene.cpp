#include "tools/editors/ToolScene.h"

#include "battle/BattleContext.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/units/ActorManager.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundContainer.h"
#include "core/sound/SoundManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"

namespace {

/// Gives the scene a battle without enemies, because traps and units need one.
class QuietBattle final : public Component {
    BattleContext context;
};

}  // namespace

void ToolScene::PrepareTools() {
    if (Languages::Codes().empty()) Languages::Load();
    DataManager::Instance().Init();
    PlayerData::Instance().isNeverWritten = true;
    PlayerData::Instance().Init();
}

Object& ToolScene::Build(Scene& scene, std::string_view name) {
    constexpr Color DarkWood{0.278f, 0.173f, 0.173f, 1.0f};
    PrepareTools();
    SoundManager::Instance().Init(SoundContainer::Game());
    ActorManager::Instance().Init();
    ProjectileManager::Instance().Init();
    EffectManager::Instance().Init();
    scene.Create("Main Camera").Add<Camera>().background = DarkWood;
    Object& stage = scene.Create("Battle");
    stage.Add<QuietBattle>();
    return Instantiate(name, &stage);
}

bool ToolScene::IsWide(std::string_view address) {
    return address.ends_with("Editor");
}

bool ToolScene::Try(const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& problem) {
        LogError(problem.what());
        return false;
    }
}
