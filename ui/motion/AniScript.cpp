#include "ui/motion/AniScript.h"

#include "core/state/GameManager.h"

void AniScript::OnEnable() {
    stop = false;
    aniNumber = 0;
    ShowFrame();
}

void AniScript::OnFrame() {
    if (!isStart || stop || SpriteArray.size() < 2) return;
    animTimer += GameManager::Instance().DeltaTime();
    if (animTimer <= 1.0f / animSpeed) return;
    animTimer -= 1.0f / animSpeed;
    ++aniNumber;
    stop = !isLoop && aniNumber >= static_cast<int>(SpriteArray.size()) - 1;
    ShowFrame();
}

void AniScript::ShowFrame() {
    if (SpriteArray.empty()) return;
    auto& renderer = GetObject().Get<SpriteRenderer>();
    renderer.sprite = SpriteArray[static_cast<std::size_t>(startIndex + aniNumber) % SpriteArray.size()];
    renderer.SetEnabled(!stop);
}
