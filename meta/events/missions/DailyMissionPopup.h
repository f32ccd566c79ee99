#pragma once

#include <array>
#include <cstdint>

#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "meta/events/missions/ActivityChests.h"
#include "meta/events/signin/SignInPopup.h"
#include "ui/pages/BaseWindow.h"

class DailyMission;
class FixedadMissionUI;
class LivenessUI;

/// The mission window: the missions of the day, those of the week, and the sign-in calendar. It opens on the
/// tab that was shown last.
class DailyMissionPopup final : public BaseWindow {
public:
    using ShowModel = ActivityChests::Track;

    void UpdateModel();
    void ShowClaimed(const DailyMission& mission);

    void OnCreate() override;
    void OnShow() override;
    /// Finishes the first two missions of the day, and begins the others.
    void ShowExample(std::string_view which) override;
    void OnClose() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnLeafChange(ShowModel model, bool isOn);
    void UpdateLiveness();
    Object* FindRowOf(const DailyMission& mission) const;
    Routine SendToEnd(Ref<Object> row, Vec2 from, float shareBefore);
    void ShowCurrentMission();
    std::int64_t SecondsLeft() const;

    ShowModel showModel = ShowModel::DailyMission;
    std::int64_t shownSeconds = -1;

    Ref<Button> closeBtn;
    Ref<Toggle> everyDayBtn, weeklyDayBtn, signinBtn;
    Ref<Text> timeLeft;
    Ref<ScrollView> missionNode;
    Ref<Object> missionGenNode;
    Ref<SignInPopup> signinNode;
    Ref<LivenessUI> livenessUI;
    Ref<FixedadMissionUI> fixedadMissionUI;

    FIELDS(DailyMissionPopup, closeBtn, everyDayBtn, weeklyDayBtn, signinBtn, timeLeft, missionNode,
           missionGenNode, signinNode, livenessUI, fixedadMissionUI);
};
REGISTER_COMPONENT(DailyMissionPopup);
