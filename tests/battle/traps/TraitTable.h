#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/Scene.h"
#include "tests/battle/traps/TrapBattle.h"

/// One trap in an empty yard, looking up: on the lower wall, or on the floor near the middle.
class TraitScene : public TrapBattle {
public:
    static constexpr int Column = 5;
    static constexpr float Health = 10000.0f;

    /// `traits` as in `TraitRow`.
    explicit TraitScene(TrapType type, std::string_view traits = "");
    void BuildTrap();
    /// So many tiles from the middle of the trap's tile.
    Vec2 Place(float ahead, float aside = 0.0f) const;
    /// One who stands still, where the trap can't miss it.
    Unit& Enemy() { return Enemy(usualPlace); }
    Unit& Enemy(float ahead, float aside = 0.0f, float health = Health);
    /// False when it hasn't come true in that many seconds.
    bool RunUntil(const std::function<bool()>& isTrue, float seconds = 8.0f);
    template <class Kind>
    Kind& As() const {
        return dynamic_cast<Kind&>(*trap);
    }

    /// All of that class that are on the field now.
    template <class Kind>
    std::vector<Kind*> Flying() const {
        std::vector<Kind*> found;
        for (const char* holder : {"ProjectilePool", "Actors", "MapController"}) {
            if (const Object* all = CurrentScene().FindObject(holder))
                std::ranges::copy_if(all->FindAllInChildren<Kind>(), std::back_inserter(found),
                                     &Kind::IsActive);
        }
        return found;
    }

    Ref<Trap> trap;
    float usualPlace = 0.0f;  // of `Enemy()`, tiles ahead

private:
    TrapType type;
    bool isOnWall;
};

/// Plays something in the scene and answers a number that shows how it went.
namespace Situation {

using Measure = std::function<float(TraitScene&)>;

float CoolDown(TraitScene& scene);
float RangeArea(TraitScene& scene);
// Of one enemy:
/// What it loses in the first frame in which it loses anything.
float FirstHit(TraitScene& scene);
Measure Damage(float seconds);
Measure Moved(float seconds);
Measure Speed(float seconds);
/// How long it has the state, from when it first gets it; at most `atMost`.
Measure SecondsWith(StateType state, float atMost = 3.0f);
/// 1 when it falls, coming with that share of its health.
Measure Kills(float healthShare);
/// How many of those who stand there (tiles ahead, aside) lose anything.
Measure Hurt(float seconds, std::vector<Vec2> places);
/// The blood stones that come in meanwhile.
Measure Earned(Measure measure);
Measure AfterResting(float seconds, Measure measure);
Measure AfterAKill(Measure measure);

// What a trait does to the number.
using Effect = std::function<bool(float without, float with)>;
Effect Times(float factor);
Effect Plus(float amount);
Effect Is(float without, float with);
bool More(float without, float with);
bool Less(float without, float with);
bool Appears(float without, float with);
bool Vanishes(float without, float with);

}  // namespace Situation

/// The situation is played without the last of `traits` and with it. "3-2" is tier 3, branch 2; "E1" is
/// equipment whose entries are open up to 1, against that with one less. "3-2 4-2" shows what 4-2 adds to
/// 3-2.
struct TraitRow {
    TrapType trap;
    std::string_view traits;
    Situation::Measure situation;
    Situation::Effect effect;
};
void CheckTraits(std::initializer_list<TraitRow> rows);
