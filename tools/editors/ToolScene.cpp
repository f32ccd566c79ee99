/*
 * Sets up what the tool scenes have in common and reports their problems. Build loads tables and
 * texts, starts the managers for sounds, actors, projectiles and effects, and makes a "Battle"
 * object that carries the quiet battle; the scene's template then goes beneath that object.
 * Problems take another path: Try turns an exception into a call of Tell, which logs the raw text
 * and shows the one that Explain has translated.
 */
#include "tools/editors/ToolScene.h"

#include "battle/BattleContext.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/units/ActorManager.h"
#include "core/Tools.h"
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
#include "engine/system/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DoubleTaps.h"
#include "ui/common/TipView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

/// Lets quick clicks through, and has the game's tips at hand for longer sentences, while a scene for the
/// mouse lasts.
class Workbench final : public Component {
public:
    Workbench() {
        // Both values outlast this component, so the destructor must set them again for whatever
        // scene comes next: tips stay for 4 seconds here and for 1 second afterwards.
        guardsAgainstDoubleTaps = false;
        TipView::shownSeconds = 4.0f;
    }
    ~Workbench() override {
        guardsAgainstDoubleTaps = true;
        TipView::shownSeconds = 1.0f;
    }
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
    // Lives exactly as long as the component, so the battle ends together with the "Battle"
    // object.
    BattleContext context;
};

/// Gives "line 2, column 7" from the reason why a text is no JSON; empty for other problems.
std::string PlaceInJson(const std::string& problem) {
    constexpr std::string_view Before = "parse error at ";
    const std::size_t start = problem.find(Before);
    return start == problem.npos
               ? ""
               : problem.substr(start + Before.size(), problem.find(": ", start) - start - Before.size());
}

/// Translates the fixed parts of a problem's text; names and numbers in it stay.
std::string Explain(std::string problem) {
    // A JSON problem is replaced as a whole: only the place survives, behind the translated
    // sentence. The table below isn't used for it.
    if (const std::string place = PlaceInJson(problem); !place.empty())
        return Languages::Translate("Editor_NoJson") + place;
    // The parts are replaced in this order, so a longer one must stand before a shorter one that
    // it contains. If "移动地块" came before "移动地块 输入格式错误", it would replace the beginning of the
    // longer text, which then would no longer be found.
    constexpr std::pair<std::string_view, std::string_view> Parts[] = {
        {"移动地块 输入格式错误", "Editor_NoLists"},
        {"只能是", "Editor_OneOf"},
        {"没有这个陷阱", "Editor_NoSuchTrap"},
        {"需要整数", "Editor_NeedsWhole"},
        {"需要数字", "Editor_NeedsNumber"},
        {"需要列表", "Editor_NeedsList"},
        {"没有文件名", "Editor_NoFileName"},
        {"can't be read", "Editor_CantRead"},
        {"can't be written", "Editor_CantWrite"},
        {"图层", "Editor_Layer"},
        {"移动地块", "Editor_MovingPlatform"},
        {"沉浮地块", "Editor_HeavyPlatform"},
        {"地块不能为空", "Editor_NoTiles"},
        {"水平移动和垂直移动的长度不能为0", "Editor_NoMoves"},
        {"水平移动和垂直移动的长度不一致", "Editor_UnevenMoves"},
        {"不在地图内", "Editor_OffTheMap"},
        {"地图 行数和列数必须在 1 到 256 之间", "Editor_MapSize"},
        {"没有这个怪物", "Editor_NoSuchUnit"},
        {"怪物分组 至少需要两组", "Editor_TwoGroups"},
        {"不在允许列表中", "Editor_NotAllowed"},
        {"这是地图文件", "Editor_IsMap"},
        {"这是配置文件", "Editor_IsSettings"},
        {", entry", "Editor_Entry"},
        {"no cart can run: it needs rails at its start, and an interval", "Editor_NoCart"},
        {"it needs two ends on the map", "Editor_NoEnds"},
        {"each end must look at a cell, and the exit at no wall", "Editor_EndsLook"},
        {"it needs two by two cells of free floor", "Editor_NoRoom"},
        {"another one stands there", "Editor_IsOccupied"},
        {"it lies off the map", "Editor_LiesOff"},
        {"it leaves the map", "Editor_LeavesTheMap"},
        {"there is no way for the enemies", "Editor_NoRoute"},
        {"has no start", "Editor_NoStart"},
        {"has no portal", "Editor_NoPortal"},
        {"no way leads from row", "Editor_NoWayFrom"},
        {", column", "Editor_AndColumn"},
        {"must be from", "Editor_MustBeFrom"},
        {"to the portal", "Editor_ToThePortal"},
        {"is no tile", "Editor_NoTile"},
        {"shorter than the first line", "Editor_ShortRow"},
        {"has an empty first row", "Editor_EmptyRow"},
        {"256 are the most", "Editor_MostCells"},
        {"is no hexadecimal number", "Editor_NoHexadecimal"},
        {"there are no rows in", "Editor_NoRows"},
        {"there is no unit", "Editor_UnknownUnit"},
        {"there is no wave in", "Editor_NoWave"},
        {"there is no \"route\"", "Editor_NoRouteList"},
        {"has no \"spawn\"", "Editor_NoSpawnList"},
        {"is below 0", "Editor_BelowZero"},
        {", line", "Editor_AndLine"}};
    for (const auto& [part, term] : Parts) {
        // Replaces each occurrence of the part. The search goes on behind the words just put in;
        // otherwise a translation that contains its own part would be found again and again
        // without end.
        for (std::size_t place = 0; (place = problem.find(part, place)) != problem.npos;) {
            const std::string words = Languages::Translate(std::string(term));
            problem.replace(place, part.size(), words);
            place += words.size();
        }
    }
    return problem;
}

}  // namespace

void ToolScene::PrepareTools() {
    if (Languages::Codes().empty()) Languages::Load();
    DataManager::Instance().Init();
    // Is set before Init, so that it already holds while the record is being loaded.
    PlayerData::Instance().isNeverWritten = true;
    PlayerData::Instance().Init();
    Tools::SetLanguage();
    Preferences::LetGo();  // the game may be started meanwhile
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
    // The battle, and the workbench for wide scenes, are added before the template is made, so
    // that its components find them in place from the start.
    stage.Add<QuietBattle>();
    if (IsWide(name)) stage.Add<Workbench>();
    return Instantiate(name, &stage);
}

bool ToolScene::IsWide(std::string_view address) {
    // "MapEditor" and "SpawnEditor" are wide, "TestBattle" is not. A new scene for the mouse
    // therefore needs a name with this ending, or it gets no Workbench.
    return address.ends_with("Editor");
}

void ToolScene::Tell(const std::string& problem) {
    // The log gets the untranslated text, so that it can be searched for in the code whatever
    // language the designer uses.
    LogError(problem);
    GUIManager::Instance().ShowTipView(Explain(problem));
}

// Catches what derives from std::exception; anything else passes through to the caller. What the
// step had done before it threw isn't undone.
bool ToolScene::Try(const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& problem) {
        Tell(problem.what());
        return false;
    }
}
