#pragma once

#include "engine/ui/Image.h"
#include "ui/pages/BaseWindow.h"

/// A player's avatar in its frame, or only one of the two. Ids are rows of `HeadIcon` and `HeadFrame`; an
/// unknown id leaves its place empty.
class PlayerHeadItem final : public BaseWindow {
public:
    void SetPlayerHead(int headId, int frameId);
    void SetPlayerAvatar(int id, bool isOnly);
    void SetPlayerAvatarFrame(int id, bool isOnly);

private:
    void SetAvatar(int id);
    void SetFrame(int id);
    void ShowOnly(const Image& part);

    Ref<Image> avatar;
    Ref<Image> frame;
    int avaterId = 0;  // the ids that were last set
    int frameId = 0;

    FIELDS(PlayerHeadItem, avatar, frame);
};
REGISTER_COMPONENT(PlayerHeadItem);
