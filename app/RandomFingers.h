#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/time/Tasks.h"

/// Plays like a small child: taps, double-taps, holds and drags whatever can be touched, what it knows least
/// most often. It finds all that by walking the scene, so it needs to know no page. Its tasks throw at the
/// first error in the log, with what the fingers did before.
class RandomFingers {
public:
    explicit RandomFingers(std::uint64_t seed);
    RandomFingers(const RandomFingers&) = delete;
    ~RandomFingers();

    Task<> Wander(float realSeconds);
    /// The same for as long as it takes, but without pausing or leaving a battle.
    Task<> PlayOnUntil(std::function<bool()> isOver);
    /// Looks for the ways out until the home window lies open; throws when there seems to be none.
    Task<> GoHome();
    /// One plain tap.
    Task<> TapOnce();
    /// The paths of all that was touched, with semicolons between them.
    std::string TouchedText() const;

private:
    enum class Aim { None, Staying, Leaving };
    struct Target {
        std::string path;
        Vec2 place;  // on the screen
        bool isForDragging = false;
    };

    static std::vector<Target> FindTargets();
    static bool IsHome();
    /// There must be one.
    const Target& Choose(const std::vector<Target>& targets, Aim aim);
    /// On the battlefield, if it shows anywhere.
    Vec2 FreePlace();
    Vec2 AnyPlace();

    Task<> Act(Aim aim);
    Task<> Touch(Vec2 from, Vec2 to, float realSeconds);
    void Note(std::string action);
    [[noreturn]] void GiveUp(const std::string& reason) const;

    Random random;
    std::map<std::string, int> touches;  // by path
    std::set<std::string> touched;       // the same, but never forgotten
    std::deque<std::string> lastActions;
    std::string firstError;
};
