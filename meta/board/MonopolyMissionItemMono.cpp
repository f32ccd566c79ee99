#include "meta/board/MonopolyMissionItemMono.h"

#include <string>

#include "core/Tools.h"
#include "data/tables/EventSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menu/ways/UIGetWays.h"
#include "meta/board/MonopolyMissionMono.h"
#include "services/analytics/DTLogEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/widgets/ProgressBar.h"

namespace {

void LeaveBoardEvent() {
    GUIManager::Instance().CloseUI(UIName::MonopolyMisssionAndShop);
    GUIManager::Instance().CloseUI(UIName::MonopolyEvent);
}

void GoToQuickIdle() {
    GUIManager::Instance().ShowUI(UIName::AFKBonusPopup, [](Object&) {
        DTLogEvent::Logui_enter(DTLogEvent::ui_enter::AFK);
        GUIManager::Instance().ShowUI(UIName::QuickAFKBonusPopup);  // opened last, so that it lies on top
        DTLogEvent::Logui_enter(DTLogEvent::ui_enter::AFKQuick);
    });
}

}  // namespace

void MonopolyMissionItemMono::OnCreate() {
    BaseWindow::OnCreate();
    claimBtn->onClick.Listen(*this, &MonopolyMissionItemMono::OnGetBtnClicked);
    goBtn->onClick.Listen(*this, &MonopolyMissionItemMono::OnGoCompleleteBtnClicked);
}

void MonopolyMissionItemMono::Init(MonopolyMissionMono& list, const MonopolyEventMission& missionSheet) {
    missionMono = &list;
    missionId = missionSheet.id;
    GetObject().name = "MissionItem:" + std::to_string(missionId);
    descText->SetText(Tools::GetLanguageText(missionSheet, "name"));
    rewardText->SetText("x" + std::to_string(missionSheet.rewardNum));
    UpdateProgressValue();
}

void MonopolyMissionItemMono::OnFrame() {
    if (!missionMono) return;
    if (BoardMissions::StateOf(missionId) != shownState || BoardMissions::Measure(missionId) != shownProgress)
        UpdateProgressValue();
}

void MonopolyMissionItemMono::UpdateProgressValue() {
    using enum BoardMissions::State;
    shownState = BoardMissions::StateOf(missionId);
    shownProgress = BoardMissions::Measure(missionId);
    ShowProgress(*progress, shownState == Open ? shownProgress.now : shownProgress.target,
                 shownProgress.target);
    claimBtn->GetObject().SetActive(shownState == Claimable);
    goBtn->GetObject().SetActive(shownState == Open);
    HasCheck->SetActive(shownState == Claimed);
    GetObject().Get<Image>().SetSprite(shownState == Claimed ? "interface/kit/row_done"
                                                             : "interface/kit/row");
}

void MonopolyMissionItemMono::OnGetBtnClicked() {
    BoardMissions::Claim(missionId).Show();
    missionMono->UpdateSortOrder();
}

void MonopolyMissionItemMono::OnGoCompleleteBtnClicked() const {
    GUIManager& pages = GUIManager::Instance();
    switch (static_cast<MomopolyMissionDefine>(missionId)) {
        case MomopolyMissionDefine::None:
        case MomopolyMissionDefine::Mission1:
            return;
        case MomopolyMissionDefine::Mission2:
            return pages.ShowTipViewByI2("MonopolyMission2");
        case MomopolyMissionDefine::Mission3:
        case MomopolyMissionDefine::Mission5:
            LeaveBoardEvent();
            return UIGetWays::GoChapterConfirmView();
        case MomopolyMissionDefine::Mission4:
            LeaveBoardEvent();
            return GoToQuickIdle();
        case MomopolyMissionDefine::Mission6:
            if (!Tools::IsUnlockFunction(Feature::GoldDungeon))
                return pages.ShowTipViewByI2("MonopolyMission6");
            LeaveBoardEvent();
            return pages.ShowUI(UIName::DungeonModeView);
    }
}
