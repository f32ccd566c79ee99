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
#include "data/tables/Feature.h"
#include "data/tables/Sheet.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"

class Puppet;
struct ShopSheet;
struct TrapSheet;

/// The state of a reward in a chest.
enum class ShowRewardItemState { None, Done, Lock, Claim };

/// Small rules that many features share.
namespace Tools {

// ---- Numbers and times as texts

/// Returns a short number: "999", "1.0k", "12.3k", "1.0m". It is cut, not rounded. Numbers of up to `digits`
/// characters stay as they are.
std::string FormatNum(std::int64_t number, int digits = 3);
/// Returns minutes and seconds: "07:05". Whole hours are dropped.
std::string FormatTime(std::int64_t milliseconds);
/// Returns the text for a level: "Lv 12".
std::string FormatLevel(int level);
/// Colours the text red while `held` is less than `needed`, otherwise white.
std::string GetShowColor(std::int64_t held, std::int64_t needed, std::string_view text);

/// Returns the text with its first letter in upper case. Throws for an empty text.
std::string Capitalize(std::string text);

// ---- Languages

/// Returns the language to show: the player's choice, else the device's, else English.
std::string GetLanguage();
/// Shows everything in the language that the save holds. Call it after the player has chosen one.
void SetLanguage();
/// Returns a row's text in the current language, from the column "name", "name_en" or "name_ja".
template <class Row>
std::string GetLanguageText(const Row& row, std::string_view key);

// ---- Time

/// Returns the device's UTC time in whole milliseconds, which isn't the game clock.
std::int64_t GetTimestamp();
std::int64_t GetFutureTime(std::chrono::milliseconds ahead);
/// Returns the time until 00:00 of that day in this week, which begins on Sunday. It is negative when that
/// moment has passed.
std::chrono::milliseconds GetCurWeekByDay(std::chrono::weekday day);
/// Returns the time until the next such weekday begins. That is a week away when it is today.
std::chrono::milliseconds GetNextWeekByDay(std::chrono::weekday day);

// ---- Random numbers

int RandomNum(int start, int end);  // `end` excluded
float RandomNum(float start, float end);
float RandomNonzero(float min, float max);
/// Draws `count` different whole numbers from `min` up to, not including, `max`. When there are fewer, it
/// returns all of them.
std::vector<int> GetDifferentListFromRandomRange(int min, int max, int count);

// ---- Directions

Vec2 GetDirectionVector2(Direction direction);
/// Returns `Count` when the vector is none of the four unit vectors.
Direction Vector22Direction(Vec2 vector);

// ---- Objects

void HideAllChildren(Object& object);
void DestroyAllChildren(Object& object);
void DestroyAllActiveChildren(Object& object);
/// Returns the objects of these components.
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

/// Returns whether a feature is open to the player.
bool IsUnlockFunction(Feature feature);
struct ChapterAndLevel {
    int chapter = 0;
    int level = 0;
};
/// Returns the chapter and level number that players see. Throws for a level that isn't in the tables.
ChapterAndLevel GetChapterAndLevelByLevelId(int levelId);
/// Returns the element at `index`, or the nearest one when the list is too short. For an empty list, returns
/// a default one.
template <class T>
T GetArrayItemSafe(const std::vector<T>& list, int index) {
    if (list.empty()) {
        LogWarning("获取数据异常:数组没有元素!");
        return T{};
    }
    return list[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(list.size()) - 1))];
}

/// Adds an element to a list. When it is there already, logs an error instead.
template <class T>
void ListUniqueSafeAdd(std::vector<T>& list, const T& element) {
    if (std::ranges::find(list, element) != list.end()) return LogError("List has this element already");
    list.push_back(element);
}
bool IsSameIgnoringCase(std::string_view a, std::string_view b);
/// Returns the value of that name, in upper or lower case. Throws for an unknown name.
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
/// `tier` 0 is the trap as it is first built.
void SetTrapSkin(const TrapSheet& row, Puppet& figure, int tier);
/// Sets the skin and plays the idle animation.
void SetTrapSkinEnsure(const TrapSheet& row, Puppet& figure);
/// Sets the skin of a chest. A skin that chests don't have is replaced by the golden one.
void SetChestSkin(std::string_view skin, Puppet& figure);
void UpdateRoleSpine(int roleRow, Puppet& figure);

// ---- The whole game

void PlayChapterBGM();
/// Posts an empty form. Returns whether the server answers with 200 within three seconds.
Task<bool> WebRequestPost(std::string url);

std::string LanguageColumn(std::string_view key);

}  // namespace Tools

template <class Row>
std::string Tools::GetLanguageText(const Row& row, std::string_view key) {
    const std::string* text = FindColumn<std::string>(row, LanguageColumn(key));
    return text ? *text : "???";
}
