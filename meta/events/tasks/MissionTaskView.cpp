#include "meta/events/tasks/MissionTaskView.h"

#include <array>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/rewards/Deal.h"
#include "data/rewards/OneWrite.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/system/Languages.h"
#include "menu/campaign/ChapterBgView.h"
#include "menu/ways/UIGetWays.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/widgets/ProgressBar.h"

namespace {

/// One picture for each `MissionTaskTypeDefine`.
constexpr std::array TaskIcons = {"interface/icons/swords", "interface/icons/card", "interface/icons/helmet",
                                  "interface/icons/talents", "interface/icons/cart"};

void ShowLevelOnMap(int levelId) {
    if (const Levels* level = DataManager::Instance().GetData<Levels>(levelId)) {
        PlayerDataStruct& save = PlayerData::Instance().data;
        save.chapter = level->Chapter;
        if (int* difficulty = save.chapterDifficulty.Find(level->Chapter))
            *difficulty = level->LevelDifficulty;
        ChapterBgView::taskLevel = levelId;
    } else {
        ChapterBgView::taskLevel = Campaign::GetNextLevel().id;  // stars can be won in any level
    }
    EventCenter::Broadcast(UIEvent::SHOW_MENU_ViEW);
    EventCenter::Broadcast(UIEvent::SHOW_TASK_MISSION);
}

}  // namespace

void MissionTaskView::OnCreate() {
    BaseWindow::OnCreate();
    btn_mission->onClick.Listen(*this, &MissionTaskView::OnClickMission);
    EventCenter::AddListener(UIEvent::MissionTaskView_RefreshUI, this, &MissionTaskView::UpdateInfo);
    Languages::OnChange().Listen(*this, &MissionTaskView::UpdateInfo);
}

void MissionTaskView::UpdateInfo() {
    const auto task = MissionTaskSystem::Instance().UpdateCurrentMission();
    const bool isDone = task && task->IsDone();
    btn_mission->GetObject().Get<Image>().SetSprite(isDone ? "interface/kit/row_gold" : "interface/kit/row");
    img_type->SetSprite(
        TaskIcons[task ? static_cast<std::size_t>(MissionTaskSystem::GetMissionUnDone(*task)) : 0]);
    noTask->SetActive(!task);
    txt_info->GetObject().SetActive(task.has_value());
    rect_progress->SetActive(task.has_value());
    unDone->SetActive(task && !isDone);
    missionTaskReward->GetObject().SetActive(isDone);
    if (task) {
        txt_info->SetText(Tools::GetLanguageText(*task->mission, "desc"));
        ShowProgress(*rect_progress, task->ShownProgress(), task->ShownTarget());
    }
    if (isDone)
        missionTaskReward->Show(MissionTaskSystem::GetMissionReward(*task->mission).front(), "x", false);
    RedDotSystem::Instance().UpdateRedDotState("MissionTask_Root");
}

void MissionTaskView::OnClickMission() {
    GameManager& game = GameManager::Instance();
    const auto task = MissionTaskSystem::Instance().UpdateCurrentMission();
    if (!task || task->IsDone()) {
        if (task) GetReward(*task);
        if (game.isGuide) DoGuideOver();
        return;
    }
    GoToTask(*task);
    if (game.isGuide && game.guideType == GuideType::Card)
        task->type == MissionTaskDefine::OpenChest ? game.MatchGuide() : DoGuideOver();
}

void MissionTaskView::GoToTask(const MissionTaskInfoData& task) const {
    switch (MissionTaskSystem::GetMissionUnDone(task)) {
        case MissionTaskTypeDefine::MissionLevel:
            return ShowLevelOnMap(task.mission->passLevel);
        case MissionTaskTypeDefine::Trap:
            EventCenter::Broadcast(UIEvent::SHOW_CARD_ViEW, false);
            break;
        case MissionTaskTypeDefine::Role:
            EventCenter::Broadcast(UIEvent::SHOW_ROLE_ViEW, false);
            break;
        case MissionTaskTypeDefine::Talent:
            EventCenter::Broadcast(UIEvent::SHOW_TALENT_ViEW, false);
            break;
        case MissionTaskTypeDefine::Shop:
            if (task.type == MissionTaskDefine::OpenChest) UIGetWays::GoFunctionPanel("203");
            break;
    }
    for (const UIName page : closeUINames)
        GUIManager::Instance().CloseUI(page);
}

void MissionTaskView::GetReward(const MissionTaskInfoData& task) {
    const OneWrite withItsCount;
    const Receipt receipt = MissionTaskSystem::Instance().Claim();
    if (const auto* chest = DataManager::Instance().GetData<ShopSheet>(task.mission->rewardChestId)) {
        EquipmentChestOpenPanel::Open(receipt.rewards, chest->itemPath);
    } else {
        receipt.Show();
    }
    UpdateInfo();
}

void MissionTaskView::DoGuideOver() {
    GameManager::Instance().GuideOver();
    if (auto* guide = GUIManager::Instance().FindUI<GuideView>()) {
        guide->DoGuideAllOver();
        GUIManager::Instance().CloseUI(UIName::GuideView);
    }
}
