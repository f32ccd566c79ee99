#include "engine/FrameLoop.h"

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

void RunFrameOf(Scene& scene, double realSeconds) {
    Time().BeginFrame();
    Input::BeginFrame();
    DispatchPointers();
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
