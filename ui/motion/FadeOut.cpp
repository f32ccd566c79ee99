#include "ui/motion/FadeOut.h"

#include <utility>

#include "engine/time/FrameTime.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Motions.h"
#include "ui/pages/UIManager.h"

namespace {

/// Returns the object that was switched off, at or above `part`. Null when everything is being destroyed.
Object* FindSwitchedOff(Object& part) {
    Object* window = &part;
    while (window && window->IsActiveSelf())
        window = window->Parent();
    return window;
}

}  // namespace

void FadeOut::Hold(const Object& page, float holdSeconds) {
    if (auto* fade = page.FindInChildren<FadeOut>()) fade->holdSeconds = holdSeconds;
}

void FadeOut::OnEnable() {
    shownAt = Time().realNow;
    if (afterimage) afterimage->Destroy();
}

void FadeOut::OnDisable() {
    const float hold = std::exchange(holdSeconds, 0.0f);
    Object* window = FindSwitchedOff(GetObject());
    const Object* page = window ? UIManager::FindPageAround(*window) : nullptr;
    const bool wasSeen = Time().realNow > shownAt;
    if (!page || !wasSeen || window->FindInChildren<FadeOut>() != this) return;  // one of them is enough

    Afterimage& image = Afterimage::Of(*window, *page->Parent());
    afterimage = &image.GetObject();
    afterimage->SetSiblingIndex(page->SiblingIndex() + 1);
    FadeTo(image, 0.0f, seconds).Delay(hold).InRealTime().OnDone([&image] { image.GetObject().Destroy(); });
    if (hold > 0.0f) return;
    for (PopIn* popped : window->FindAllInChildren<PopIn>())
        popped->Withdraw(seconds);
}
