#include "ui/motion/Flourish.h"

#include "engine/time/Tween.h"
#include "engine/ui/Widget.h"

namespace {

WidgetGroup& GroupOf(Object& thing) {
    WidgetGroup* group = thing.Find<WidgetGroup>();
    return group ? *group : thing.Add<WidgetGroup>();
}

}  // namespace

void Bump(Object& thing, float from, float seconds, float size) {
    KillTweensOf(thing);
    thing.SetLocalScale({from * size, from * size});
    ScaleTo(thing, size, seconds).Ease(Easing::OutBack).InRealTime();
}

void FlyIn(Object& thing, Vec2 from, Object& layer, float seconds) {
    Object& copy = thing.Clone(&layer);
    copy.name = "flying";
    copy.SetPosition(from);
    GroupOf(copy).alpha = 1.0f;
    GroupOf(copy).takesTouch = false;
    GroupOf(thing).alpha = 0.0f;
    const Ref<Object> goal = &thing;  // which a layout may still move
    StartTween(&copy, seconds,
               [&copy, from, goal](float share) {
                   if (goal) copy.SetPosition(Lerp(from, goal->Position(), share));
               })
        .Ease(Easing::InOutQuad)
        .InRealTime()
        .OnDone([&copy, goal] {
            if (goal) GroupOf(*goal).alpha = 1.0f;
            copy.Destroy();
        });
}
