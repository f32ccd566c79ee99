#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/BoardMissions.h"
#include "ui/pages/BaseWindow.h"

class Image;
class MonopolyMissionMono;
struct MonopolyEventMission;

/// A mission of the board event: how far it has come, and the button that leads there or claims its dice.
class MonopolyMissionItemMono final : public BaseWindow {
public:
    void Init(MonopolyMissionMono& list, const MonopolyEventMission& missionSheet);

    void OnCreate() override;
    void OnFrame() override;

private:
    void UpdateProgressValue();
    void OnGetBtnClicked();
    void OnGoCompleleteBtnClicked() const;

    Ref<MonopolyMissionMono> missionMono;
    int missionId = 0;
    BoardMissions::State shownState = BoardMissions::State::Open;
    BoardMissions::Progress shownProgress;

    Ref<Text> descText, rewardText;
    Ref<Object> progress, HasCheck;
    Ref<Button> claimBtn, goBtn;

    FIELDS(MonopolyMissionItemMono, descText, rewardText, progress, HasCheck, claimBtn, goBtn);
};
REGISTER_COMPONENT(MonopolyMissionItemMono);
