/*
 * Shows a chapter's stars and chest, and opens the chest on a tap. RefreshUI stores the difficulty
 * it has drawn, and OnOpenChestClick claims for that one, so a refresh must come before a claim.
 */
#include "meta/events/stars/ChapterScrollItem.h"

#include "data/rewards/OneWrite.h"
#include "data/save/PlayerData.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"

void ChapterScrollItem::Init(const Chapter& chapter, std::string_view picture) {
    chapterId = chapter.id;
    GetObject().name = "chapter_" + std::to_string(chapterId);
    img_Bg->SetSprite(picture);
    RefreshUI();
}

void ChapterScrollItem::RefreshUI() {
    txt_title->SetText(Tools::GetLanguageText(NeededRow<Chapter>(chapterId), "name"));
    const PlayerDataStruct& save = PlayerData::Instance().data;
    const int* chosen = save.chapterDifficulty.Find(chapterId);
    // A chapter without a saved choice counts as difficulty 1.
    difficulty = chosen ? *chosen : 1;
    starCount = Campaign::StarsOfChapter(chapterId, difficulty);
    starMax = Campaign::StarMaximumOfChapter(chapterId, difficulty);
    SetProgress(starCount);
    const ShowRewardItemState state = CollectStarSystem::GetRewardInfoState(chapterId, difficulty);
    // Chest, badge and mask then stay as they were.
    if (state == ShowRewardItemState::None) return;
    Tools::SetChestState(state, *spine_chest);
    badge->SetActive(state == ShowRewardItemState::Claim);
    // A locked chest alone isn't masked: at progress 3, chapter 4 gets the mask and chapter 3
    // doesn't.
    mask->SetActive(state == ShowRewardItemState::Lock && save.chapterProgress < chapterId);
}

void ChapterScrollItem::SetProgress(int stars) {
    // Avoids a division by zero; text and bar keep their former values.
    if (starMax == 0) return;
    txt_bar->SetText(std::to_string(stars) + "/" + std::to_string(starMax));
    img_bar->SetValue(static_cast<float>(stars) / static_cast<float>(starMax));
}

bool ChapterScrollItem::OnOpenChestClick() {
    // Lives until the method returns, so it spans both the claim and the opening of the panel.
    const OneWrite withItsCount;
    const std::vector<ShowRewardData> rewards = CollectStarSystem::ClaimChapterChest(chapterId, difficulty);
    if (rewards.empty()) return false;
    EquipmentChestOpenPanel::Open(rewards, spine_chest->Skin());
    return true;
}
