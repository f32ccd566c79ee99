#include "tools/balance/Life.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "battle/modes/dungeon/Dungeon.h"
#include "battle/modes/endless/ChallengeRun.h"
#include "battle/modes/rules/MissionMode.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "core/time/DeviceClock.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/system/Preferences.h"
#include "menu/Stamina.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "online/ranking/RankingSystem.h"
#include "tools/balance/Chores.h"
#include "tools/balance/FastGame.h"
#include "tools/balance/SensiblePlayer.h"
#include "tools/balance/Videos.h"

namespace {

constexpr double Minute = 60'000.0;
constexpr double Hour = 60.0 * Minute;
constexpr double FirstMidnight = 1'750'032'000'000.0;  // the midnight before a Monday
constexpr int TriesASitting = 2;                       // at a level that was lost

/// Plays for the last star once the level has been won. Whether traps are best spread for a boss's roar
/// depends on the cards, so after each defeat the player tries it the other way.
Habits HabitsFor(const Levels& level, int defeats) {
    constexpr int TwoWavesCalled = 11106, FewSkills = 11107, FiveMinutes = 11141;
    Habits habits = {.heedsRoars = defeats % 2 == 0};
    if (!Campaign::IsWon(level.id)) return habits;
    habits.castsSkills = level.star3 != FewSkills;
    habits.wavesCalled = level.star3 == TwoWavesCalled ? 2 : 0;
    habits.isInHurry = level.star3 == FiveMinutes;
    return habits;
}

/// Plays the battle and moves the device's clock on by half its length, because the player plays at double
/// speed.
Outcome FightSensibly(FastGame& game, const Habits& habits = {}) {
    SensiblePlayer player(std::nullopt, habits);
    const Outcome outcome = game.Fight(player);
    DeviceClock::Turn((0.5 + 0.5 * static_cast<double>(outcome.minutes)) * Minute);
    return outcome;
}

/// The level to which the main line's mission leads.
const Levels* FindMissionLevel() {
    const auto task = MissionTaskSystem::Instance().UpdateCurrentMission();
    if (!task || task->IsDone() || task->type != MissionTaskDefine::MissionLevel) return nullptr;
    return &Campaign::WayTo(NeededRow<Levels>(task->mission->passLevel));
}

}  // namespace

Life::Life() {
    Preferences::RemoveAll();
}

void Life::LiveADay() {
    for (const double hour : {9.0, 20.0}) {
        DeviceClock::Stop(FirstMidnight + (24.0 * day + hour) * Hour);
        Sit();
    }
    ++day;
    const FastGame game(FastGame::Start::Whole);
    diary.Write(std::exchange(today, {}));
    saves[0] = PlayerData::Instance().ToText();
}

bool Life::Judge() const {
    const FastGame game(FastGame::Start::Whole);
    diary.PrintBelongings();
    return diary.Judge();
}

void Life::Sit() {
    constexpr int MostBattles = 20;
    setbacks.clear();
    for (int battle = 0; battle < MostBattles && PlayOnce(); ++battle) {
    }
}

/// Plays one battle. The game is started anew for it, so the player only has what the save has kept.
bool Life::PlayOnce() {
    Videos::Shorten();
    FastGame game(FastGame::Start::Whole);
    Stamina::Recover(static_cast<std::int64_t>(DeviceClock::UtcMilliseconds()));
    Chores::Claim();
    Chores::Grow();
    if (Tools::IsUnlockFunction(Feature::GoldDungeon) && PlayDungeon(game, Dungeon(GameMode::Gold)))
        return true;
    if (Tools::IsUnlockFunction(Feature::CardDungeon) && PlayDungeon(game, Dungeon(GameMode::Card)))
        return true;
    if (PlayerData::Instance().data.power >= Globality::GamePowerCost) {
        PlayLevel(game, ChooseLevel());
        return true;
    }
    return Tools::IsUnlockFunction(Feature::EndlessChallenge) && PlayChallenge(game);
}

/// Chooses the next level, or after the campaign the mission's. When it is too hard for now, it takes the
/// level with a star left to win that has disappointed least, or else the last level that was won. The player
/// trusts the recommended power, except in the first chapter, where they simply try again.
const Levels& Life::ChooseLevel() const {
    const auto lossesAt = [this](const Levels& level) {
        const auto found = setbacks.find(level.id);
        return found == setbacks.end() ? 0 : found->second;
    };
    const auto dares = [power = RankingSystem::CombatPower()](const Levels& level) {
        return power >= Campaign::RecommendedPower(level);
    };
    const Levels* const next = Campaign::FindNextLevel();
    const Levels* const last =
        DataManager::Instance().GetData<Levels>(PlayerData::Instance().data.missionProgress);
    const std::vector<Levels>& levels = DataManager::Instance().GetRowDataList<Levels>();
    const bool isNewcomer = PlayerData::Instance().data.chapterProgress == levels.front().Chapter;
    if (next && (isNewcomer || (dares(*next) && lossesAt(*next) < TriesASitting))) return *next;
    const Levels* const wanted = next ? nullptr : FindMissionLevel();
    if (wanted && dares(*wanted) && lossesAt(*wanted) < TriesASitting) return *wanted;
    auto unfinished = levels | std::views::filter([&](const Levels& level) {
                          const bool isOpen = level.LevelDifficulty == 1 ? Campaign::IsWon(level.id)
                                                                         : Campaign::IsVersionOpen(level);
                          return isOpen && dares(level) &&
                                 Campaign::StarsOf(level.id) < Campaign::FullStars && lossesAt(level) == 0;
                      });
    const auto leastTried = std::ranges::min_element(unfinished, {}, [this](const Levels& level) {
        const auto found = disappointments.find(level.id);
        return found == disappointments.end() ? 0 : found->second;
    });
    return leastTried == unfinished.end() ? *last : *leastTried;
}

void Life::PlayLevel(FastGame& game, const Levels& level) {
    PlayerData::Instance().data.equipTraps = Campaign::IsWon(level.id)
                                                 ? SensiblePlayer::ChooseLoadoutForStars(level)
                                                 : SensiblePlayer::ChooseLoadout(level);
    const std::string before = PlayerData::Instance().ToText();
    GameManager::Instance().gameMode = GameMode::Mission;
    GameManager::Instance().mission = level.id;
    PayStaminaForBattle();
    const Outcome outcome = FightSensibly(game, HabitsFor(level, defeats[level.id]));
    if (outcome.isWin) {
        ++today.wins;
    } else {
        today.lost.push_back(level.id);
        ++defeats[level.id];
    }
    if (outcome.stars < Campaign::FullStars) {
        ++setbacks[level.id];
        ++disappointments[level.id];
    }
    if (outcome.isWin) saves.try_emplace(level.id, before);
}

/// Tries the next difficulty of a dungeon once in each sitting. The other tickets go to raids of the highest
/// difficulty that has all stars.
bool Life::PlayDungeon(FastGame& game, const Dungeon& dungeon) {
    int mastered = 0;
    while (mastered < dungeon.DifficultyCount() && dungeon.StarsOf(mastered + 1) == Campaign::FullStars)
        ++mastered;
    const int next = std::min({mastered + 1, dungeon.NextDifficulty(), dungeon.DifficultyCount()});
    const int id = dungeon.LevelOf(next).id;
    if (mastered > 0 && (next == mastered || setbacks.contains(id))) {
        while (dungeon.Tickets() > 0 && dungeon.Sweep(mastered)) {
        }
        return false;
    }
    const std::string before = PlayerData::Instance().ToText();
    if (dungeon.Tickets() == 0 || !dungeon.Enter(next)) return false;
    const Outcome outcome = FightSensibly(game);
    if (outcome.stars < Campaign::FullStars) ++setbacks[id];
    if (outcome.isWin) saves.try_emplace(id, before);
    return true;
}

/// Plays the endless challenge once a day: the first difficulty that isn't won yet, or the first and shortest
/// of all once every one is won.
bool Life::PlayChallenge(FastGame& game) {
    if (!today.challenge.empty()) return false;
    const std::vector<ChallengeModeSheet>& rows =
        DataManager::Instance().GetRowDataList<ChallengeModeSheet>();
    const auto open =
        static_cast<std::size_t>(std::max(PlayerData::Instance().data.challengeModeProgress, 1));
    const ChallengeModeSheet& row = open <= rows.size() ? rows[open - 1] : rows.front();
    const std::string before = PlayerData::Instance().ToText();
    if (!ChallengeRun::Enter(row)) return false;
    const Outcome outcome = FightSensibly(game);
    today.challenge =
        std::to_string(row.id) + ": " + (outcome.isWin ? "won" : std::to_string(outcome.wavesBegun));
    if (outcome.isWin) saves.try_emplace(row.id, before);
    return true;
}
