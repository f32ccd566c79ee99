#pragma once

#include "engine/base/CallBack.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/Object.h"

/// Reports when the particles on its object have died out.
class ParticleSystemStopListener final : public Component {
public:
    using Needs = ParticleSystem;

    CallBack<> action;

    void OnCreate() override {
        GetObject().Get<ParticleSystem>().onStopped = [self = Ref(this)] {
            if (self) self->action();
        };
    }

    FIELDS(ParticleSystemStopListener);
};
REGISTER_COMPONENT(ParticleSystemStopListener);
