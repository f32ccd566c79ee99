#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Math.h"

/// What of a bone an animation moves. Everything is added to the set-up pose, sizes are multiplied with it.
enum class PuppetChannel : std::uint8_t { X, Y, Turn, Wide, Tall, Squash, Show, Frame };

/// What an animation does to a bone: place, turn and size against its parent, on top of the set-up pose.
struct BonePose {
    Vec2 position;
    float turn = 0.0f;  // degrees anticlockwise
    Vec2 scale{1.0f, 1.0f};
    float squash = 0.0f;  // share of the height that goes into the width
    float show = 1.0f;    // 0: unseen
    float frame = 0.0f;   // of a picture that has several
};

/// One animation of one puppet. It stays where it is until the program ends, so it may be kept.
struct PuppetClip {
    struct Event {
        std::string name;
        float seconds = 0.0f;
    };
    struct Key {
        float seconds = 0.0f;
        float value = 0.0f;
        float slope = 0.0f;  // of the curve through the keys, a second
    };
    struct Track {
        int bone = 0;
        PuppetChannel channel = PuppetChannel::X;
        std::vector<Key> keys;

        float At(float seconds) const;
    };

    std::string name;
    float seconds = 0.0f;
    std::vector<Event> events;  // in the order of their times
    std::vector<Track> tracks;
};
