#include "meta/events/stars/ChapterStarReward.h"

#include <algorithm>

#include "data/rewards/OneWrite.h"
#include "data/tables/MissionSheets.h"
#include "engine/ui/Button.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/stars/CollectStarChestPopup.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "meta/events/stars/RedDot_MenuChapterStar_Root.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "ui/pages/GUIManager.h"

void ChapterStarReward::OnCreate() {
    BaseWindow::OnCreate();
    GetObject().Get<Button>().onClick.Listen(*this, [this] { OnOpenChestClick(); });
}

void ChapterStarReward::OnStart() {
    isInit = true;
    RefreshUI(chapter, difficulty, underWay);
}

void ChapterStarReward::RefreshUI(int chapterId, int itsDifficulty, int flying) {
    chapter = chapterId;
    difficulty = itsDifficulty;
    underWay = flying;
    if (!isInit) return;  // the map may call this before the chest is ready
    starMax = Campaign::StarMaximumOfChapter(chapter, difficulty);
    starCount = std::max(Campaign::StarsOfChapter(chapter, difficulty) - underWay, 0);
    const ShowRewardItemState state = CollectStarSystem::GetRewardInfoState(chapter, difficulty);
    GetObject().SetActive(state != ShowRewardItemState::None);
    if (state == ShowRewardItemState::None) return;
    hard->SetActive(difficulty == 2);
    nightmare->SetActive(difficulty == 3);
    SetProgress(starCount);
    const bool isFilling = state == ShowRewardItemState::Claim && underWay > 0;
    SetState(isFilling ? ShowRewardItemState::Lock : state);
}

void ChapterStarReward::SetProgress(int stars) {
    txt_bar->SetText(std::to_string(stars) + "/" + std::to_string(starMax));
    img_bar->SetValue(static_cast<float>(stars) / static_cast<float>(starMax));
}

void ChapterStarReward::SetState(ShowRewardItemState state) {
    infoState = state;
    Tools::SetChestState(state, *spine_chest);
    shine->SetActive(state == ShowRewardItemState::Claim);
    RedDot_MenuChapterStar_Root::SetChapterStarRedDotIsRead(state != ShowRewardItemState::Claim);
}

void ChapterStarReward::OnOpenChestClick() {
    switch (infoState) {
        case ShowRewardItemState::None:
            return;
        case ShowRewardItemState::Done:
            return GUIManager::Instance().ShowTipViewByI2("Common_ReceivedRewards");
        case ShowRewardItemState::Lock:
            return ShowContent();
        case ShowRewardItemState::Claim:
            return OpenChestReward();
    }
}

void ChapterStarReward::ShowContent() {
    const int chest = CollectStarSystem::GetChapterDifficultyReward(chapter, difficulty)->chest;
    const auto fill = [chest, skin = spine_chest->Skin(), stars = starCount, most = starMax](auto& page) {
        page.SetChestInfo(chest, skin);
        page.SetStarInfo(stars, most);
    };
    GUIManager::Instance().ShowUI<CollectStarChestPopup>(fill);
}

void ChapterStarReward::OpenChestReward() {
    const OneWrite withItsCount;
    const std::vector<ShowRewardData> rewards = CollectStarSystem::ClaimChapterChest(chapter, difficulty);
    RefreshUI(chapter, difficulty);
    if (rewards.empty()) return;
    EquipmentChestOpenPanel::Open(rewards, spine_chest->Skin());
    onOpened();
}
