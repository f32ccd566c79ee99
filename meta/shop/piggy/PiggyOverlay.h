#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// Lies over the result of a battle and shows how the bank fills. It closes by itself or by a tap.
class PiggyOverlay final : public BaseWindow {
public:
    void ShowPiggy(int countBefore);
    void OnCreate() override;

private:
    void Uncover();
    Routine Fill(int countBefore);

    Ref<Button> piggyDarken;
    Ref<Object> piggyGauge, piggyEndPoint;
    Ref<Puppet> piggyPig;

    FIELDS(PiggyOverlay, piggyDarken, piggyGauge, piggyEndPoint, piggyPig);
};
REGISTER_COMPONENT(PiggyOverlay);
