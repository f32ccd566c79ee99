#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Gives the sound of a click to an element that is no button. A button has its own `clickSound`.
class OnClickPlaySound final : public Component {
public:
    void OnCreate() override;

private:
    void PlayUISound() const;
};

template <class Visitor>
void Describe(Visitor&, OnClickPlaySound&) {}
REGISTER_COMPONENT(OnClickPlaySound);
