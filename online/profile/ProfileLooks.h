#pragma once

#include <algorithm>
#include <string>
#include <vector>

/// The avatars and the frames, which the player chooses alike. Ids are rows of `HeadIcon` and `HeadFrame`.
namespace ProfileLooks {

enum class Kind { Avatar, Frame };

/// All there are, the owned ones first.
std::vector<int> InOrder(Kind kind);
bool IsOwned(Kind kind, int id);
int InUse(Kind kind);
/// Gained and not yet looked at.
bool IsNew(Kind kind, int id);
/// How to get it, in the player's language.
std::string UnlockText(Kind kind, int id);

void MarkSeen(Kind kind, int id);
/// The ranking server hears of it at the next start.
void Use(Kind kind, int id);

struct ProcessBarStruct {
    int current = 0;
    int destnaition = 1;

    float Percent() const {
        return std::clamp(static_cast<float>(current) / static_cast<float>(destnaition), 0.0f, 1.0f);
    }
    bool IsDone() const { return current >= destnaition; }
};
/// How far the player has come towards a frame. No frame has such a goal yet: all stand at 0 of 1.
ProcessBarStruct GetProcessData(int frameId);

}  // namespace ProfileLooks
