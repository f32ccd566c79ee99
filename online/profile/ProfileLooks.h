#pragma once

#include <algorithm>
#include <string>
#include <vector>

/// The avatars and frames that a player can choose. Ids are rows of `HeadIcon` and `HeadFrame`.
namespace ProfileLooks {

enum class Kind { Avatar, Frame };

/// The ids of all avatars or frames, the owned ones first.
std::vector<int> InOrder(Kind kind);
bool IsOwned(Kind kind, int id);
int InUse(Kind kind);
/// Whether the player owns it but hasn't looked at it yet.
bool IsNew(Kind kind, int id);
/// Says how to get it, in the player's language.
std::string UnlockText(Kind kind, int id);

void MarkSeen(Kind kind, int id);
/// Wears the avatar or frame. The ranking server is told at the next start of the game.
void Use(Kind kind, int id);

struct ProcessBarStruct {
    int current = 0;
    int destnaition = 1;

    float Percent() const {
        return std::clamp(static_cast<float>(current) / static_cast<float>(destnaition), 0.0f, 1.0f);
    }
    bool IsDone() const { return current >= destnaition; }
};
/// How far the player has come towards a frame. No frame has such a goal yet, so all stand at 0 of 1.
ProcessBarStruct GetProcessData(int frameId);

}  // namespace ProfileLooks
