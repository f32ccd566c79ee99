#pragma once

#include <array>
#include <string>
#include <vector>

struct Levels;

/// How far the player has come in the campaign, and what that opens. A level has up to three versions:
/// normal, hard and nightmare; only the normal ones lead on.
namespace Campaign {

constexpr int FullStars = 3;
/// Of a chapter's `lava`: the sets of tiles whose river is no plain water.
constexpr int SnowTiles = 2, LavaTiles = 4;

inline constexpr int FirstChapter = 101;

/// The first level that was never won; none when there is no further one.
const Levels* FindNextLevel();
/// The same, or the first level of all.
const Levels& GetNextLevel();

/// `Open` levels may be played, won before or not; of these, the next one leads on.
enum class LevelState { Locked, Open, Next };
LevelState StateOf(const Levels& level);
bool IsWon(int levelId);
/// The most that were earned there at once.
int StarsOf(int levelId);
std::vector<const Levels*> LevelsOf(int chapterId, int difficulty);
int StarsOfChapter(int chapterId, int difficulty);
int StarMaximumOfChapter(int chapterId, int difficulty);

/// The versions of a level by difficulty, from normal; none where there is no such version.
std::array<const Levels*, 3> VersionsOf(const Levels& level);
/// Harder versions open with three stars on the one before.
bool IsVersionOpen(const Levels& version);

/// "2-4"
std::string NameOf(const Levels& level);
/// The combat power that the level is made for.
int RecommendedPower(const Levels& level);

/// Brings a save in line with the levels that there are now.
void RepairProgress();

}  // namespace Campaign
