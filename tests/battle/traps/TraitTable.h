#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/Scene.h"
#include "tests/battle/traps/TrapBattle.h"

/// One trap in an empty yard, facing up. It is on the lower wall, or on the floor near the middle.
class TraitScene : public TrapBattle {
public:
    static constexpr int Column = 5;
    static constexpr float Health = 10000.0f;

    /// `traits` as in `TraitRow`.
    explicit TraitScene(TrapType type, std::string_view traits = "");
    void BuildTrap();
    /// Gives a place by its distance in tiles from the middle of the trap's tile.
    Vec2 Place(float ahead, float aside = 0.0f) const;
    /// Adds an enemy that stands still where the trap can't miss it.
    Unit& Enemy() { return Enemy(usualPlace); }
    Unit& Enemy(float ahead, float aside = 0.0f, float health = Health);
    /// Returns false when the condition isn't met within that many seconds.
    bool RunUntil(const std::function<bool()>& isTrue, float seconds = 12.0f);
    template <class Kind>
    Kind& As() const {
        return dynamic_cast<Kind&>(*trap);
    }

    /// Gives all objects of that class that are on the field now.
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
    float usualPlace = 0.0f;  // where `Enemy()` stands, in tiles in front of the trap

private:
    TrapType type;
    bool isOnWall;
};

/// Functions that play a situation in the scene and return a number that shows how it went.
namespace Situation {

using Measure = std::function<float(TraitScene&)>;

float CoolDown(TraitScene& scene);
float RangeArea(TraitScene& scene);
// About a single enemy:
/// Gives the damage in the first frame in which the enemy takes any.
float FirstHit(TraitScene& scene);
Measure Damage(float seconds);
Measure Moved(float seconds);
Measure Speed(float seconds);
/// Gives how long the enemy has the state, counted from its beginning; at most `atMost`.
Measure SecondsWith(StateType state, float atMost = 3.0f);
/// Gives 1 when an enemy that comes with this share of its health is killed, else 0.
Measure Kills(float healthShare);
/// Counts the enemies that take damage when they stand at these places (tiles ahead, aside).
Measure Hurt(float seconds, std::vector<Vec2> places);
/// Gives the blood stones that the player earns during the measurement.
Measure Earned(Measure measure);
Measure AfterResting(float seconds, Measure measure);
Measure AfterAKill(Measure measure);

// How the trait changes the number
using Effect = std::function<bool(float without, float with)>;
Effect Times(float factor);
Effect Plus(float amount);
Effect Is(float without, float with);
bool More(float without, float with);
bool Less(float without, float with);
bool Appears(float without, float with);
bool Vanishes(float without, float with);

}  // namespace Situation

/// Plays the situation without the last of `traits` and then with it. "3-2" is tier 3, branch 2. "E1" is
/// equipment with its entries up to 1, compared with one entry less. "3-2 4-2" shows what 4-2 adds to 3-2; if
/// it adds nothing without that, its text must say so.
struct TraitRow {
    TrapType trap;
    std::string_view traits;
    Situation::Measure situation;
    Situation::Effect effect;
};
void CheckTraits(std::initializer_list<TraitRow> rows);
/// Tells whether a text names the thing: one word of the name is enough.
bool SpeaksOf(std::string_view text, std::string_view name);
