#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Math.h"

/// What an animation can change of a bone. Values are added to the set-up pose, but sizes are multiplied with
/// it.
enum class PuppetChannel : std::uint8_t { X, Y, Turn, Wide, Tall, Squash, Show, Frame };

/// The place, turn and size of a bone against its parent, on top of the set-up pose.
struct BonePose {
    Vec2 position;
    float turn = 0.0f;  // degrees anticlockwise
    Vec2 scale{1.0f, 1.0f};
    float squash = 0.0f;  // the share of the height that goes into the width
    float show = 1.0f;    // 0: hidden
    float frame = 0.0f;   // for a picture with several frames
};

/// One animation of one kind of puppet. It lives until the program ends, so pointers to it may be kept.
struct PuppetClip {
    struct Event {
        std::string name;
        float seconds = 0.0f;
    };
    struct Key {
        float seconds = 0.0f;
        float value = 0.0f;
        float slope = 0.0f;  // of the curve at this key, a second
    };
    struct Track {
        int bone = 0;
        PuppetChannel channel = PuppetChannel::X;
        std::vector<Key> keys;

        float At(float seconds) const;
    };

    std::string name;
    float seconds = 0.0f;
    std::vector<Event> events;  // sorted by time
    std::vector<Track> tracks;
};
