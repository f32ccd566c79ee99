#include "ui/motion/GoldFly.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/time/Tween.h"

void GoldFly::DoFly(const RectTransform& target) {
    for (std::size_t i = 0; i < GetObject().ChildCount(); ++i) {
        Object& coin = GetObject().Child(i);
        if (coin.Find<SpriteRenderer>())
            MoveTo(coin, target.GetObject().Position(), 1.0f).Ease(Easing::Linear);
    }
}
