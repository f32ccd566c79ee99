#pragma once

#include <string_view>

/// What a blow does to those whom it meets.
enum class PreviewBlow { Hurt, Burn, Slow, Hold, Push, Fling, Pull, Send, Frog, Block };
enum class PreviewReach { Underfoot, Near, Far };

/// The little play that shows what a trap or a skill does.
struct PreviewScript {
    std::string_view trap;
    std::string_view shot;    // what flies to the enemy; none: the blow meets him at once
    std::string_view effect;  // on whoever is met
    PreviewBlow blow = PreviewBlow::Hurt;
    PreviewReach reach = PreviewReach::Far;
    bool meetsAll = false;  // in reach; else the first

    /// By a trap's or a skill's `path`.
    static const PreviewScript* Find(std::string_view trap);
};
