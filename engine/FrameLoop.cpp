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
    Time().Advance(realSeconds);
    while (Time().TakeFixedStep()) {
        scene.RunFixedStep();
        ResumeWaiting(WaitPhase::FixedStep);
        Physics::Step(Time().fixedDelta);
        Physics::DeliverContacts();
    }
    Physics::Smooth(Time().SinceFixedStep());
    scene.RunStarts();
    scene.RunFrame();
    AdvancePuppets();
    Http::Update();
    ResumeWaiting(WaitPhase::Frame);
    RunTweens();
    scene.RunLateFrame();
    ResumeWaiting(WaitPhase::EndOfFrame);
    scene.RunDestructions();
    ReloadChangedTemplates();
    SettleLayouts();
    UpdateSound(Time().realDelta);
    Physics::EndFrame();
    Preferences::EndFrame();
}

}  // namespace

/// At higher speed there are more steps, not longer ones: the same battle comes out at any speed. What the
/// player does belongs to the first of them; a change of speed, or a pause, ends the frame.
void RunFrameOf(Scene& scene, double realSeconds) {
    Time().BeginFrame();
    Input::BeginFrame();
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
