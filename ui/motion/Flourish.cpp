#include "ui/motion/Flourish.h"

#include <utility>

#include "engine/ui/Afterimage.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "ui/pages/UIManager.h"

namespace {

WidgetGroup& GroupOf(Object& thing) {
    WidgetGroup* group = thing.Find<WidgetGroup>();
    return group ? *group : thing.Add<WidgetGroup>();
}

Object& FrontLayer() {
    return UIManager::Instance().GetTargetWindowRoot(UIWindowType::Top3);
}

Object& PageOrFront(Object& thing) {
    Object* page = UIManager::FindPageAround(thing);
    return page ? *page : FrontLayer();
}

/// Returns the list that cuts off the thing at its edges, or else its page.
Object& SurroundingsOf(Object& thing) {
    const Mask* list = thing.Parent()->FindInParents<Mask>();
    return list ? list->GetObject() : PageOrFront(thing);
}

Vec2 MiddleOf(const Object& element) {
    return element.Rect() ? element.Rect()->WorldCenter() : element.Position();
}

/// Plays a movement once, and then destroys the picture.
Tween PlayOnce(Widget& picture, float seconds, std::function<void(float)> step) {
    return StartTween(&picture, seconds, std::move(step))
        .Ease(Easing::Linear)
        .InRealTime()
        .OnDone([&picture] { picture.GetObject().Destroy(); });
}

/// Hides the thing until its picture has arrived.
void ShowWhenArrived(Object& thing, Tween& arrival) {
    WidgetGroup& group = GroupOf(thing);
    group.alpha = 0.0f;
    arrival.OnDone([hidden = Ref(&group)] {
        if (hidden) hidden->alpha = 1.0f;
    });
}

/// Moves a picture to `goal`. It lies in the front layer, because the units there don't change when a
/// battle's camera moves.
Tween Fly(Widget& picture, Vec2 goal, float seconds, Vec2 size) {
    constexpr float fadingShare = 0.2f;
    Object& flyer = picture.GetObject();
    const Vec2 from = flyer.LocalPosition(), to = flyer.Parent()->ToWorld().Inverse() * goal;
    const Vec2 scale = flyer.LocalScale();
    return PlayOnce(picture, seconds, [=, &picture, &flyer](float time) {
        const float share = EasedShare(Easing::InOutQuad, time);
        flyer.SetLocalPosition(Lerp(from, to, share));
        flyer.SetLocalScale(Lerp(scale, scale * size, share));
        picture.color.a = Clamp01((1.0f - time) / fadingShare);
    });
}

}  // namespace

void Bump(Object& thing, float from, float seconds, float size) {
    KillTweensOf(thing);
    thing.SetLocalScale({from * size, from * size});
    ScaleTo(thing, size, seconds).Ease(Easing::OutBack).InRealTime();
}

void FlipIn(Object& thing, float seconds, float delay) {
    KillTweensOf(thing);
    thing.SetLocalScale({0.0f, 1.0f});
    ScaleTo(thing, 1.0f, seconds).Delay(delay).Ease(Easing::OutSine).InRealTime();
}

/// Moves the thing by small steps instead of placing it, so that it ends on the ground even when two hops
/// overlap.
void Hop(Object& thing, float height, float seconds) {
    StartTween(
        &thing, seconds,
        [&thing, height, before = 0.0f](float time) mutable {
            const float now = 4.0f * height * time * (1.0f - time);
            thing.SetLocalPosition(thing.LocalPosition() + Vec2{0.0f, now - std::exchange(before, now)});
        })
        .Ease(Easing::Linear)
        .InRealTime();
}

void GrowFrom(Slider& bar, float share, float seconds) {
    ValueTo<float>(&bar, share, bar.Value(), seconds, [&bar](float value) {
        bar.SetValue(value);
    }).InRealTime();
}

// ---- Afterimages

void Flash(Object& thing) {
    Afterimage& white = Afterimage::Of(thing, SurroundingsOf(thing));
    white.flash = 1.0f;
    PlayOnce(white, 0.3f, [&white](float time) {
        white.Cover();
        white.color.a = 0.8f * (1.0f - time) * (1.0f - time);
    });
}

void FlyIn(Object& thing, Vec2 from, float seconds) {
    Afterimage& picture = Afterimage::Of(thing, PageOrFront(thing));
    picture.GetObject().SetPosition(from);
    Tween flight = PlayOnce(picture, seconds, [&picture, from](float time) {
        Object& flyer = picture.GetObject();
        picture.Cover();  // a layout may still move the thing
        flyer.SetPosition(Lerp(from, flyer.Position(), EasedShare(Easing::InOutQuad, time)));
    });
    ShowWhenArrived(thing, flight);
}

void DriftIn(Object& thing, Vec2 beside, float seconds, float delay) {
    Afterimage& picture = Afterimage::Of(thing, SurroundingsOf(thing));
    picture.color.a = 0.0f;
    Tween drift = PlayOnce(picture, seconds, [&picture, beside](float time) {
        const float share = EasedShare(Easing::OutCubic, time);
        Object& drifter = picture.GetObject();
        picture.Cover();
        drifter.SetLocalPosition(drifter.LocalPosition() + beside * (1.0f - share));
        picture.color.a = share;
    });
    ShowWhenArrived(thing, drift.Delay(delay));
}

Tween FlyOff(const Object& thing, Vec2 goal, float seconds, Vec2 size) {
    return Fly(Afterimage::Of(thing, FrontLayer()), goal, seconds, size);
}

void Vanish(const Object& thing, Vec2 size, float seconds) {
    FlyOff(thing, thing.Position(), seconds, size);
}

void DropOff(const Object& thing) {
    Afterimage& picture = Afterimage::Of(thing, FrontLayer());
    PlayOnce(picture, 0.6f, [&picture, from = picture.GetObject().LocalPosition()](float time) {
        picture.GetObject().SetLocalPosition(from + Vec2{90.0f, 260.0f - 700.0f * time} * time);
        picture.GetObject().SetLocalRotation(-160.0f * time);
        picture.color.a = 1.0f - time * time * time;
    });
}

void FlyPictures(std::string_view sprite, const Object& from, const Object& to, float seconds) {
    constexpr int count = 4;
    for (int i = 0; i < count; ++i) {
        Image& picture = FrontLayer().AddChild("flyer").Add<Image>();
        picture.SetSprite(sprite);
        picture.takesTouch = false;
        picture.GetRect().SetSize({76.0f, 76.0f});
        picture.GetObject().SetPosition(MiddleOf(from));
        Fly(picture, MiddleOf(to), seconds, {0.8f, 0.8f}).Delay(0.16f * seconds * static_cast<float>(i));
    }
}
