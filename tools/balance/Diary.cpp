#include "tools/balance/Diary.h"

#include <algorithm>
#include <array>
#include <cstdio>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "meta/board/rules/BoardHero.h"
#include "meta/campaign/Campaign.h"
#include "meta/heroes/roster/Heroes.h"
#include "online/ranking/RankingSystem.h"

namespace {

constexpr int EndOfFirstChapter = 11010, EndOfCampaign = 11310;
constexpr int DaysForFirstChapter = 1, DaysForCampaign = 24;
constexpr int MostDaysAtOneLevel = 5, MostDaysAtOneTask = 7;
constexpr int MostLossesAtOneLevel = 3;

constexpr const char* DiaryHead =
    "| day | won, lost | last level | stars | account | traps, with all traits | best cards: level/grade "
    "| heroes, level | talents | items | endless: wave | power | gold | cogs | gems |\n"
    "|---|---|---|---|---|---|---|---|---|---|---|---|---|---|---|";

template <class Counts>
int TotalOf(const Counts& counts) {
    int total = 0;
    for (const auto& [key, count] : counts)
        total += count;
    return total;
}

std::string BestCardsText() {
    const PlayerData& player = PlayerData::Instance();
    std::string text;
    for (std::size_t i = 0; i < std::min<std::size_t>(player.data.equipTraps.size(), 3); ++i) {
        const TrapType card = player.data.equipTraps[i];
        text += (i > 0 ? ", " : "") + DataManager::Instance().GetTrapSheetByType(card)->path + " " +
                std::to_string(player.GetTrapLv(card)) + "/" + std::to_string(player.GetCardQuality(card));
    }
    return text;
}

bool IsSoldOnly(RoleType hero) {
    const RoleLockType lock = Heroes::LockOf(hero);
    return hero != BoardHero::eventUnlockRole &&
           (lock == RoleLockType::PayMent || lock == RoleLockType::SpecialOffer);
}

/// Prints whether a promise for every day was kept. `faultDay` is the first day that broke it, 0 for none.
bool JudgeEveryDay(const char* promise, int faultDay) {
    faultDay > 0 ? std::printf("BROKEN: %s, but not on day %d\n", promise, faultDay)
                 : std::printf("kept: %s\n", promise);
    return faultDay == 0;
}

}  // namespace

void Diary::Write(const Battles& battles) {
    const PlayerData& player = PlayerData::Instance();
    const PlayerDataStruct& data = player.data;
    if (days.empty()) std::puts(DiaryHead);
    days.push_back({battles.wins, data.missionProgress, TotalOf(data.missionStar),
                    RankingSystem::CombatPower(), data.missionTaskId});
    for (const int level : battles.lost)
        ++losses[level];
    NoteBelongings();
    const Levels* const last = DataManager::Instance().GetData<Levels>(data.missionProgress);
    const auto hasAllTraits = [&](TrapType card) { return player.IsCardMaxGrade(card); };
    std::printf(
        "| %zu | %d, %zu | %s | %d | %d | %zu, %td | %s | %zu, %d | %d | %zu | %s | %lld | %d | %d | %d |\n",
        days.size(), battles.wins, battles.lost.size(), last ? Campaign::NameOf(*last).c_str() : "",
        days.back().stars, data.level, data.cardCollection.size(),
        std::ranges::count_if(data.cardCollection, hasAllTraits), BestCardsText().c_str(),
        data.roleDatas.Size(), player.GetRoleLv(player.GetCurRoleType()), data.talentCost,
        data.equipAll.size(), battles.challenge.c_str(), static_cast<long long>(days.back().power),
        player.GetGoldCount(), data.cardGear, player.GetGemCount());
    std::fflush(stdout);
}

void Diary::NoteBelongings() {
    const PlayerData& player = PlayerData::Instance();
    const DataManager& tables = DataManager::Instance();
    const auto note = [this](const std::string& name, bool isOwned) {
        int& day = dayOfGain[name];
        if (isOwned && day == 0) day = static_cast<int>(days.size());
    };
    for (const TrapSheet& trap : tables.GetRowDataList<TrapSheet>())
        note(trap.trapName_en, player.HasTrap(tables.GetTrapTypeById(trap.id)));
    for (const GameRole& row : tables.GetRowDataList<GameRole>()) {
        const RoleType hero = tables.GetRoleTypeBySheetId(row.id);
        if (!IsSoldOnly(hero)) note("hero " + row.name_en, player.IsUnlockRole(hero));
    }
}

void Diary::PrintBelongings() const {
    std::map<int, std::string> names;
    for (const auto& [name, day] : dayOfGain)
        names[day] += (names[day].empty() ? "" : ", ") + name;
    std::puts("");
    for (const auto& [day, list] : names)
        std::printf("%s: %s\n", day > 0 ? ("day " + std::to_string(day)).c_str() : "not yet", list.c_str());
    const PlayerDataStruct& data = PlayerData::Instance().data;
    std::printf(
        "unspent: %d gears, %d spare cards, %d blueprints, %d keys, %d equipment tickets, %d talent points, "
        "%lld challenge coins, %d stamina; %d videos watched\n\n",
        data.cardGear, TotalOf(data.cardCount), TotalOf(data.blueprint), TotalOf(data.chestKeyDict),
        data.shopData.equipmentChestTicket, data.talent, static_cast<long long>(data.challengeCoin),
        data.power, data.videoCount);
}

bool Diary::Judge() const {
    const auto lastGain = std::ranges::max_element(dayOfGain, {}, [this](const auto& gain) {
        return gain.second > 0 ? gain.second : static_cast<int>(days.size()) + 1;
    });
    if (lastGain == dayOfGain.end()) return true;  // no day has been played
    bool isKept = JudgeEveryDay("the player gains power or stars every day", FirstDayWithoutGain());
    isKept &=
        JudgeEveryDay("the player wins every day, and no level holds them up for long", FirstDayStuck());
    isKept &= JudgeDeadline("the first chapter", DayOfWinning(EndOfFirstChapter), DaysForFirstChapter);
    isKept &= JudgeDeadline("the whole campaign", DayOfWinning(EndOfCampaign), DaysForCampaign);
    isKept &= JudgeDeadline("every trap, and every hero who isn't sold", lastGain->second, DaysToOwnAll);
    isKept &= JudgeEveryDay("a task of the main line waits every day, and none for more than a week",
                            FirstDayWithoutNewTask());
    isKept &= JudgeLosses();
    return isKept;
}

bool Diary::JudgeLosses() const {
    constexpr std::array Versions = {"", "hard ", "nightmare "};
    std::string walls;
    int most = 0;
    for (const auto& [id, count] : losses) {
        const auto& level = NeededRow<Levels>(id);
        const char* const version = Versions.at(static_cast<std::size_t>(level.LevelDifficulty - 1));
        if (count > 1) walls += ", " + (version + Campaign::NameOf(level)) + ": " + std::to_string(count);
        most = std::max(most, count);
    }
    const bool isKept = most <= MostLossesAtOneLevel;
    std::printf("%s: no level beats the player more than %d times%s\n", isKept ? "kept" : "BROKEN",
                MostLossesAtOneLevel, walls.c_str());
    return isKept;
}

int Diary::DayOfWinning(int level) const {
    const auto day = std::ranges::find_if(days, [level](const Day& day) { return day.progress >= level; });
    return day == days.end() ? 0 : static_cast<int>(day - days.begin()) + 1;
}

int Diary::FirstDayWithoutGain() const {
    const auto before = std::ranges::adjacent_find(days, [](const Day& day, const Day& next) {
        return next.power <= day.power && next.stars <= day.stars;
    });
    return before == days.end() ? 0 : static_cast<int>(before - days.begin()) + 2;
}

int Diary::FirstDayStuck() const {
    for (std::size_t i = 0; i < days.size(); ++i) {
        const bool isHeldUp = i >= MostDaysAtOneLevel && days[i].progress < EndOfCampaign &&
                              days[i].progress == days[i - MostDaysAtOneLevel].progress;
        if (days[i].wins == 0 || isHeldUp) return static_cast<int>(i) + 1;
    }
    return 0;
}

int Diary::FirstDayWithoutNewTask() const {
    for (std::size_t i = 0; i < days.size(); ++i) {
        const bool isHeldUp = i >= MostDaysAtOneTask && days[i].task == days[i - MostDaysAtOneTask].task;
        if (isHeldUp || !DataManager::Instance().GetData<MissionTasks>(days[i].task))
            return static_cast<int>(i) + 1;
    }
    return 0;
}

bool Diary::JudgeDeadline(const std::string& what, int day, int lastDay) const {
    const bool isBroken = day > lastDay || (day == 0 && std::ssize(days) >= lastDay);
    const char* const verdict = isBroken ? "BROKEN" : day > 0 ? "kept" : "not due";
    std::printf("%s: %s by day %d (%s)\n", verdict, what.c_str(), lastDay,
                day > 0 ? ("day " + std::to_string(day)).c_str() : "not yet");
    return !isBroken;
}
