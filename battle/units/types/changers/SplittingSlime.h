#pragma once

#include "battle/units/Unit.h"

/// A slime that bursts into smaller ones when it dies. Its death is paid and reported at once; the young come
/// with the event "die" of its last clip.
class SplittingSlime : public Unit {
public:
    void Recycle() override;

protected:
    struct Young {
        UnitType generationUnitType;
        int maximumCount;
    };
    virtual Young YoungOnes() const = 0;
    virtual std::string_view SplitClip() const = 0;

    void LastDeed() override;
    const PuppetClip* DeathClip(UnitDeathReason reason) const override;
    void HandleEvent(std::string_view event) override;

private:
    void GenChild();
    void EndSplit();

    bool genProcess = false;  // the battle waits for its young
};

/// Splits into the units that its skill's row names.
class Unit_KingSlime final : public SplittingSlime {
protected:
    Young YoungOnes() const override;
    std::string_view SplitClip() const override { return "skill2"; }
};
REGISTER_COMPONENT(Unit_KingSlime);

/// Splits into the kind after its own, as many as its row's `param1` says.
class Unit_KingSlimeChild final : public SplittingSlime {
protected:
    Young YoungOnes() const override;
    std::string_view SplitClip() const override { return "skill"; }
};
REGISTER_COMPONENT(Unit_KingSlimeChild);
