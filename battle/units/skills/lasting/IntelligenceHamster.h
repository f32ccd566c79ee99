#pragma once

#include <vector>

#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

/// A hamster for each charge: it runs to an enemy, clings to them and blows up.
class IntelligenceHamster final : public BaseBomb {
public:
    struct HamsterEntity {
        Puppet* figure = nullptr;
        Vec2 offset = {};  // from the enemy's middle, so that several hamsters on one enemy are all seen
        Ref<Unit> unit = {};
        int uniqueId = 0;
        Vec2 targetPos = {};
        float countDown = 3.0f;
        int bindingSound = -1;
        bool isBound = false;
        bool isClinging = false;
    };

    void FollowMap(const ShiftAt& shiftAt) override;

    void OnFrame() override;
    void OnDestroy() override;

private:
    void Init() override;
    void HandOutTargets();
    void Run(HamsterEntity& hamster);
    void Explode(HamsterEntity& hamster);

    std::vector<HamsterEntity> hamsters;
    std::vector<int> blownUpIds;  // enemies whose blast was shown; once is enough for several hamsters
    float searchSeconds = 0.0f;   // left to find enemies
    int findUnitTick = 0;         // frames without targets
    bool hasTargets = false;
};
REGISTER_COMPONENT(IntelligenceHamster);
