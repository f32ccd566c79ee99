#pragma once

#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

class Unit;
struct UnitSheet;

/// Shows an enemy on the field, then a card that tells what it does.
class NewUnitTipView final : public BaseWindow {
public:
    /// `unit`: the enemy on the field, if it still lives.
    void Init(const UnitSheet& row, Ref<Unit> unit);

    /// Hides the card at once, the page a moment later.
    void Hide() override { HideSoon(); }

    void OnCreate() override;
    /// `which`: the name of a `UnitType`.
    void ShowExample(std::string_view which) override;
    void OnClose() override;

private:
    Routine HideSoon();
    void FillCard(const UnitSheet& row);
    Routine ShowUnit(Ref<Unit> unit);

    bool hasCameraArrived = false;
    Ref<Object> targetView;  // the frame around the unit on the field
    Ref<Object> tipView;     // the card
    Ref<Button> newUnitTipClose;
    Ref<Text> newUnitName;
    Ref<Text> newUnitTipDesc;
    Ref<Puppet> newUnitTipSpine;

    FIELDS(NewUnitTipView, targetView, tipView, newUnitTipClose, newUnitName, newUnitTipDesc,
           newUnitTipSpine);
};
REGISTER_COMPONENT(NewUnitTipView);
