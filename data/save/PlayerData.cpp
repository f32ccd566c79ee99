#include "data/save/PlayerData.h"

#include <algorithm>
#include <utility>

#include "core/state/GameManager.h"
#include "core/time/DeviceClock.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/Deal.h"
#include "data/tables/CardSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/system/Preferences.h"
#include "engine/system/PreferencesFile.h"
#include "services/localserver/SeasonCalendar.h"

// Reading and writing. The operations on the record are in the files beside this one.

namespace {

constexpr auto RecordKey = "PLAYER_DATA";
constexpr auto DayKey = "PLAYER_DATA_DAYTIME";
constexpr auto EarlierCopyKey = "PLAYER_DATA_LAST_GOOD";  // of the game's first version
constexpr auto UnreadableKey = "PLAYER_DATA_UNREADABLE";

std::int64_t UtcSeconds() {
    return Truncate64(DeviceClock::UtcMilliseconds() / 1000.0);
}

/// Amounts that read as 0 from a null, instead of staying what they were.
constexpr std::array Amounts = {"level",      "chestLv",        "chestExp",      "exp",
                                "gold",       "challengeCoin",  "gem",           "talent",
                                "talentCost", "qualityBonus",   "quantityBonus", "goldBonus",
                                "power",      "goldModeTicket", "cardModeTicket"};

Json ParseRecord(const std::string& text) {
    Json json = ParseJson(text);
    for (const char* name : Amounts) {
        if (json.contains(name) && json[name].is_null()) json[name] = 0;
    }
    return json;
}

/// `mark`: a member that every version has written. Without it the text is something else, such as "{}".
template <class Record>
std::optional<Record> Read(const std::string& text, std::string_view name, const char* mark) {
    if (text.empty()) return std::nullopt;
    try {
        const Json json = ParseRecord(text);
        if (!json.contains(mark)) throw std::runtime_error(std::string("there is no ") + mark);
        Record record;
        ReadJson(json, record);
        return record;
    } catch (const std::exception& problem) {
        LogError(std::string(name) + " can't be read: " + problem.what());
        return std::nullopt;
    }
}

PlayerDataStruct NewPlayer() {
    PlayerDataStruct data;
    data.SetDefaultValue();
    data.history.BeginLine(1);
    return data;
}

/// Reads each member for itself: one that makes no sense stays as it was, and the others count.
struct MemberReader {
    const Json& json;

    template <class Field>
    void operator()(std::string_view name, Field& field) {
        const auto found = json.find(name);
        if (found == json.end() || found->is_null()) return;
        try {
            Field read{};
            ReadJson(*found, read);
            field = std::move(read);
        } catch (const std::exception& problem) {
            LogError("lost from the save: " + std::string(name) + ", " + problem.what());
        }
    }
};

void ReadWhatServes(const std::string& text, PlayerDataStruct& data) {
    Json json;
    try {
        json = ParseRecord(text);
    } catch (const std::exception&) {
        return;  // nothing of it serves
    }
    MemberReader reader{json};
    Describe(reader, data);
}

/// The stored record. What can't be read of it is as the last start found it, else as a new player has it.
PlayerDataStruct ReadRecord() {
    const std::string text = Preferences::GetText(RecordKey);
    if (auto record = Read<PlayerDataStruct>(text, RecordKey, "level")) {
        Preferences::Remove(EarlierCopyKey);
        Preferences::KeepCopy();
        return std::move(*record);
    }
    PlayerDataStruct data = NewPlayer();
    if (!text.empty()) {
        Preferences::SetText(UnreadableKey, text);
        Preferences::SetInt(PreferencesFile::CameBackKey, 1);
    }
    for (const std::string& source :
         {Preferences::GetCopiedText(RecordKey), Preferences::GetText(EarlierCopyKey), text})
        ReadWhatServes(source, data);
    return data;
}

}  // namespace

// ---- Reading and writing

// Written here, so that those who only use the singleton need not compile them.
PlayerData::PlayerData() = default;
PlayerData::~PlayerData() = default;

void PlayerData::Init() {
    if (isInit) return;
    isInit = true;
    data = ReadRecord();
    data.Repair();
    if (data.firstDay < 0) data.firstDay = SeasonCalendar::FirstStart();
    dayPlayTimeData =
        Read<DayPlayTime>(Preferences::GetText(DayKey), DayKey, "dayPlayTime").value_or(DayPlayTime{});
    FixPatch();
    if (!Preferences::Has(PreferencesFile::CameBackKey)) return;
    data.history.BeginLine(0);  // the cloud may have more of the last one
    Preferences::Remove(PreferencesFile::CameBackKey);
    Save();
}

void PlayerData::Save() {
    isDirty = true;
    if (std::exchange(isWriteDue, true)) return;
    static_cast<void>(WriteAtEndOfFrame());
}

Task<> PlayerData::WriteAtEndOfFrame() {
    co_await EndOfFrame();
    while (PlayerData* const player = FindInstance()) {  // never `this`: the task may outlive it
        if (!player->IsTooEarlyToWrite()) {
            player->isWriteDue = false;
            if (player->isDirty) player->Write();
            co_return;
        }
        co_await EndOfFrame();
    }
}

/// Battles change the save with every kill, and their frames have no time to spare.
bool PlayerData::IsTooEarlyToWrite() const {
    return GameManager::Instance().GameState() == GameStateStruct::Gaming && Time().realNow < lastWrite + 1.0;
}

void PlayerData::SaveNow() {
    if (IsDealUnderWay()) return Save();  // it ends with a write of its own
    Write();
    Preferences::Flush();
}

void PlayerData::SaveBeforeLeaving() {
    SaveNow();
    // Reading it back proves that the next start can go on from it.
    if (!Read<PlayerDataStruct>(Preferences::GetText(RecordKey), RecordKey, "level")) return;
    Preferences::KeepCopy();
    Preferences::Flush();
}

void PlayerData::Write() {
    if (!isInit || isNeverWritten) return;  // a record that was never read must not go over the stored one
    isDirty = false;
    lastWrite = Time().realNow;
    data.lastUpdate = UtcSeconds();
    Preferences::SetText(RecordKey, ToText());
    SaveDayData();
}

void PlayerData::SaveDayData() {
    if (isNeverWritten) return;
    dayPlayTimeData.lastUpdate = UtcSeconds();
    Preferences::SetText(DayKey, ToJsonText(dayPlayTimeData));
}

std::string PlayerData::ToText() const {
    return ToJsonText(data);
}

bool PlayerData::Adopt(const std::string& json) {
    auto record = Read<PlayerDataStruct>(json, "The other copy of the save", "level");
    if (!record || record->level < 1) return false;  // an error's answer reads as a record without anything
    data = std::move(*record);
    data.Repair();
    if (data.firstDay < 0) data.firstDay = SeasonCalendar::FindFirstDay(data);
    return true;
}

void PlayerData::ResetAccount() {
    const GameHistory deleted = std::move(data.history);
    data = NewPlayer();
    dayPlayTimeData = {};
    data.history.account = deleted.account;
    data.history.deletions = deleted.deletions + 1;
    data.hasGuide = true;
    data.firstDay = SeasonCalendar::Today();
    FixPatch();
    Preferences::Remove(EarlierCopyKey);
    Preferences::Remove(UnreadableKey);
    Write();
    Preferences::KeepCopy();  // else the old account could come back from it
}

void PlayerData::ResetCache() {
    FixPatch();
    MatchTables();
    GenerateGradeCardDict();
}

/// The part of the repair that needs the tables. What has no row in them can't be used, but a table may also
/// be cut short by mistake, and nothing is lost by that.
void PlayerData::MatchTables() {
    const DataManager& tables = DataManager::Instance();
    if (!tables.MissingSheets().empty()) return;
    SetUnknownEquipAside();
    MatchTalents();
    if (!tables.GetData<Chapter>(data.chapterProgress)) {
        const Levels* won = tables.GetData<Levels>(data.missionProgress);
        data.chapterProgress = won ? won->Chapter : tables.GetRowDataList<Chapter>().front().id;
    }
    if (!tables.GetData<Chapter>(data.chapter)) data.chapter = data.chapterProgress;
}

void PlayerData::FixPatch() {
    CheckPlayerName();
    if (data.version.empty()) data.version = "0.95";
    GetProfile();
}

void PlayerData::CheckPlayerName() {
    if (!data.playerName.empty()) return;
    const std::string digits = std::to_string(GameRandom().Range(1, 100'000'000));
    data.playerName = "Player" + std::string(8 - digits.size(), '0') + digits;
}

void PlayerData::GenerateGradeCardDict() {
    analyticalCardDict = {};
    for (int trap = 0; trap < TrapTypeCount; ++trap)
        UpdateAnalytical(static_cast<TrapType>(trap));
}

void PlayerData::MatchOldData() {
    if (data.cardGear == -1) ConvertSpareCards();
    if (!HasChestKey(ChestKeyType::key_3)) data.chestKeyDict[ChestKeyType::key_3] = 10;
}

/// Before there were gears, cards were raised with their own spare cards, and grades followed from levels.
void PlayerData::ConvertSpareCards() {
    std::int64_t gears = 0;
    for (auto& [trap, count] : data.cardCount)
        gears += std::exchange(count, 0);
    data.cardGear = Saturate32(gears);

    const auto& grades = DataManager::Instance().GetRowDataList<BreakthroughConsume>();
    if (grades.empty()) return;  // without the table, no level may be cut
    for (auto& [trap, level] : data.trapLv) {
        const auto grade =
            std::ranges::find_if(grades, [&](const auto& row) { return row.levelLimit > level; });
        const int reached = static_cast<int>(grade - grades.begin());
        data.cardQuality[trap] = grade == grades.end()
                                     ? std::max(reached - 1, 0)
                                     : std::max(reached, CalcUtility::GetSheetCardGrade(trap));
    }
    for (auto& [trap, level] : data.trapLv)
        level = std::min(level, GetCardMaxLv(trap));
}
