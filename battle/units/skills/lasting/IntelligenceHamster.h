#pragma once

#include <vector>

#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

/// A hamster for each charge: it runs to an enemy, clings to him and blows up.
class IntelligenceHamster final : public BaseBomb {
public:
    struct Hamster {
        Object* figure = nullptr;
        Ref<Unit> unit = {};
        Vec2 targetPos = {};
        float countDown = 3.0f;
        bool isBound = false;
        bool isClinging = false;
    };

    void OnFrame() override;
    void OnDestroy() override;

private:
    void Init() override;
    void HandOutTargets();
    void Run(Hamster& hamster);
    void Explode(Hamster& hamster);

    std::vector<Hamster> hamsters;
    float searchSeconds = 0.0f;  // left
    bool hasTargets = false;
};
REGISTER_COMPONENT(IntelligenceHamster);
