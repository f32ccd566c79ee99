#pragma once

#include <vector>

#include "battle/modes/result/FlyStar.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "menu/campaign/ChapterPoint.h"
#include "menu/campaign/StarFlight.h"
#include "meta/events/stars/ChapterScrollView.h"
#include "meta/events/stars/ChapterStarReward.h"
#include "ui/pages/BaseWindow.h"

/// Shows one chapter at a time, at the difficulty that the player has chosen for it.
class ChapterView final : public BaseWindow {
public:
    void ChapterLeftClick() { GoToChapter(chapter - 1); }
    void ChapterRightClick() { GoToChapter(chapter + 1); }
    /// Shows the chapter that the field `chapter` names.
    void MatchChapter();
    /// The level to play next; null when it lies in another chapter.
    RectTransform* GetCurrentPoint() const { return current ? current->GetObject().Rect() : nullptr; }
    /// Notes stars that a battle has won. They fly into the chest when this window next shows their level.
    static void SetFlyStar(const FlyStar& won) { flyStar = won; }
    void StopFlyStarAni();

    void OnCreate() override;
    void OnShow() override;

    int chapter = 0;

private:
    void GoToChapter(int chapterId);
    void ShowIcon(Object& icon, int chapterId) const;
    void MatchMission();
    void InitBottom();
    void OnDifficultyClick(int difficulty);
    void RefreshStarChests();
    void StartFlyStarAni();
    void GoHome();
    int& ChosenDifficulty() const;

    static inline FlyStar flyStar;

    int difficultyMax = 1;  // the highest one that is unlocked
    Ref<ChapterPoint> current;
    Ref<ChapterPoint> flyPoint;

    Ref<Button> closeBtn, leftBtn, rightBtn;
    Ref<Text> title;
    Ref<Object> chapterBgs;  // one map for each chapter, in their order
    Ref<Object> points, bottom, icon1, icon2, icon3, waterBg, magmaBg, waterSnowBg;
    Ref<ChapterStarReward> chapterStarReward;
    Ref<ChapterScrollView> chapterScrollView;
    Ref<StarFlight> FlyStarsRoot;

    FIELDS(ChapterView, chapter, closeBtn, leftBtn, rightBtn, title, chapterBgs, points, bottom, icon1, icon2,
           icon3, waterBg, magmaBg, waterSnowBg, chapterStarReward, chapterScrollView, FlyStarsRoot);
};
REGISTER_COMPONENT(ChapterView);
