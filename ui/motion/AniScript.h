#pragma once

#include <vector>
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"

/// Shows pictures one after another, in game time.
class AniScript final : public Component {
public:
    using Needs = SpriteRenderer;

    std::vector<const Sprite*> SpriteArray;
    float animSpeed = 10.0f;  // pictures a second
    int startIndex = 0;
    /// When false, the object disappears instead of showing its last picture.
    bool isLoop = true;
    bool isStart = false;

    bool HasStopped() const { return stop; }

    void OnEnable() override;
    void OnFrame() override;

private:
    void ShowFrame();

    int aniNumber = 0;  // pictures since it began
    float animTimer = 0.0f;
    bool stop = false;

    FIELDS(AniScript, SpriteArray, animSpeed, startIndex, isLoop, isStart);
};
REGISTER_COMPONENT(AniScript);
