#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Prepares what every battle needs before the other objects of its scene are made: pools, effects, sounds
/// and music.
class InitTestBattle final : public Component {
public:
    void OnCreate() override;

    FIELDS(InitTestBattle);
};
REGISTER_COMPONENT(InitTestBattle);
