/*
 * Declares a window that shows the piggy bank's price, gauge and pig and holds a close and a buy
 * button. Outside code can hand it a pay-click state through SetIAPPackState; until then the state
 * is None.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/Registration.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "services/store/PaidOrder.h"
#include "ui/pages/BaseWindow.h"

/// Shows the piggy bank and sells what it holds.
class PiggyBankPopup final : public BaseWindow {
public:
    void SetIAPPackState(BP_IAP_PayClickState state) { bp_IAP_PayClickState = state; }
    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;

private:
    void Init();
    Routine Feed();
    void Burst();

    BP_IAP_PayClickState bp_IAP_PayClickState = BP_IAP_PayClickState::None;
    Routine feeding;
    Ref<Button> closeBtn, buyBtn;
    Ref<Text> cost, multiple;
    Ref<Object> gauge;
    Ref<Puppet> pig;
    Ref<ParticleSystem> shards;

    // Lists just the references; the pay state and `feeding` are runtime values and stay out of
    // it.
    FIELDS(PiggyBankPopup, closeBtn, buyBtn, cost, multiple, gauge, pig, shards);
};
REGISTER_COMPONENT(PiggyBankPopup);
