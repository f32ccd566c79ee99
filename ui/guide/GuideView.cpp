#include "ui/guide/GuideView.h"

#include <algorithm>
#include <stdexcept>

#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "engine/base/Log.h"
#include "engine/ui/Button.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

// How a lesson runs. GuideViewSteps.cpp has the functions that its rows can name, and GuideViewOverlay.cpp
// what players see.

namespace {

template <class Row>
const Guide* FindRowOf(int step) {
    const std::vector<Row>& rows = DataManager::Instance().GetRowDataList<Row>();
    const auto index = static_cast<std::size_t>(step);
    return index < rows.size() ? &rows[index] : nullptr;
}

const Guide* FindLessonRow(GuideType type, int step) {
    switch (type) {
        case GuideType::Talent:
            return FindRowOf<GuideTalent>(step);
        case GuideType::Role:
            return FindRowOf<GuideRole>(step);
        case GuideType::RoleGame:
            return FindRowOf<GuideRoleGame>(step);
        case GuideType::Card:
            return FindRowOf<GuideCard>(step);
        case GuideType::Mission1:
        case GuideType::None:
            break;
    }
    return FindRowOf<Guide>(step);
}

void ReportLessonRow(const Guide& row) {
    const std::string id = std::to_string(row.id);
    SocialManager::Instance().LogEvent("Game_Guide", "Guide" + id + "_Completedtimes");
    SocialManager::Instance().LogEvent_DIC("game_tutorial", {{"tutorial_id", id}});
}

}  // namespace

void GuideView::Begin(GuideType type) {
    GUIManager::Instance().ShowUI<GuideView>([type](GuideView& page) {
        GameManager::Instance().isGuide = true;
        page.ChangeGuideType(type);
        page.DoGuideStep();
    });
}

void GuideView::SkipLessons() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    save.hasGuide = save.hasCardGuide = save.hasTalentGuide = save.hasRoleGuide = true;
}

void GuideView::OnCreate() {
    BaseWindow::OnCreate();
    block->Get<Button>().onClick.Listen(*this, &GuideView::Skip);
    for (const Ref<RectTransform>& side : {TopMask, RightMask, LeftMask, DownMask})
        side->GetObject().Get<Button>().onClick.Listen(*this, &GuideView::Skip);
    EventCenter::AddListener(UIEvent::DO_GUIDE_STEP, this, &GuideView::DoGuideStep);
    HideBlock();
}

void GuideView::ShowExample(std::string_view) {
    Begin(GuideType::Card);
}

void GuideView::ChangeGuideType(GuideType type) {
    GameManager::Instance().guideStep = 0;
    GameManager::Instance().guideType = type;
}

// ---- From row to row

void GuideView::DoGuideStep() {
    const GameManager& game = GameManager::Instance();
    if (!game.isGuide) return;
    DropRow();
    const Guide* row = FindLessonRow(game.guideType, game.guideStep);
    if (!row) return;
    try {
        RunRow(*row);
    } catch (const std::exception& problem) {
        LogError("新手引导报错 row " + std::to_string(row->id) + ", " + row->func + ": " + problem.what());
        GuideAllOver();
    }
}

void GuideView::RunRow(const Guide& row) {
    GameManager& game = GameManager::Instance();
    guide = &row;
    if (row.showBlock == 1) ShowBlock();
    ReportLessonRow(row);
    CallStep();
    ++game.guideStep;
    if (waitsForStart && game.GameState() == GameStateStruct::Gaming) return DoGuideStep();
    if (game.isGuide && row.delay > 0) (void)GoOnAfter(static_cast<float>(row.delay) / 1000.0f);
}

void GuideView::CallStep() {
    struct Step {
        std::string_view name;
        void (GuideView::*run)();
        std::size_t intCount;
    };
    static constexpr Step Steps[] = {
        {"HideBlock", &GuideView::HideBlock, 0},
        {"ShowBlock", &GuideView::ShowBlock, 0},
        {"TargetStartPoint", &GuideView::TargetStartPoint, 0},
        {"TargetFinishPoint", &GuideView::TargetFinishPoint, 0},
        {"TargetTile", &GuideView::TargetTile, 2},
        {"TargetStartBtn", &GuideView::TargetStartBtn, 0},
        {"ShowSkillGuide", &GuideView::ShowSkillGuide, 0},
        {"TargetUI", &GuideView::TargetUI, 0},
        {"TargetUIFunction", &GuideView::TargetUI, 0},  // a property is an operation without arguments
        {"DoUIFunction", &GuideView::DoUIFunction, 0},
        {"SetBuildingPopupMatchGuide", &GuideView::SetBuildingPopupMatchGuide, 0},
        {"ShowTextPopup", &GuideView::ShowTextPopup, 1},
        {"PauseGame", &GuideView::PauseGame, 0},
        {"ResumeGame", &GuideView::ResumeGame, 0},
        {"MoveCamera", &GuideView::MoveCamera, 2},
        {"GuideOver", &GuideView::GuideOver, 0},
        {"GuideAllOver", &GuideView::GuideAllOver, 0},
    };
    const Step* step = std::ranges::find(Steps, guide->func, &Step::name);
    if (step == std::end(Steps)) throw std::invalid_argument("there is no such step");
    const bool saysNone = step->intCount == 0 && guide->intArgs == std::vector{0};
    if (!saysNone && guide->intArgs.size() != step->intCount)
        throw std::invalid_argument("it takes " + std::to_string(step->intCount) + " numbers");
    (this->*step->run)();
}

/// Runs the next row after a delay, also when the page was closed meanwhile because the player opened the
/// settings.
Task<> GuideView::GoOnAfter(float realSeconds) {
    const Ref<GuideView> self = this;
    const int serial = rowSerial;
    co_await RealSeconds(realSeconds);
    if (self && rowSerial == serial) DoGuideStep();
}

void GuideView::Skip() {
    if (guide && guide->canSkip == 1) DoGuideStep();
}

void GuideView::OnFrame() {
    const GameManager& game = GameManager::Instance();
    if (guide && !game.isGuide) return Release();  // the flag was cleared without telling this page
    // In some levels, nothing reports that the battle has started, so this looks for itself.
    if (waitsForStart && game.GameState() == GameStateStruct::Gaming) DoGuideStep();
}

void GuideView::DropRow() {
    ++rowSerial;
    guide = nullptr;
    waitsForStart = false;
    HideBlock();
}

// ---- Ending a lesson

void GuideView::DoGuideAllOver() {
    GuideAllOver();
}

void GuideView::GuideOver() {
    GameManager::Instance().isGuide = false;
    Release();
}

void GuideView::GuideAllOver() {
    GameManager& game = GameManager::Instance();
    game.GuideOver();
    Release();
    if (game.guideType == GuideType::Role) {
        PlayerData::Instance().data.needRoleGameGuide = true;
        PlayerData::Instance().Save();
    }
    Hide();
}

void GuideView::Release() {
    DropRow();
    pause = {};
    GameManager::Instance().isBuildingPopupCanMatchGuide = false;
}
