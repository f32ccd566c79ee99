#pragma once

#include <string_view>

/// What happens to the enemies who are hit.
enum class PreviewBlow { Hurt, Burn, Slow, Hold, Push, Fling, Pull, Send, Frog, Block };
enum class PreviewReach { Underfoot, Near, Far };

/// The short scene that shows what a trap or a skill does.
struct PreviewScript {
    std::string_view trap;
    std::string_view shot;    // the picture that flies to the enemy; empty: the blow hits at once
    std::string_view effect;  // shown on the enemies who are hit
    PreviewBlow blow = PreviewBlow::Hurt;
    PreviewReach reach = PreviewReach::Far;
    bool meetsAll = false;  // hits all enemies in reach, otherwise only the first
    /// For a skill that acts on no enemy: the trap that fights beside the hero, with the skill's sign above
    /// it. "Hero" shows the sign above the hero.
    std::string_view partner{};
    float round = 1.3f;  // seconds from one strike to the next

    /// Whether the shot's picture points up, and flies point first.
    bool IsPointed() const;
    bool IsBeam() const;

    /// Finds the scene by the `path` of a trap or a skill; null when there is none.
    static const PreviewScript* Find(std::string_view trap);
};
