#pragma once

#include <vector>

#include "battle/map/decorations/Decoration.h"

class Unit;

/// Ice: enemies slide over it and turn slowly, unless something is built on it.
class Decoration_Ice final : public Decoration {
public:
    void OnFrame() override;
    void OnDisable() override { LetGo(); }

private:
    void LetGo();

    std::vector<Ref<Unit>> enemyUnits;  // those on the ice
};
REGISTER_COMPONENT(Decoration_Ice);
