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
#include "engine/ui/Canvas.h"
#include "engine/ui/DoubleTaps.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

/// Lets quick clicks through, and has the game's tips at hand, while a scene for the mouse lasts.
class Workbench final : public Component {
public:
    Workbench() { guardsAgainstDoubleTaps = false; }
    ~Workbench() override { guardsAgainstDoubleTaps = true; }
    void OnStart() override {
        constexpr float EditorWidth = 1920.0f;
        GUIManager::Instance().Init();
        Canvas& tips = UIManager::Instance().GetObject().Get<Canvas>();
        tips.pageWidth = EditorWidth;
        tips.sortingLayer = SortingLayer::Interface;
        ++tips.sortingOrder;  // in front of the editor's own lists
    }
};

/// Gives the scene a battle without enemies, because traps and units need one.
class QuietBattle final : public Component {
    BattleContext context;
};

/// Translates the fixed parts of a problem's text; names and numbers in it stay.
std::string Explain(std::string problem) {
    constexpr std::pair<std::string_view, std::string_view> Parts[] = {
        {"输入格式错误", "Editor_Wrong"},
        {"移动地块", "Editor_MovingPlatform"},
        {"沉浮地块", "Editor_HeavyPlatform"},
        {"地块不能为空", "Editor_NoTiles"},
        {"水平移动和垂直移动的长度不能为0", "Editor_NoMoves"},
        {"水平移动和垂直移动的长度不一致", "Editor_UnevenMoves"},
        {"不在地图内", "Editor_OffTheMap"},
        {"地图 行数和列数必须在 1 到 256 之间", "Editor_MapSize"},
        {"没有这个怪物", "Editor_NoSuchUnit"},
        {"怪物分组 至少需要两组", "Editor_TwoGroups"},
        {"不在允许列表中", "Editor_NotAllowed"}};
    for (const auto& [part, term] : Parts) {
        if (const std::size_t place = problem.find(part); place != problem.npos)
            problem.replace(place, part.size(), Languages::Translate(std::string(term)));
    }
    return problem;
}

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
    if (IsWide(name)) stage.Add<Workbench>();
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
        GUIManager::Instance().ShowTipView(Explain(problem.what()));
        return false;
    }
}
