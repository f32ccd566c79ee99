#include "ui/motion/RotateItem.h"

#include <algorithm>
#include <cmath>

#include "core/sound/SoundManager.h"
#include "engine/time/FrameTime.h"

void RotateItem::OnEnable() {
    open = static_cast<bool>(items);
    Radiu = radius;
    Progress = progress;
    if (open) Place(true);
}

void RotateItem::OnFrame() {
    if (!open) return;
    Radiu = std::max(0.0f, Radiu - distance * Time().delta);
    Progress += speed * Time().delta;
    open = Radiu > 0.0f;
    Place(open);
    if (open) return;
    if (effetPurple) effetPurple->Play();
    SoundManager::Instance().PlayUISound(SoundDefine::Equipment_CompoundAll);
}

void RotateItem::Place(bool isShown) {
    constexpr float apart = 5.0f;  // radians: nearly a fifth of a turn, backwards
    for (std::size_t i = 0; i < items->ChildCount(); ++i) {
        const float angle = Progress + apart * static_cast<float>(i);
        items->Child(i).SetLocalPosition(Vec2{std::cos(angle), std::sin(angle)} * Radiu);
        items->Child(i).SetActive(isShown);
    }
}
