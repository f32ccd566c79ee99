#include "engine/FrameLoop.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/Physics.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/sound/SoundSource.h"
#include "engine/system/Http.h"
#include "engine/system/Input.h"
#include "engine/system/Preferences.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tasks.h"
#include "engine/time/Tween.h"
#include "engine/ui/Layout.h"
#include "engine/ui/PointerEvents.h"

namespace {

void RunStep(Scene& scene, double realSeconds) {
    // Everything below reads the clocks.
    Time().Advance(realSeconds);
    while (Time().TakeFixedStep()) {
        // What these push or speed up moves in the physics step that follows.
        scene.RunFixedStep();
        ResumeWaiting(WaitPhase::FixedStep);
        Physics::Step(Time().fixedDelta);
        // After each step: a contact that began in a skipped one would never be reported as new.
        Physics::DeliverContacts();
    }
    // The callbacks below must find flying things where they will be drawn.
    Physics::Smooth(Time().SinceFixedStep());
    // Objects that the contacts have just made start before their first OnFrame, too.
    scene.RunStarts();
    scene.RunFrame();
    // Animations that OnFrame has begun move in this frame already.
    AdvancePuppets();
    // Sequences that wait for an animation or a reply go on in the frame in which it ends or arrives.
    Http::Update();
    ResumeWaiting(WaitPhase::Frame);
    RunTweens();
    // Cameras and whatever else follows something come after everything that moves objects.
    scene.RunLateFrame();
    // The save is written here, with the changes of all callbacks above.
    ResumeWaiting(WaitPhase::EndOfFrame);
    // Until here, callbacks may use objects that were destroyed in this frame. They must not be drawn.
    scene.RunDestructions();
    ReloadChangedTemplates();
    // Layouts close the gaps of destroyed elements, and fit changed templates, before the picture is drawn.
    SettleLayouts();
    UpdateSound(Time().realDelta);
    // Callbacks may use the hits of their queries until here.
    Physics::EndFrame();
    // One transaction holds everything that the frame has stored, the save included.
    Preferences::EndFrame();
}

}  // namespace

/// At higher speed there are more steps, not longer ones: the same battle comes out at any speed. What the
/// player does belongs to the first of them; a change of speed, or a pause, ends the frame.
void RunFrameOf(Scene& scene, double realSeconds) {
    // A sequence that a touch begins, and that waits for the next frame, must not go on in this one.
    Time().BeginFrame();
    Input::BeginFrame();
    // The interface gets touches before the map does. They may also change the speed, which is read next.
    DispatchPointers();
    const float speed = Time().Scale();
    const int steps = std::max(1, static_cast<int>(std::ceil(speed)));
    const double stepSeconds = std::min(realSeconds, FrameTime::LongestFrame) / steps;
    RunStep(scene, stepSeconds);
    for (InputEvent& event : Input::Events())
        event.isTaken = true;
    for (int step = 1; step < steps && Time().Scale() == speed; ++step) {
        Time().BeginFrame();
        RunStep(scene, stepSeconds);
    }
}
