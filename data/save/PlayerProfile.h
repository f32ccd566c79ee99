#pragma once

#include <vector>

#include "engine/base/Describe.h"

/// Which avatars and frames the player owns and shows.
struct PlayerProfile {
    int avatarId = 0;
    int avatarFrameId = 0;
    std::vector<int> avatarList;
    std::vector<int> avatarFrameList;
    std::vector<int> redDotAvatar;  // new ones that the player hasn't looked at
    std::vector<int> redDotFrame;

    bool operator==(const PlayerProfile&) const = default;

    FIELDS(PlayerProfile, avatarId, avatarFrameId, avatarList, avatarFrameList, redDotAvatar, redDotFrame);
};