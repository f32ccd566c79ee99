#include "services/account/CloudCopy.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <utility>

#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "meta/shop/KeptPayments.h"
#include "services/account/CloudAccount.h"
#include "services/facade/SDKManager.h"
#include "services/localserver/SeasonCalendar.h"
#include "ui/pages/Uncovered.h"

namespace {

constexpr auto ReplacedKey = "PLAYER_DATA_REPLACED";
/// 0: a game with more lay there; 1: whatever lies there is replaced, since the account was deleted; absent:
/// look first. In older versions "CLOUD_COPY_IS_OURS" was 1 after every upload, so it isn't read any more.
constexpr auto IsOursKey = "CLOUD_COPY_RULE";

bool IsOurs() {
    return Preferences::GetInt(IsOursKey) == 1;
}

/// Notes whose the game is. Returns whether that is new.
bool NameAccount(GameHistory& history) {
    const std::optional<CloudUser>& user = CloudAccount::Instance().currentUser;
    return user && std::exchange(history.account, user->userId) != user->userId;
}

void WriteCopy(const std::function<void(bool)>& done) {
    PlayerData& player = PlayerData::Instance();
    if (NameAccount(player.data.history)) player.Save();
    CloudAccount::Instance().setUserData(player.ToText(), [done](bool isWritten) {
        if (isWritten) Preferences::Remove(IsOursKey);
        done(isWritten);
    });
}

/// Compares what only grows while a game is played. A game that is ahead in anything counts as further.
bool HasGrownFurther(const PlayerDataStruct& one, const PlayerDataStruct& other) {
    const auto progressOf = [](const PlayerDataStruct& game) {
        return std::array<std::int64_t, 9>{game.level,
                                           game.missionProgress,
                                           game.StarCount(),
                                           game.loginDayCount,
                                           game.paymentTimeRecord.paymentCount,
                                           game.monthlyCardNormal.daysFromcheckStartDay,
                                           game.monthlyCardSenior.daysFromcheckStartDay,
                                           static_cast<std::int64_t>(game.newbieUnlock.Size()),
                                           static_cast<std::int64_t>(game.roleDatas.Size())};
    };
    const auto mine = progressOf(one), theirs = progressOf(other);
    return !std::ranges::equal(mine, theirs, std::less_equal()) ||
           (one.level == other.level && one.exp > other.exp);
}

/// Returns whether the first game has something that the other one lacks. A game of an older version has
/// counted nothing, so whatever the first one has counted came after.
bool HasMore(const PlayerDataStruct& one, const PlayerDataStruct& other) {
    return one.history.IsKnown() ? one.history.HasMoreThan(other.history) : HasGrownFurther(one, other);
}

/// Finds out whether the game may replace the copy. One that can't be read may be of a newer version of the
/// game.
void Weigh(const std::string& copy) {
    if (IsOurs()) return;
    const std::optional<PlayerDataStruct> game = CloudCopy::ReadGame(copy);
    const bool hasMore = !copy.empty() && (!game || HasMore(*game, PlayerData::Instance().data));
    hasMore ? Preferences::SetInt(IsOursKey, 0) : Preferences::Remove(IsOursKey);
}

/// Returns whether what was bought in the replaced game belongs to the kept one, too: not when it is another
/// account's, or of a time before the account was deleted. A game that was never copied belongs to whoever
/// signs in.
bool IsHeir(const GameHistory& kept, const GameHistory& replaced) {
    if (kept.account.empty() || replaced.account.empty()) return true;
    return kept.account == replaced.account && kept.deletions <= replaced.deletions;
}

/// Prepares this device's game for taking the copy's place. What was bought on another device counts as a
/// deed, and so does the player's decision against a copy with more: no device may undo them unasked.
void TakeThePlaceOf(const std::string& copy) {
    PlayerData& player = PlayerData::Instance();
    GameHistory& history = player.data.history;
    bool isPaid = false;
    if (const std::optional<PlayerDataStruct> game = CloudCopy::ReadGame(copy)) {
        isPaid = IsHeir(history, game->history) && KeptPayments::TakeOver(*game);
        if (history.account != game->history.account) history.deletions = game->history.deletions;
    }
    if (!isPaid && !CloudCopy::IsHeld()) return;
    history.Count(history.lastDay);
    player.SaveNow();
    if (isPaid) ShowPagesAnew();
}

}  // namespace

std::optional<PlayerDataStruct> CloudCopy::ReadGame(const std::string& copy) {
    try {
        PlayerDataStruct game = FromJson<PlayerDataStruct>(copy);
        if (game.level < 1) return std::nullopt;
        game.Repair();
        if (game.firstDay < 0) game.firstDay = SeasonCalendar::FindFirstDay(game);
        NameAccount(game.history);
        return game;
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

void CloudCopy::Read(std::function<void(std::optional<std::string>)> answer) {
    SDKManager::Instance().isLogin([answer](bool isSignedIn) {
        if (!isSignedIn) return answer(std::nullopt);
        CloudAccount::Instance().getUserData([answer](const std::optional<std::string>& copy) {
            if (copy) Weigh(*copy);
            answer(copy);
        });
    });
}

void CloudCopy::Replace(const std::string& copy, std::function<void(bool)> done) {
    if (!IsOurs()) TakeThePlaceOf(copy);
    WriteCopy(done);
}

void CloudCopy::Upload(std::function<void(bool)> done) {
    if (CloudAccount::Instance().currentUser && IsOurs()) return WriteCopy(done);
    Read([done](const std::optional<std::string>& copy) { copy ? Replace(*copy, done) : done(false); });
}

void CloudCopy::UploadIfOurs(std::function<void(bool)> done) {
    if (CloudAccount::Instance().currentUser && IsOurs()) return WriteCopy(done);
    Read([done](const std::optional<std::string>& copy) {
        copy && !IsHeld() ? Replace(*copy, done) : done(false);
    });
}

bool CloudCopy::IsHeld() {
    return Preferences::GetInt(IsOursKey, 1) == 0;
}

bool CloudCopy::IsBehind(const std::string& copy) {
    const std::optional<PlayerDataStruct> game = ReadGame(copy);
    return game && HasMore(PlayerData::Instance().data, *game);
}

bool CloudCopy::IsContained(const std::string& copy) {
    const GameHistory& here = PlayerData::Instance().data.history;
    const std::optional<PlayerDataStruct> game = ReadGame(copy);
    return game && game->history.IsKnown() && !game->history.HasMoreThan(here) &&
           game->history.account == here.account;
}

bool CloudCopy::Adopt(const std::string& copy) {
    PlayerData& player = PlayerData::Instance();
    const PlayerDataStruct replaced = player.data;
    std::string text = player.ToText();
    if (!player.Adopt(copy)) return false;
    GameHistory& history = player.data.history;
    NameAccount(history);
    const bool isPaid = IsHeir(history, replaced.history) && KeptPayments::TakeOver(replaced);
    history.BeginLine(isPaid ? 1 : 0);
    Preferences::SetText(ReplacedKey, std::move(text));
    Preferences::Remove(IsOursKey);
    player.SaveNow();
    return true;
}

void CloudCopy::ForgetOldGame() {
    Preferences::Remove(ReplacedKey);
    Preferences::SetInt(IsOursKey, 1);
}

void CloudCopy::Distrust() {
    Preferences::Remove(IsOursKey);
}
