#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/events/sevendays/SevenDayGoals.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// One mission of a day. Its button claims it, or leads to where it is done.
class NoobSevenDaysMissionItemMono final : public BaseWindow {
public:
    void Init(const MissionProgress& mission);

    void OnCreate() override;

    CallBack<> onClaimed;

private:
    void Claim();
    void MatchGoCompleteJump();

    const NoobSevenDayMissions* sheetMission = nullptr;

    Ref<Text> missionDesc;
    Ref<Object> slider, hasCheck;
    Ref<RewardInfoContainer> rewardInfoContainer;
    Ref<Button> claimBtn, goBtn;

    FIELDS(NoobSevenDaysMissionItemMono, missionDesc, slider, hasCheck, rewardInfoContainer, claimBtn, goBtn);
};
REGISTER_COMPONENT(NoobSevenDaysMissionItemMono);
