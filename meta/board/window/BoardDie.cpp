#include "meta/board/window/BoardDie.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "engine/base/Numbers.h"
#include "engine/ui/Image.h"
#include "meta/board/rules/DiceBattle.h"

namespace {

const Sprite* DiePicture(bool isControl, std::string_view pose, int number) {
    return FindSprite(std::string(isControl ? "treasure/board/control_" : "treasure/board/die_") +
                      std::string(pose) + std::to_string(number));
}

}  // namespace

void BoardDie::Roll(float seconds, bool isControlDie) {
    isControl = isControlDie;
    for (std::size_t i = 0; i < tumbles.size(); ++i)
        tumbles[i] = DiePicture(isControl, "roll_", static_cast<int>(i) + 1);
    motion.Complete();
    motion = StartTween(this, seconds, [this](float share) { ShowTumble(share); }).Ease(Easing::Linear);
}

/// Shows the tumbling die: a high jump and then a small one, while the turning slows down.
void BoardDie::ShowTumble(float share) {
    constexpr float firstJump = 0.68f, picturesInAll = 15.0f;
    const float height = share < firstJump ? jumpHeight : jumpHeight * 0.22f;
    const float jump = share < firstJump ? share / firstJump : (share - firstJump) / (1.0f - firstJump);
    diceImage->GetRect().SetAnchoredPosition({0.0f, height * std::sin(jump * std::numbers::pi_v<float>)});
    const int picture = Truncate(EasedShare(Easing::OutSine, share) * picturesInAll);
    diceImage->sprite = tumbles[static_cast<std::size_t>(picture) % tumbles.size()];
}

void BoardDie::ShowFace(int face) {
    motion.Complete();
    diceImage->sprite = DiePicture(isControl, "", std::clamp(face, 1, DieFaces));
    diceImage->GetObject().SetLocalScale({1.3f, 1.15f});
    motion = ScaleTo(diceImage->GetObject(), 1.0f, 0.3f).Ease(Easing::OutBack);
}

void BoardDie::Flash() {
    constexpr Color gold{1.0f, 0.8f, 0.3f};
    diceImage->color = gold;
    ColorTo(*diceImage, Color{}, 0.6f).Ease(Easing::InCubic);
}

void BoardDie::OnDisable() {
    motion.Complete();
}
