#include "menu/campaign/ChapterPoint.h"

#include "battle/modes/rules/MissionMode.h"
#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "menu/campaign/ChapterConfirmView.h"
#include "menu/campaign/LevelWaves.h"
#include "meta/campaign/Campaign.h"
#include "ui/pages/NodePath.h"
#include "ui/rewards/RewardPicture.h"

void ChapterPoint::OnCreate() {
    BaseWindow::OnCreate();
    GetObject().Get<Button>().onClick.Listen(*this, [this] {
        if (mission) ChapterConfirmView::Open(*mission);
    });
}

void ChapterPoint::Init(const Levels& level) {
    mission = &level;
    NodePath::LinkNode(*this);  // needed here, because the map isn't active yet
    levelNum->SetText(level.num);
    SetReward();
    const bool hasBoss = LevelWaves::Of(level).HasBoss();
    stage->SetActive(!hasBoss);
    stageBoss->SetActive(hasBoss);

    switch (Campaign::StateOf(level)) {
        case Campaign::LevelState::Locked:
            return SetUnlocked();
        case Campaign::LevelState::Open:
            return SetPassed(Campaign::StarsOf(level.id));
        case Campaign::LevelState::Next:
            return SetCurrent();
    }
}

/// Shows the prize of the first win above the level, until it is won.
void ChapterPoint::SetReward() {
    const std::optional<ShowRewardData> prize = ReadReward(mission->ClearanceRewards2);
    hasReward = prize && !Campaign::IsWon(mission->id);
    if (!hasReward) return;
    rewardUpInfo->SetSprite(GetRewardPicture(*prize).sprite);
    rewardRightInfo->sprite = rewardUpInfo->sprite;
}

// ---- Looks

void ChapterPoint::SetPassed(int count) {
    ShowLook(false, true);
    for (int i = 0; i < static_cast<int>(stars->ChildCount()); ++i)
        stars->Child(static_cast<std::size_t>(i)).SetActive(i < count);
}

void ChapterPoint::SetCurrent() {
    ShowLook(true, false);
    const PlayerData& player = PlayerData::Instance();
    if (auto* hero = arrow->FindInChildren<Puppet>())
        Tools::UpdateRoleSpine(DataManager::Instance().GetRoleSheetIdBytype(player.GetCurRoleType()), *hero);
}

void ChapterPoint::SetUnlocked() {
    ShowLook(false, false);
}

void ChapterPoint::ShowLook(bool isCurrent, bool isPassed) {
    GetObject().Get<Button>().SetInteractable(isCurrent || isPassed);
    stageNode->SetActive(!isCurrent && !isPassed);
    halo->SetActive(isCurrent);
    arrow->SetActive(isCurrent);
    flag->SetActive(isPassed);
    levelNum->GetObject().SetActive(isPassed);
    starsBg->SetActive(isPassed);
    stars->SetActive(isPassed);
    rewardUp->SetActive(hasReward && !isPassed && !isCurrent);
    rewardRight->SetActive(hasReward && isCurrent);
}
