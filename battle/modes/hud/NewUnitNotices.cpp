#include "battle/modes/hud/NewUnitNotices.h"

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/hud/NewUnitTipView.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/units/Unit.h"
#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

void NewUnitNotices::OnCreate() {
    EventCenter::AddListener(UIEvent::NEW_UNIT_TIP, this, &NewUnitNotices::OnNewUnitMeet);
}

void NewUnitNotices::OnDestroy() {
    EventCenter::RemoveListener(UIEvent::NEW_UNIT_TIP, this, &NewUnitNotices::OnNewUnitMeet);
}

void NewUnitNotices::OnNewUnitMeet(Unit& unit) {
    newUnitPopup.push_back({&unit, unit.unitSheet});
}

void NewUnitNotices::OnFrame() {
    if (!isShowNewUnitTip && !newUnitPopup.empty() && CanShow(newUnitPopup.front()))
        Show(newUnitPopup.front());
}

bool NewUnitNotices::CanShow(const NewUnit& newUnit) {
    const GameManager& game = GameManager::Instance();
    if (!GameModeBase::Current().IntroducesNewUnits() || game.GameState() != GameStateStruct::Gaming ||
        game.isGuide)
        return false;
    if (game.Heart() < 1) return false;  // the battle is lost, unless the player revives
    if (!newUnit.unit) return true;
    const Vec2 place = newUnit.unit->RootPosition();
    const Tile* tile = MapController::Instance().GetField().GetTile(place.x, place.y);
    return tile && !tile->IsNearStart;
}

void NewUnitNotices::Show(const NewUnit& newUnit) {
    isShowNewUnitTip = true;
    newUnitPause = GameManager::Instance().HoldPause();
    GUIManager::Instance().ShowUI<NewUnitTipView>([this, newUnit](NewUnitTipView& page) {
        page.CloseTickCallBack += {this, &NewUnitNotices::OnClosed};
        page.Init(*newUnit.row, newUnit.unit);
    });
}

void NewUnitNotices::OnClosed() {
    newUnitPause = {};
    isShowNewUnitTip = false;
    newUnitPopup.erase(newUnitPopup.begin());
}
