#include <stdexcept>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/tables/GuideSheets.h"
#include "engine/base/Operations.h"
#include "engine/draw/Camera.h"
#include "ui/UIEvent.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"

// The functions that a lesson's rows can name. They read their arguments from the row, and throw when those
// make no sense.

namespace {

MapController& BattleOfLesson() {
    MapController* battle = MapController::FindInstance();
    if (!battle || !battle->field) throw std::runtime_error("there is no battle");
    return *battle;
}

BaseWindow& LoadedPage(UIName name) {
    const Object* page = GUIManager::Instance().GetUI(name);
    BaseWindow* window = page ? page->Find<BaseWindow>() : nullptr;
    if (!window) throw std::runtime_error(std::string(NameOf(name)) + " isn't open");
    return *window;
}

/// `path` is a page or "MapController", then one of its operations, then the arguments.
Object* CallByPath(const std::vector<std::string>& path) {
    if (path.size() < 2) throw std::invalid_argument("it takes a page and an operation");
    const Operation::Texts arguments = Operation::Texts(path).subspan(2);
    if (path[0] == "MapController") return CallOperation(BattleOfLesson(), path[1], arguments);
    return CallOperation(LoadedPage(Tools::ToEnum<UIName>(path[0])), path[1], arguments);
}

Object* FindObjectOf(Tile* tile) {
    return tile ? &tile->GetObject() : nullptr;
}

}  // namespace

void GuideView::ShowBlock() {
    HideBlock();
    block->SetActive(true);
}

void GuideView::ShowTextPopup() {
    ShowBubble();
    textPopup->ShowOnlyText(static_cast<float>(guide->intArgs[0]));
}

// ---- Places on the battlefield

void GuideView::TargetTile() {
    Tile* tile = BattleOfLesson().GetField().GetTile(guide->intArgs[0], guide->intArgs[1]);
    targetCell->GetObject().SetActive(true);
    if (guide->hideMask != 1) BattleOfLesson().askedTile = tile;
    Highlight2D(FindObjectOf(tile), {120.0f, 120.0f}, {}, 120.0f);
}

void GuideView::TargetStartPoint() {
    const std::vector<Tile*>& gates = BattleOfLesson().GetField().GetRouteInfo(0).StartingPoints;
    borderCell->GetObject().SetActive(true);
    Highlight2D(gates.empty() ? nullptr : FindObjectOf(gates.front()), {400.0f, 160.0f}, {0.0f, -80.0f},
                177.7778f);
}

void GuideView::TargetFinishPoint() {
    Tile* portal = BattleOfLesson().GetField().FindPortalTile();
    borderCell->GetObject().SetActive(true);
    Highlight2D(FindObjectOf(portal), {360.0f, 360.0f}, {}, 255.5556f);
}

void GuideView::MoveCamera() {
    ShowBlock();
    const int x = guide->intArgs[0] / 100, y = guide->intArgs[1] / 100;  // the table counts in hundredths
    if (const Camera* camera = FindMainCamera())
        camera->GetObject().SetPosition({static_cast<float>(x), static_cast<float>(y)});
}

// ---- Pages

void GuideView::TargetUI() {
    HighlightUI(CallByPath(guide->stringArgs));
}

void GuideView::TargetStartBtn() {
    waitsForStart = true;
    if (GameManager::Instance().GameState() != GameStateStruct::Gaming)
        HighlightUI(CallOperation(LoadedPage(UIName::GameView), "StartBtn"));
}

void GuideView::ShowSkillGuide() {
    EventCenter::Broadcast(UIEvent::SKILL_COOLDOWN);
    Object* button = CallOperation(LoadedPage(UIName::GameView), "Skill1Btn");
    if (!button) return GuideAllOver();
    const Rect box = GuideTarget{button, true, {}, {}}.BoxOn(GetObject());
    targetCell->GetObject().SetActive(true);
    targetCell->SetTargetUI(box);
    ShowBubble();
    textPopup->SetTargetUI(box);
    if (guide->useHand != 0) handAnim->DragFrom(box.Center());
}

void GuideView::DoUIFunction() {
    ShowBlock();
    CallByPath(guide->stringArgs);
}

// ---- The battle

void GuideView::SetBuildingPopupMatchGuide() {
    const std::string word = guide->stringArgs.empty() ? "" : guide->stringArgs.front();
    const bool isTrue = Tools::IsSameIgnoringCase(word, "True");
    if (!isTrue && !Tools::IsSameIgnoringCase(word, "False"))
        throw std::invalid_argument("it takes True or False");
    GameManager::Instance().isBuildingPopupCanMatchGuide = isTrue;
}

void GuideView::PauseGame() {
    ShowBlock();
    pause = GameManager::Instance().HoldPause();
}

void GuideView::ResumeGame() {
    ShowBlock();
    pause = {};
}
