#pragma once

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/time/KvTimer.h"
#include "data/GameTypes.h"
#include "data/tables/Sheet.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"

class Puppet;
class SpawnManager;
struct ShopSheet;
struct TrapSheet;

/// How far a reward has come that waits in a chest.
enum class ShowRewardItemState { None, Done, Lock, Claim };

/// Small rules that everybody shares.
namespace Tools {

// ---- Numbers and times as texts

/// "999", "1.0k", "12.3k", "1.0m": cut, not rounded. Up to `digits` characters stay as they are.
std::string FormatNum(std::int64_t number, int digits = 3);
/// "07:05" of minutes and seconds; whole hours are dropped.
std::string FormatTime(std::int64_t milliseconds);
/// "Lv 12", of whatever grows.
std::string FormatLevel(int level);
/// Red while `held` is less than `needed`, else white.
std::string GetShowColor(std::int64_t held, std::int64_t needed, std::string_view text);

/// With its first letter in upper case. Throws for an empty text.
std::string Capitalize(std::string text);

// ---- Languages

/// The one to show: the player's choice, else the device's, else English.
std::string GetLanguage();
/// After a choice: shows everything in the save's language.
void SetLanguage();
/// A row's text in the current language: column "name", "name_en" or "name_ja".
template <class Row>
std::string GetLanguageText(const Row& row, std::string_view key);

// ---- Time

/// The device's UTC time in whole milliseconds. Not the game clock.
std::int64_t GetTimestamp();
std::int64_t GetFutureTime(std::chrono::milliseconds ahead);
/// From now to 00:00 of that day of this week, which begins on Sunday; negative once it has begun.
std::chrono::milliseconds GetCurWeekByDay(std::chrono::weekday day);
/// From now to 00:00 of the next such weekday; a whole week when it is today.
std::chrono::milliseconds GetNextWeekByDay(std::chrono::weekday day);

// ---- Chance

int RandomNum(int start, int end);  // `end` excluded
float RandomNum(float start, float end);
float RandomNonzero(float min, float max);
/// `count` different whole numbers from `min` up to, not including, `max`; as many as there are when these
/// are fewer.
std::vector<int> GetDifferentListFromRandomRange(int min, int max, int count);

// ---- Directions

Vec2 GetDirectionVector2(Direction direction);
/// `Count` when it is none of the four unit vectors.
Direction Vector22Direction(Vec2 vector);

// ---- Objects

void HideAllChildren(Object& object);
void DestroyAllChildren(Object& object);
void DestroyAllActiveChildren(Object& object);
/// The objects of these components.
template <class T>
void HideAllChildren(const std::vector<Ref<T>>& components) {
    for (const Ref<T>& component : components) {
        if (component) component->GetObject().SetActive(false);
    }
}
template <class T>
T& GetOrAddComponent(Object& object) {
    T* found = object.Find<T>();
    return found ? *found : object.Add<T>();
}

// ---- Tables and the save

/// Whether a feature of the `Function` table is open to the player.
bool IsUnlockFunction(int functionId);
struct ChapterAndLevel {
    int chapter = 0;
    int level = 0;
};
/// The numbers that players know a level by. Throws for a level that isn't in the tables.
ChapterAndLevel GetChapterAndLevelByLevelId(int levelId);
/// The element nearest to `index`; a default one for an empty list.
template <class T>
T GetArrayItemSafe(const std::vector<T>& list, int index) {
    if (list.empty()) {
        LogWarning("获取数据异常:数组没有元素!");
        return T{};
    }
    return list[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(list.size()) - 1))];
}

/// A second one is an error in the log, and is left out.
template <class T>
void ListUniqueSafeAdd(std::vector<T>& list, const T& element) {
    if (std::ranges::find(list, element) != list.end()) return LogError("List has this element already");
    list.push_back(element);
}
bool IsSameIgnoringCase(std::string_view a, std::string_view b);
/// By its name, in any case. Throws for an unknown one.
template <NamedEnum Enum>
Enum ToEnum(std::string_view name) {
    for (const auto& known : EnumNames<Enum>) {
        if (IsSameIgnoringCase(known.name, name)) return known.value;
    }
    throw std::invalid_argument("unknown name " + std::string(name));
}

// ---- Figures on pages

void UpdateChestSpine(const ShopSheet& row, Puppet& figure);
void SetChestState(ShowRewardItemState state, Puppet& figure);
void UpdateTrapSpine(const TrapSheet& row, Puppet& figure);
/// `tier` 0 is the trap as it is built.
void SetTrapSkin(const TrapSheet& row, Puppet& figure, int tier);
/// Lets it idle.
void SetTrapSkinEnsure(const TrapSheet& row, Puppet& figure);
/// The golden one stands in for a skin that no chest has.
void SetChestSkin(std::string_view skin, Puppet& figure);
void UpdateRoleSpine(int roleRow, Puppet& figure);

// ---- The whole

/// After another save has taken the place of the old one.
void ResetAllManager();

void PlayChapterBGM();
/// Posts an empty form. Whether the server answers with 200 within three seconds.
Task<bool> WebRequestPost(std::string url);

/// For designers: a line for each wave with its kinds, their rows and how many come.
std::string PreviewSpawnData(const SpawnManager& spawnManager);

std::string LanguageColumn(std::string_view key);

}  // namespace Tools

template <class Row>
std::string Tools::GetLanguageText(const Row& row, std::string_view key) {
    const std::string* text = FindColumn<std::string>(row, LanguageColumn(key));
    return text ? *text : "???";
}
