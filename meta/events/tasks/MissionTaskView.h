#pragma once

#include "data/UIName.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

struct MissionTaskInfoData;

/// The home window's bar with the task of the main line. A tap claims the task, or leads to where it is done.
class MissionTaskView final : public BaseWindow {
public:
    void UpdateInfo();
    void OnClickMission();

    void OnCreate() override;
    void OnEnable() override { UpdateInfo(); }

private:
    void GoToTask(const MissionTaskInfoData& task) const;
    void GetReward(const MissionTaskInfoData& task);
    static void DoGuideOver();

    std::vector<UIName> closeUINames;  // pages to close when the tap leads to another tab

    Ref<Button> btn_mission;
    Ref<Image> img_type;
    Ref<Text> txt_info;
    Ref<Object> rect_progress, unDone, noTask;
    Ref<RewardShowItem> missionTaskReward;

    FIELDS(MissionTaskView, closeUINames, btn_mission, img_type, txt_info, rect_progress, unDone, noTask,
           missionTaskReward);
};
REGISTER_COMPONENT(MissionTaskView);
