#pragma once

#include <vector>

#include "engine/base/CallBack.h"
#include "engine/time/Tasks.h"
#include "engine/ui/ScrollView.h"
#include "menu/campaign/ChapterPoint.h"
#include "menu/campaign/StarFlight.h"
#include "meta/events/stars/ChapterStarReward.h"
#include "ui/pages/BaseWindow.h"

struct Levels;

/// The campaign's maps, one above the other, with the first chapter at the bottom. Above the last chapter
/// that the player has reached, the beginning of the next one shows without its levels. The template of a
/// chapter's map is called "Chapter" and its id; its node "Points" has a mark for each level.
class ChapterBgView final : public BaseWindow {
public:
    /// Sent with the chapter's id when another chapter has come to the middle.
    CallBack<int> onChapter;

    /// Scrolls to the level `taskLevel`, and opens it if it may be played.
    void ShowTaskMission();
    int ShownChapter() const { return chapter; }
    /// The frame through which the maps are seen, in world coordinates.
    Rect SeenBox() const { return view->View().WorldBox(); }
    /// The level to play next, for the tutorial; null until the maps are laid out.
    RectTransform* GetCurrentPoint() const {
        return currentPoint ? currentPoint->GetObject().Rect() : nullptr;
    }
    /// All versions of a level have the same point.
    ChapterPoint* FindPoint(int levelId) const;
    void StopFlyStarAni() { FlyStarsRoot->Stop(); }

    /// The level to which the main line's task leads; -1 when there is none.
    static inline int taskLevel = -1;

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override { StartFlyStarAni(); }  // the chest doesn't exist earlier
    void OnFrame() override;
    void OnDestroy() override;

private:
    static constexpr float addHeight = 600.0f;  // how much of the next chapter shows

    struct Map {
        int id = 0;
        Ref<RectTransform> rect;
        std::vector<Ref<ChapterPoint>> points;
    };

    // Laying the maps
    void MatchMission();
    const ChapterPoint* FindPointToRestAt() const;
    void LoadMap(int chapterId);
    void InitChapter(Map& map);
    /// Lays the maps above each other, each large enough to cover the view.
    void MatchContentSize();
    /// Scrolls the level to the middle, but not beyond its chapter's map.
    void ScrollTo(const ChapterPoint& point, float seconds = 0.0f);

    void OnScroll();
    Routine MatchPointActive(int chapterId);
    /// Fades to what lies behind the shown chapter's map: water or lava.
    void ShowWater(float fadeSeconds);

    // Back from a won battle
    void StartFlyStarAni();
    void ShowStars();

    ScrollView* view = nullptr;
    Ref<RectTransform> content;
    Ref<Image> water;
    Ref<Image> lava;
    Ref<StarFlight> FlyStarsRoot;
    Ref<ChapterStarReward> chapterStarReward;  // the chest that the stars fill
    std::vector<Map> maps;
    Ref<ChapterPoint> currentPoint;
    Ref<const ChapterPoint> soughtPoint;  // the level that was last scrolled to
    Vec2 coveredSize;                     // the view's size at that time
    int chapter = 0;                      // the one in the middle
    int filledChapter = 0;                // whose chest the stars fly to

    FIELDS(ChapterBgView, content, water, lava, FlyStarsRoot, chapterStarReward, chapter);
};
REGISTER_COMPONENT(ChapterBgView);
