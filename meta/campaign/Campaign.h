#pragma once

#include <array>
#include <string>
#include <vector>

#include "data/tables/FirstRow.h"

struct Levels;

/// How far the player has come in the campaign, and what that opens. A level has up to three versions:
/// normal, hard and nightmare; only the normal ones lead on.
namespace Campaign {

constexpr int FullStars = 3;
/// Values of the column `lava` of the sheet `Chapter`: sets of tiles whose rivers aren't plain water.
constexpr int SnowTiles = 2, LavaTiles = 4;

inline constexpr int FirstChapter = FirstRow::Chapter;

/// The first level that was never won; null when all are won.
const Levels* FindNextLevel();
/// The same level. When all are won, the easiest version that is open and still to be won, or else the
/// easiest one with a star left; with every star, the hardest of all.
const Levels& GetNextLevel();

/// `Next` is the level that continues the campaign. `Open` are all others that may be played.
enum class LevelState { Locked, Open, Next };
LevelState StateOf(const Levels& level);
bool IsWon(int levelId);
/// The most stars that were earned there in one battle.
int StarsOf(int levelId);
std::vector<const Levels*> LevelsOf(int chapterId, int difficulty);
int StarsOfChapter(int chapterId, int difficulty);
int StarMaximumOfChapter(int chapterId, int difficulty);

/// The normal, the hard and the nightmare version of a level; null where there is none.
std::array<const Levels*, 3> VersionsOf(const Levels& level);
/// Harder versions are unlocked by three stars on the one before.
bool IsVersionOpen(const Levels& version);
/// The version itself when it is open, or else the easier one whose missing stars keep it shut.
const Levels& WayTo(const Levels& version);

/// The number that players know: "2-4".
std::string NameOf(const Levels& level);
/// The number with its version: "Level 2-4", "Hard 2-4".
std::string TitleOf(const Levels& level);
/// The combat power that the level is made for.
int RecommendedPower(const Levels& level);

/// Corrects a save that doesn't fit the levels of this version of the game.
void RepairProgress();

}  // namespace Campaign
