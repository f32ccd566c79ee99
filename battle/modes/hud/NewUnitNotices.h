#pragma once

#include <vector>

#include "core/state/PauseHold.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

class Unit;
struct UnitSheet;

/// Introduces enemies that the player has never met, one after the other: each when it has walked off its
/// start, and only while the battle runs. It is a part of the battle's page.
class NewUnitNotices final : public Component {
public:
    void OnNewUnitMeet(Unit& unit);

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    struct NewUnit {
        Ref<Unit> unit;  // it may be dead by the time of its notice
        const UnitSheet* row;
    };

    static bool CanShow(const NewUnit& newUnit);
    void Show(const NewUnit& newUnit);
    void OnClosed();

    std::vector<NewUnit> newUnitPopup;  // in the order in which they came
    bool isShowNewUnitTip = false;
    PauseHold newUnitPause;

    FIELDS(NewUnitNotices);
};
REGISTER_COMPONENT(NewUnitNotices);
