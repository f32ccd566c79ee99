#include "meta/events/sevendays/NoobSevenDaysMissionItemMono.h"

#include "data/I2KeysDefine.h"
#include "data/tables/EventSheets.h"
#include "menu/ways/UIGetWays.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/widgets/ProgressBar.h"

namespace {

void GoToEquipmentIfOpen() {
    if (Tools::IsUnlockFunction(Feature::Equipment)) return UIGetWays::GoEquipMentPanel();
    GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_LOCKED);
}

using SevenDaysWay = void (*)();

SevenDaysWay FindWayTo(NoobSevenDaysMissionType type) {
    using enum NoobSevenDaysMissionType;
    switch (type) {
        case OpenChest:
        case GainGradeTrap:
            return UIGetWays::GoShopChest;
        case LevelClear:
        case MonsterKill:
        case EarlyRelease:
        case AccountLvTo:
            return UIGetWays::GoChapterConfirmView;
        case TrapUpGrade:
            return UIGetWays::GoTrapPanel;
        case RoleUpGrade:
        case RoleSkillUpGrade:
            return UIGetWays::GoRolePanel;
        case EquipmentUpGrade:
        case EquipmentCombine:
        case EquipmentLvTo:
            return GoToEquipmentIfOpen;
        case GainGradeEquipment:
            return UIGetWays::GoShopEquipMentChest;
        case TalentPointUse:
            return UIGetWays::GoTalentPanel;
        case GainGems:
            return UIGetWays::GoShopGems;
        case VideoView:
        case LogInDays:
        case All:
            break;
    }
    return nullptr;
}

}  // namespace

void NoobSevenDaysMissionItemMono::OnCreate() {
    BaseWindow::OnCreate();
    claimBtn->onClick.Listen(*this, &NoobSevenDaysMissionItemMono::Claim);
    goBtn->onClick.Listen(*this, &NoobSevenDaysMissionItemMono::MatchGoCompleteJump);
}

void NoobSevenDaysMissionItemMono::Init(const MissionProgress& mission) {
    sheetMission = mission.sheetMission;
    GetObject().name = "missonId:" + std::to_string(sheetMission->id);
    missionDesc->SetText(Tools::GetLanguageText(*sheetMission, "name"));
    rewardInfoContainer->AddDisplayItem(NoobSevenDaysSystem::GetRewards(*sheetMission), "");
    const ShowRewardItemState state = NoobSevenDaysSystem::GetState(mission);
    const bool isDone = state == ShowRewardItemState::Done;
    ShowProgress(*slider, isDone ? mission.maxProgress : std::max(mission.nowProgress, 0),
                 mission.maxProgress);
    GetObject().Get<Image>().SetSprite(isDone ? "interface/kit/row_done" : "interface/kit/row");
    hasCheck->SetActive(isDone);
    claimBtn->GetObject().SetActive(state == ShowRewardItemState::Claim);
    goBtn->GetObject().SetActive(state == ShowRewardItemState::Lock &&
                                 FindWayTo(SevenDayGoals::TypeOf(*sheetMission)));
}

void NoobSevenDaysMissionItemMono::Claim() {
    NoobSevenDaysSystem::Instance().Claim(*sheetMission).Show();
    onClaimed();
}

void NoobSevenDaysMissionItemMono::MatchGoCompleteJump() {
    GUIManager::Instance().CloseUI(UIName::NoobSevenDaysView);
    FindWayTo(SevenDayGoals::TypeOf(*sheetMission))();
}
