#include "battle/modes/hud/NewUnitTipView.h"

#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/units/Unit.h"
#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr float PortraitFlightSeconds = 0.3f;
constexpr float LookSeconds = 1.0f;  // at the unit, before its card comes

constexpr float LongestFlightSeconds = 1.4f;
}  // namespace

void NewUnitTipView::OnCreate() {
    BaseWindow::OnCreate();
    newUnitTipClose->onClick.Listen(*this, [this] { Hide(); });
}

void NewUnitTipView::ShowExample(std::string_view which) {
    const UnitType type = FindEnum<UnitType>(which).value_or(UnitType::Knight);
    Init(*DataManager::Instance().GetUnitSheetByType(type), {});
}

void NewUnitTipView::Init(const UnitSheet& row, Ref<Unit> unit) {
    GUIManager::Instance().CloseUI(UIName::BuildingPopup);
    FillCard(row);
    ShowUnit(unit);
}

void NewUnitTipView::FillCard(const UnitSheet& row) {
    newUnitName->SetText(Tools::GetLanguageText(row, "name"));
    newUnitTipDesc->SetText(Tools::GetLanguageText(row, "desc"));
    newUnitTipSpine->SetFigure(PathDefine::GetUnitSpinePath(row.id));
    newUnitTipSpine->SetSkin(row.spineSkin);
    newUnitTipSpine->Play("await");
}

/// Shows the unit, then its card, in real time because the battle is paused.
Routine NewUnitTipView::ShowUnit(Ref<Unit> unit) {
    tipView->SetActive(false);
    targetView->SetActive(false);
    if (unit && !unit->IsDie()) {
        CameraMove& camera = *MapController::Instance().cameraMove;
        hasCameraArrived = false;
        camera.LookAt(unit->GetObject().Position(), PortraitFlightSeconds, [self = Ref(this)] {
            if (self) self->hasCameraArrived = true;
        });
        const double giveUpAt = Time().realNow + LongestFlightSeconds;
        co_await Until([this, giveUpAt] { return hasCameraArrived || Time().realNow >= giveUpAt; });
        if (!hasCameraArrived) co_return Hide();  // something else has taken the camera
        targetView->SetActive(true);
        co_await RealSeconds(LookSeconds);
        targetView->SetActive(false);
    }
    tipView->SetActive(true);
}

Routine NewUnitTipView::HideSoon() {
    tipView->SetActive(false);
    co_await RealSeconds(0.1f);
    BaseWindow::Hide();
}

void NewUnitTipView::OnClose() {
    MapController::Instance().cameraMove->LookBack();
    BaseWindow::OnClose();
}
