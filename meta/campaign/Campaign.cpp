#include "meta/campaign/Campaign.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <tuple>

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"

namespace {

constexpr int Normal = 1;

const std::vector<Levels>& AllLevels() {
    return DataManager::Instance().GetRowDataList<Levels>();
}
PlayerDataStruct& Save() {
    return PlayerData::Instance().data;
}

}  // namespace

const Levels* Campaign::FindNextLevel() {
    const auto found = std::ranges::find_if(AllLevels(), [](const Levels& level) {
        return level.Need == Save().missionProgress && level.LevelDifficulty == Normal;
    });
    return found == AllLevels().end() ? nullptr : &*found;
}

const Levels& Campaign::GetNextLevel() {
    if (const Levels* next = FindNextLevel()) return *next;
    auto open = AllLevels() | std::views::filter(IsVersionOpen);
    return *std::ranges::min_element(open, {}, [](const Levels& level) {
        const bool isFull = StarsOf(level.id) == FullStars;
        const int power = RecommendedPower(level);
        return std::tuple(isFull, IsWon(level.id), isFull ? -power : power);
    });
}

Campaign::LevelState Campaign::StateOf(const Levels& level) {
    const bool isFirst = level.Need == -1;
    if (level.Need == Save().missionProgress || (isFirst && !IsWon(level.id))) return LevelState::Next;
    return isFirst || IsWon(level.id) || IsWon(level.Need) ? LevelState::Open : LevelState::Locked;
}

bool Campaign::IsWon(int levelId) {
    return Save().missionStar.Has(levelId);
}

int Campaign::StarsOf(int levelId) {
    const int* stars = Save().missionStar.Find(levelId);
    return stars ? *stars : 0;
}

std::vector<const Levels*> Campaign::LevelsOf(int chapterId, int difficulty) {
    std::vector<const Levels*> found;
    for (const Levels& level : AllLevels()) {
        if (level.Chapter == chapterId && level.LevelDifficulty == difficulty) found.push_back(&level);
    }
    return found;
}

int Campaign::StarsOfChapter(int chapterId, int difficulty) {
    int stars = 0;
    for (const Levels& level : AllLevels()) {
        if (level.Chapter == chapterId && level.LevelDifficulty == difficulty) stars += StarsOf(level.id);
    }
    return stars;
}

int Campaign::StarMaximumOfChapter(int chapterId, int difficulty) {
    return FullStars * static_cast<int>(std::ranges::count_if(AllLevels(), [&](const Levels& level) {
               return level.Chapter == chapterId && level.LevelDifficulty == difficulty;
           }));
}

// ---- Versions

std::array<const Levels*, 3> Campaign::VersionsOf(const Levels& level) {
    std::array<const Levels*, 3> versions = {};
    for (const Levels& row : AllLevels()) {
        const bool isVersion = row.Chapter == level.Chapter && row.num == level.num;
        if (isVersion && row.LevelDifficulty >= Normal && row.LevelDifficulty <= 3)
            versions[static_cast<std::size_t>(row.LevelDifficulty - Normal)] = &row;
    }
    return versions;
}

bool Campaign::IsVersionOpen(const Levels& version) {
    if (version.LevelDifficulty <= Normal) return true;
    const Levels* easier = VersionsOf(version).at(static_cast<std::size_t>(version.LevelDifficulty - 2));
    return easier && StarsOf(easier->id) >= FullStars;
}

const Levels& Campaign::WayTo(const Levels& version) {
    for (const Levels* easier : VersionsOf(version)) {
        if (easier == &version) break;
        if (easier && StarsOf(easier->id) < FullStars) return *easier;
    }
    return version;
}

// ---- What players are told

std::string Campaign::NameOf(const Levels& level) {
    const auto [chapter, number] = Tools::GetChapterAndLevelByLevelId(level.id);
    return std::to_string(chapter) + "-" + std::to_string(number);
}

std::string Campaign::TitleOf(const Levels& level) {
    constexpr std::array Terms = {"Menu_LevelName", "Menu_HardLevelName", "Menu_NightmareLevelName"};
    TextParameters name;
    name["[level]"] = NameOf(level);
    return Languages::Translate(Terms.at(static_cast<std::size_t>(level.LevelDifficulty - Normal)), name);
}

int Campaign::RecommendedPower(const Levels& level) {
    const float df = level.df;
    const float power = 5500.0f * df * df - (df < 2.0f ? 3500.0f : 0.0f);
    return Ceiling(power * level.FightValueAdditional);
}

// ---- Repair

void Campaign::RepairProgress() {
    PlayerDataStruct& data = Save();
    if (data.chapter == 0) data.chapter = FirstChapter;
    if (data.chapterProgress == 0) data.chapterProgress = FirstChapter;

    int lastOfChapter = 0;
    for (const Levels& level : AllLevels()) {
        if (level.LevelDifficulty != Normal) continue;
        if (level.Chapter == data.chapterProgress) lastOfChapter = std::max(lastOfChapter, level.id);
        if (level.Chapter < data.chapterProgress && !IsWon(level.id)) data.missionStar[level.id] = FullStars;
    }
    // Without levels, the save comes from a newer game that has more chapters. Its progress is kept.
    if (lastOfChapter == 0 || lastOfChapter >= data.missionProgress) return;
    data.missionProgress = lastOfChapter;
    PlayerData::Instance().MatchChapterUp();
    PlayerData::Instance().Save();
}
