#pragma once

#include "battle/units/minions/Unit_Demon.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"

/// Summons an imp that lives exactly as long as the skill.
class Creator final : public BaseBomb {
public:
    void OnFrame() override;

private:
    void Init() override;
    void LetGo() override;

    Ref<Unit_Demon> genDemon;
};
REGISTER_COMPONENT(Creator);
