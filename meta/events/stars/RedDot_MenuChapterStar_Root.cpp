#include "meta/events/stars/RedDot_MenuChapterStar_Root.h"

#include <array>

#include "meta/events/stars/CollectStarSystem.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr std::array DifficultyBadges{"ChapterStarDifficulty01_Root", "ChapterStarDifficulty02_Root",
                                      "ChapterStarDifficulty03_Root"};

}  // namespace

void RedDot_MenuChapterStar_Root::Init() {
    std::vector badges{
        BadgeWhen("ChapterStar_Root", "", [] { return !RedDotDataMgr::ChapterStar_Root_isRead; }),
        BadgeWhen("Menu_Star_Root", "", CollectStarSystem::HasClaimableMilestone),
    };
    RedDotDataMgr::ChapterStarDifficultyList.fill(true);  // counts as read until a chapter is shown
    for (std::size_t i = 0; i < DifficultyBadges.size(); ++i)
        badges.push_back(
            BadgeWhen(DifficultyBadges[i], "", [i] { return !RedDotDataMgr::ChapterStarDifficultyList[i]; }));
    RedDotSystem::Instance().InitlizateRedDotTree(std::move(badges));
}

void RedDot_MenuChapterStar_Root::SetChapterStarRedDotIsRead(bool isRead) {
    RedDotDataMgr::ChapterStar_Root_isRead = isRead;
    RedDotSystem::Instance().UpdateRedDotState("ChapterStar_Root");
}

void RedDot_MenuChapterStar_Root::UpdateDifficultyRedDot(int chapterId) {
    for (std::size_t i = 0; i < DifficultyBadges.size(); ++i) {
        RedDotDataMgr::ChapterStarDifficultyList[i] =
            CollectStarSystem::GetRewardInfoState(chapterId, static_cast<int>(i) + 1) !=
            ShowRewardItemState::Claim;
        RedDotSystem::Instance().UpdateRedDotState(DifficultyBadges[i]);
    }
}
