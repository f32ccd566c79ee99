#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Prepares what every battle needs before anything else of its scene is there: pools, effects, sounds, the
/// music.
class InitTestBattle final : public Component {
public:
    void OnCreate() override;
};

template <class Visitor>
void Describe(Visitor&, InitTestBattle&) {}
REGISTER_COMPONENT(InitTestBattle);
