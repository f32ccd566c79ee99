#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/Watcher.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/time/Tasks.h"

/// Plays like a small child: taps, double-taps, holds and drags whatever can be touched, and prefers what it
/// has touched least. It finds all that by walking through the scene, so it needs no knowledge of pages. Its
/// tasks throw at the first error in the log and tell what the fingers did before.
class RandomFingers {
public:
    explicit RandomFingers(std::uint64_t seed);
    RandomFingers(const RandomFingers&) = delete;
    ~RandomFingers();

    /// With `putsPhoneAway` the game lies in the background between some of the touches, for minutes up to a
    /// month.
    Task<> Wander(float realSeconds, bool putsPhoneAway = false);
    /// Plays until `isOver` returns true, without pausing or leaving a battle.
    Task<> PlayOnUntil(std::function<bool()> isOver);
    /// Tries to reach the home window; throws when it doesn't succeed.
    Task<> GoHome();
    /// Taps one thing.
    Task<> TapOnce();
    /// Call this after every frame.
    void OnFrameDone() { watcher.LookAtRewards(); }
    /// Gives the paths of everything that was touched, separated by semicolons.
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
    /// Picks a target and notes it as touched. The list must not be empty.
    const Target& Choose(const std::vector<Target>& targets, Aim aim);
    /// Gives a place on the battlefield if it can be seen, else anywhere on the screen.
    Vec2 FreePlace();
    Vec2 AnyPlace();

    Task<> Act(Aim aim);
    Task<> PutPhoneAway();
    Task<> Touch(Vec2 from, Vec2 to, float realSeconds);
    void Note(std::string action);
    [[noreturn]] void GiveUp(const std::string& reason) const;

    Random random;
    std::map<std::string, int> touches;  // how often each path was touched since the last way home began
    std::set<std::string> touched;       // all paths ever touched
    std::deque<std::string> lastActions;
    std::string firstError;
    Watcher watcher;
};
