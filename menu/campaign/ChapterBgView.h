#pragma once

#include <vector>

#include "engine/base/Signal.h"
#include "engine/time/Tasks.h"
#include "engine/ui/ScrollView.h"
#include "menu/campaign/ChapterPoint.h"
#include "menu/campaign/StarFlight.h"
#include "meta/events/stars/ChapterStarReward.h"
#include "ui/pages/BaseWindow.h"

struct Levels;

/// The campaign as a way through its chapters' maps, the first at the bottom. Beyond the last chapter that
/// the player has reached, the beginning of the next one shows, without its levels. The template of a
/// chapter's map is "Chapter" and its id; its node "Points" holds a mark for each level.
class ChapterBgView final : public BaseWindow {
public:
    /// The chapter in the middle has changed.
    Signal<int> onChapter;

    /// Goes to `MissionTaskView`'s level and opens it when it may be played.
    void ShowTaskMission();
    int ShownChapter() const { return chapter; }
    /// The frame through which the maps are seen, in the world.
    Rect SeenBox() const { return view->View().WorldBox(); }
    /// The level that the way leads to, for the tutorial; none while the map is being laid.
    RectTransform* GetCurrentPoint() const {
        return currentPoint ? currentPoint->GetObject().Rect() : nullptr;
    }
    ChapterPoint* FindPoint(int levelId) const;
    void StopFlyStarAni() { FlyStarsRoot->Stop(); }

    /// Where the main line wants the player to go; -1: nowhere.
    static inline int taskLevel = -1;

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override { StartFlyStarAni(); }  // by now the chest is there
    void OnFrame() override;
    void OnDestroy() override;

private:
    static constexpr float addHeight = 600.0f;  // of the chapter that comes next

    struct Map {
        int id = 0;
        Ref<RectTransform> rect;
        std::vector<Ref<ChapterPoint>> points;
    };

    // Laying the maps
    void MatchMission();
    void LoadMap(int chapterId);
    void InitChapter(Map& map);
    void MatchContentSize();
    /// Brings it to the middle, as far as its chapter's map reaches.
    void ScrollTo(const ChapterPoint& point, float seconds = 0.0f);

    void OnScroll();
    Routine MatchPointActive(int chapterId);
    /// What lies behind the maps, water or lava, fades over.
    void ShowWater(float fadeSeconds);

    // Back from a won battle
    void StartFlyStarAni();
    void ShowStars();

    ScrollView* view = nullptr;
    Ref<RectTransform> content;
    Ref<Image> water;
    Ref<Image> lava;
    Ref<StarFlight> FlyStarsRoot;
    Ref<ChapterStarReward> chapterStarReward;  // the chest that they fill
    std::vector<Map> maps;
    Ref<ChapterPoint> currentPoint;
    Ref<const ChapterPoint> soughtPoint;  // that it has last scrolled to
    float seenHeight = 0.0f;              // when it did
    int chapter = 0;                      // in the middle

    FIELDS(ChapterBgView, content, water, lava, FlyStarsRoot, chapterStarReward, chapter);
};
REGISTER_COMPONENT(ChapterBgView);
