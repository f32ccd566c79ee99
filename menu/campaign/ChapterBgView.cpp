#include "menu/campaign/ChapterBgView.h"

#include <algorithm>
#include <string>
#include <utility>

#include "battle/modes/result/FlyStar.h"
#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Log.h"
#include "engine/scene/Template.h"
#include "engine/time/Tween.h"
#include "menu/campaign/ChapterConfirmView.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "ui/UIEvent.h"

void ChapterBgView::OnCreate() {
    BaseWindow::OnCreate();
    view = GetObject().FindInChildren<ScrollView>();
    if (!view) return LogError("the page of the map lacks its scroll view");
    view->onScroll.Listen(*this, [this](Vec2) { OnScroll(); });
    FlyStarsRoot->onCount.Listen(*this, &ChapterBgView::ShowStars);
    Campaign::RepairProgress();
    chapter = PlayerData::Instance().data.chapter;
    EventCenter::AddListener(UIEvent::SHOW_TASK_MISSION, this, &ChapterBgView::ShowTaskMission);
    MatchMission();
    chapterStarReward->onOpened.Listen(*this, &ChapterBgView::ShowStars);  // the next one takes its place
}

void ChapterBgView::OnDestroy() {
    EventCenter::RemoveListener(UIEvent::SHOW_TASK_MISSION, this, &ChapterBgView::ShowTaskMission);
}

/// Shows the levels that were still missing when the map was hidden.
void ChapterBgView::OnEnable() {
    for (const Map& map : maps) {
        if (map.rect->GetObject().IsActiveSelf()) MatchPointActive(map.id);
    }
}

/// Lays the maps again when the view's size changes: on a short screen that happens after they were laid out.
void ChapterBgView::OnFrame() {
    if (view->View().Size() == coveredSize) return;
    MatchContentSize();
    if (soughtPoint) ScrollTo(*soughtPoint);
}

ChapterPoint* ChapterBgView::FindPoint(int levelId) const {
    const Levels* const level = DataManager::Instance().GetData<Levels>(levelId);
    const auto map = level ? std::ranges::find(maps, level->Chapter, &Map::id) : maps.end();
    if (map == maps.end()) return nullptr;
    const auto point = std::ranges::find_if(map->points, [level](const Ref<ChapterPoint>& each) {
        return each && each->Mission().num == level->num;
    });
    return point == map->points.end() ? nullptr : point->Get();
}

// ---- Laying the maps

void ChapterBgView::MatchMission() {
    PlayerDataStruct& data = PlayerData::Instance().data;
    for (const Chapter& row : DataManager::Instance().GetRowDataList<Chapter>()) {
        if (!data.chapterDifficulty.Has(row.id)) data.chapterDifficulty[row.id] = 1;
        if (row.id <= data.chapterProgress + 1) LoadMap(row.id);
    }
    if (maps.empty()) return;
    MatchContentSize();
    if (const ChapterPoint* point = FindPointToRestAt()) ScrollTo(*point);
    OnScroll();
    ShowWater(0.0f);
    ShowStars();
}

/// Returns the next level; for whoever has won all, the last one.
const ChapterPoint* ChapterBgView::FindPointToRestAt() const {
    if (currentPoint) return currentPoint.Get();
    for (auto map = maps.rbegin(); map != maps.rend(); ++map) {
        if (!map->points.empty()) return map->points.back().Get();
    }
    return nullptr;
}

/// Adds a chapter's map. A broken one is left out, so that the others can still be played.
void ChapterBgView::LoadMap(int chapterId) try {
    Object& object = Instantiate("Chapter" + std::to_string(chapterId), &content->GetObject());
    object.SetActive(false);
    Map map{chapterId, object.Rect(), {}};
    if (chapterId <= PlayerData::Instance().data.chapterProgress) InitChapter(map);
    if (Object* veil = object.FindChild("veil")) veil->SetActive(map.points.empty());
    maps.push_back(std::move(map));
} catch (const std::exception& problem) {
    LogError("chapter " + std::to_string(chapterId) + ": " + problem.what());
}

void ChapterBgView::InitChapter(Map& map) {
    Object& marks = map.rect->GetObject().GetChild("Points");
    const std::vector<const Levels*> levels = Campaign::LevelsOf(map.id, 1);
    const std::size_t count = std::min(levels.size(), marks.ChildCount());
    std::vector<Vec2> places;
    for (std::size_t i = 0; i < count; ++i)
        places.push_back(marks.Child(i).LocalPosition());
    for (std::size_t i = 0; i < count; ++i) {
        Object& object = Instantiate("ChapterPoint", &marks);
        object.SetLocalPosition(places[i]);
        object.SetSiblingIndex(0);  // behind the levels before it
        auto& point = object.Get<ChapterPoint>();
        point.Init(*levels[i]);
        object.SetActive(false);
        map.points.emplace_back(&point);
        if (Campaign::StateOf(*levels[i]) != Campaign::LevelState::Next) continue;
        currentPoint = &point;
        chapter = map.id;
    }
}

void ChapterBgView::MatchContentSize() {
    constexpr float mostStretch = 1.06f;  // nobody sees it, and less is cut off beside the levels
    coveredSize = view->View().Size();
    float height = 0.0f;
    for (const Map& map : maps) {
        const Vec2 drawn = map.rect->Size();
        const Vec2 needed{coveredSize.x / drawn.x, coveredSize.y / drawn.y};
        const Vec2 scale{std::max(needed.x, needed.y / mostStretch),
                         std::max(needed.y, needed.x / mostStretch)};
        map.rect->GetObject().SetLocalScale(scale);
        for (const Ref<ChapterPoint>& point : map.points)
            point->GetObject().SetLocalScale({1.0f / scale.x, 1.0f / scale.y});
        map.rect->SetAnchors({0.5f, 0.0f}, {0.5f, 0.0f});
        map.rect->SetPivot({0.5f, 0.0f});
        map.rect->SetAnchoredPosition({0.0f, height});
        map.rect->GetObject().SetSiblingIndex(0);
        height += map.points.empty() ? addHeight : drawn.y * scale.y;
    }
    content->SetHeight(height);
}

void ChapterBgView::ScrollTo(const ChapterPoint& point, float seconds) {
    soughtPoint = &point;
    const float seen = view->View().Height();
    const float scrollable = content->Height() - seen;
    if (scrollable <= 0.0f) return;
    const RectTransform& map = *point.GetObject().Parent()->Parent()->Rect();
    const float lowest = map.AnchoredPosition().y;
    const float height = map.Height() * map.GetObject().LocalScale().y;
    const float highest = std::max(lowest + height - seen, lowest);
    const Rect box = map.WorldBox();
    const float share = (point.GetObject().Rect()->WorldCenter().y - box.y) / box.height;
    const float from = std::clamp(lowest + share * height - seen / 2.0f, lowest, highest);
    const float to = std::min(from / scrollable, 1.0f);
    if (seconds == 0.0f) return view->SetNormalizedPosition({0.0f, to});
    ValueTo<float>(view, view->NormalizedPosition().y, to, seconds, [this](float place) {
        view->SetNormalizedPosition({0.0f, place});
    }).InRealTime();
}

// ---- Scrolling

void ChapterBgView::OnScroll() {
    if (maps.empty()) return;
    const float middle = view->View().WorldCenter().y;
    int central = maps.front().id;
    for (const Map& map : maps) {
        if (map.rect->WorldBox().y < middle) central = map.id;
    }
    for (const Map& map : maps) {
        Object& object = map.rect->GetObject();
        const bool isNear = std::abs(map.id - central) <= 1;
        if (isNear && !object.IsActiveSelf()) MatchPointActive(map.id);
        object.SetActive(isNear);
    }
    if (central == chapter) return;
    chapter = central;
    ShowWater(0.6f);
    ShowStars();
    onChapter(chapter);
}

/// Shows one level in each frame, because ten at once, with their figures, would make the game stutter.
Routine ChapterBgView::MatchPointActive(int chapterId) {
    const auto map = std::ranges::find(maps, chapterId, &Map::id);
    for (const Ref<ChapterPoint>& point : std::vector(map->points)) {
        if (!point || point->GetObject().IsActiveSelf()) continue;
        point->GetObject().SetActive(true);
        co_await NextFrame();
    }
}

void ChapterBgView::ShowWater(float fadeSeconds) {
    const Chapter* row = DataManager::Instance().GetData<Chapter>(chapter);
    const bool isLava = row && row->lava == Campaign::LavaTiles;
    FadeTo(*water, isLava ? 0.0f : 1.0f, fadeSeconds).InRealTime();
    FadeTo(*lava, isLava ? 1.0f : 0.0f, fadeSeconds).InRealTime();
}

void ChapterBgView::ShowTaskMission() {
    const ChapterPoint* point = FindPoint(taskLevel);
    if (!point) return;
    const Levels& level = Campaign::WayTo(NeededRow<Levels>(std::exchange(taskLevel, -1)));
    ScrollTo(*point);
    if (Campaign::StateOf(point->Mission()) != Campaign::LevelState::Locked) ChapterConfirmView::Open(level);
}

// ---- Back from a won battle

/// Lets the stars of the last won battle fly into the chapter's chest, if that is the chest of their version.
/// They are kept until their level is on the map.
void ChapterBgView::StartFlyStarAni() {
    FlyStar& won = FlyStar::latest;
    const ChapterPoint* from = FindPoint(won.id);
    if (!from || !won.CanFly()) return;
    won.needFly = false;
    const auto& level = NeededRow<Levels>(won.id);
    if (level.LevelDifficulty != CollectStarSystem::DifficultyToFill(level.Chapter)) return;
    filledChapter = level.Chapter;
    if (filledChapter != chapter) ScrollTo(*from);
    FlyStarsRoot->Begin(won.flyStar, from->GetObject(), chapterStarReward->Chest());
    FlyStarsRoot->onAllArrived.ListenAnew(*this, [this] {
        const bool isElsewhere = currentPoint && currentPoint->Mission().Chapter != filledChapter;
        if (isElsewhere && !chapterStarReward->CanBeClaimed()) ScrollTo(*currentPoint, 1.0f);
    });
}

/// The chest counts only those of its stars that have arrived.
void ChapterBgView::ShowStars() {
    chapterStarReward->RefreshUI(chapter, CollectStarSystem::DifficultyToFill(chapter),
                                 chapter == filledChapter ? FlyStarsRoot->OnTheirWay() : 0);
}
