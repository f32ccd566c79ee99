#include "core/Tools.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <stdexcept>

#include "core/delog.h"
#include "core/sound/SoundManager.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/system/Http.h"
#include "engine/system/Languages.h"

// ---- Numbers and times as texts

std::string Tools::FormatNum(std::int64_t number, int digits) {
    constexpr std::array suffixes{"k", "m", "b", "t"};
    const bool isNegative = number < 0;
    const std::string text = std::to_string(number).substr(isNegative ? 1 : 0);
    const std::string sign = isNegative ? "-" : "";
    const int length = static_cast<int>(text.size());
    if (length <= digits) return sign + text;
    int steps = 0;
    for (int left = length; left > digits && steps < static_cast<int>(suffixes.size()); left -= 3)
        ++steps;
    const int whole = length - 3 * steps;
    return sign + text.substr(0, whole) + "." + text[whole] + suffixes[steps - 1];
}

std::string Tools::FormatTime(std::int64_t milliseconds) {
    const std::int64_t seconds = std::abs(milliseconds) / 1000;
    return KvTimer::GetTimeStr(static_cast<int>(seconds / 60 % 60)) + ":" +
           KvTimer::GetTimeStr(static_cast<int>(seconds % 60));
}

std::string Tools::FormatLevel(int level) {
    return Languages::Translate("Battle_Lv") + " " + std::to_string(level);
}

std::string Tools::GetShowColor(std::int64_t held, std::int64_t needed, std::string_view text) {
    return std::string("<color=#") + (held < needed ? "FF0000FF" : "FFFFFFFF") + ">" + std::string(text) +
           "</color>";
}

std::string Tools::Capitalize(std::string text) {
    if (text.empty()) throw std::invalid_argument("String is mull or empty");
    text[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(text[0])));
    return text;
}

bool Tools::IsSameIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(
        a, b, [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

// ---- Languages

std::string Tools::GetLanguage() {
    const std::string& chosen = PlayerData::Instance().data.playerLanguageFromCode;
    return Languages::Find(chosen).empty() ? Languages::NameOf(Languages::OfDevice()) : chosen;
}

void Tools::SetLanguage() {
    Languages::SetCurrent(GetLanguage());
}

std::string Tools::LanguageColumn(std::string_view key) {
    const std::string& code = Languages::Current();
    return std::string(key) + (code == "zh-CN" ? "" : "_" + code);
}

// ---- Time

std::int64_t Tools::GetTimestamp() {
    return Truncate64(DeviceClock::UtcMilliseconds());
}

std::int64_t Tools::GetFutureTime(std::chrono::milliseconds ahead) {
    return GetTimestamp() + ahead.count();
}

std::chrono::milliseconds Tools::GetCurWeekByDay(std::chrono::weekday day) {
    using namespace std::chrono;
    const LocalTime now = TimerSvc::GetServerTime();
    const auto today = floor<days>(now);
    return today - (weekday(today) - Sunday) + (day - Sunday) - now;
}

std::chrono::milliseconds Tools::GetNextWeekByDay(std::chrono::weekday day) {
    using namespace std::chrono;
    const LocalTime now = TimerSvc::GetServerTime();
    const auto today = floor<days>(now);
    const days ahead = day - weekday(today);  // 0 to 6
    return today + (ahead == days(0) ? days(7) : ahead) - now;
}

// ---- Random numbers

int Tools::RandomNum(int start, int end) {
    return GameRandom().Range(start, end);
}

float Tools::RandomNum(float start, float end) {
    return GameRandom().Range(start, end);
}

float Tools::RandomNonzero(float min, float max) {
    if (min == 0.0f && max == 0.0f) return 1.0f;
    while (true) {
        const float drawn = GameRandom().Range(min, max);
        if (drawn != 0.0f) return drawn;
    }
}

std::vector<int> Tools::GetDifferentListFromRandomRange(int min, int max, int count) {
    if (min >= max && count > 0) LogError("Format Error:x should less than y");
    if (max - min < count) {
        LogError("Count Bigger Than MaxCount maxCount:" + std::to_string(max - min) +
                 "_Count:" + std::to_string(count));
    }
    std::vector<int> all;
    for (int number = min; number < max; ++number)
        all.push_back(number);
    std::vector<int> drawn;
    while (static_cast<int>(drawn.size()) < count && !all.empty()) {
        const auto taken = all.begin() + RandomNum(0, static_cast<int>(all.size()));
        drawn.push_back(*taken);
        all.erase(taken);
    }
    return drawn;
}

// ---- Directions

namespace {
constexpr std::array<Vec2, 4> DirectionVectors{{{0.0f, -1.0f}, {-1.0f, 0.0f}, {0.0f, 1.0f}, {1.0f, 0.0f}}};
}

Vec2 Tools::GetDirectionVector2(Direction direction) {
    return DirectionVectors[direction == Direction::Count ? 0 : static_cast<std::size_t>(direction)];
}

Direction Tools::Vector22Direction(Vec2 vector) {
    constexpr float nearly = 9.9999994e-11f;
    const auto found = std::find_if(DirectionVectors.begin(), DirectionVectors.end(),
                                    [&](Vec2 unit) { return (vector - unit).LengthSquared() < nearly; });
    return static_cast<Direction>(found - DirectionVectors.begin());
}

// ---- Objects

void Tools::HideAllChildren(Object& object) {
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        object.Child(i).SetActive(false);
}

void Tools::DestroyAllChildren(Object& object) {
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        object.Child(i).Destroy();
}

void Tools::DestroyAllActiveChildren(Object& object) {
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        if (object.Child(i).IsActiveSelf()) object.Child(i).Destroy();
    }
}

// ---- Tables and the save

bool Tools::IsUnlockFunction(Feature feature) {
    constexpr int byLevel = 2, always = 999;
    const Function* row = DataManager::Instance().GetData<Function>(static_cast<int>(feature));
    if (!row) return false;
    return row->type == always ||
           (row->type == byLevel && PlayerData::Instance().data.missionProgress >= row->need);
}

Tools::ChapterAndLevel Tools::GetChapterAndLevelByLevelId(int levelId) {
    const Levels* level = DataManager::Instance().GetData<Levels>(levelId);
    if (!level) throw std::out_of_range("levelId:" + std::to_string(levelId));
    const Chapter* chapter = DataManager::Instance().GetData<Chapter>(level->Chapter);
    if (!chapter) {
        throw std::out_of_range("levelId:" + std::to_string(levelId) +
                                " chapterSheetid:" + std::to_string(level->Chapter));
    }
    return {chapter->num, level->num};
}

void Tools::PlayChapterBGM() {
    SoundManager::Instance().PlayBGM(SoundDefine::Main_BGM);
}

Task<bool> Tools::WebRequestPost(std::string url) {
    constexpr float timeOutSeconds = 3.0f;
    const Task<HttpReply> request = Http::PostForm(url, {}, timeOutSeconds);
    const HttpReply reply = co_await request;
    delog::Log(url + ":" + std::to_string(reply.status));
    co_return reply.status == 200;
}
