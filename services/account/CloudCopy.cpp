#include "services/account/CloudCopy.h"

#include <algorithm>
#include <array>
#include <cstdint>

#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "services/account/CloudAccount.h"
#include "services/facade/SDKManager.h"

namespace {

constexpr auto ReplacedKey = "PLAYER_DATA_REPLACED";
/// 0: a further game lay there; 1: whatever lies there is replaced, since the account was deleted; absent:
/// look first. In older versions "CLOUD_COPY_IS_OURS" was 1 after every upload, so it isn't read any more.
constexpr auto IsOursKey = "CLOUD_COPY_RULE";

void WriteCopy(const std::function<void(bool)>& done) {
    CloudAccount::Instance().setUserData(PlayerData::Instance().ToText(), [done](bool isWritten) {
        if (isWritten) Preferences::Remove(IsOursKey);
        done(isWritten);
    });
}

bool IsOurs() {
    return Preferences::GetInt(IsOursKey) == 1;
}

/// Returns false when the text is no save.
bool ReadGame(const std::string& copy, PlayerDataStruct& game) {
    try {
        game = FromJson<PlayerDataStruct>(copy);
        return game.level >= 1;
    } catch (const std::exception&) {
        return false;
    }
}

/// Compares what only grows while a game is played. A game that is ahead in anything counts as further.
bool IsFurther(const PlayerDataStruct& one, const PlayerDataStruct& other) {
    const auto progressOf = [](const PlayerDataStruct& game) {
        std::int64_t stars = 0;
        for (const auto& [level, count] : game.missionStar)
            stars += count;
        return std::array<std::int64_t, 9>{game.level,
                                           game.missionProgress,
                                           stars,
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

/// Finds out whether the game may replace the copy. One that can't be read may be of a newer version of the
/// game.
void Weigh(const std::string& copy) {
    if (IsOurs()) return;
    PlayerDataStruct game;
    const bool isFurther =
        !copy.empty() && (!ReadGame(copy, game) || IsFurther(game, PlayerData::Instance().data));
    isFurther ? Preferences::SetInt(IsOursKey, 0) : Preferences::Remove(IsOursKey);
}

}  // namespace

void CloudCopy::Read(std::function<void(std::optional<std::string>)> answer) {
    SDKManager::Instance().isLogin([answer](bool isSignedIn) {
        if (!isSignedIn) return answer(std::nullopt);
        CloudAccount::Instance().getUserData([answer](const std::optional<std::string>& copy) {
            if (copy) Weigh(*copy);
            answer(copy);
        });
    });
}

void CloudCopy::Upload(std::function<void(bool)> done) {
    SDKManager::Instance().isLogin([done](bool isSignedIn) {
        if (!isSignedIn) return done(false);
        WriteCopy(done);
    });
}

void CloudCopy::UploadIfOurs() {
    if (CloudAccount::Instance().currentUser && IsOurs()) return WriteCopy([](bool) {});
    Read([](const std::optional<std::string>& copy) {
        if (copy && !IsHeld()) WriteCopy([](bool) {});
    });
}

bool CloudCopy::IsHeld() {
    return Preferences::GetInt(IsOursKey, 1) == 0;
}

bool CloudCopy::IsBehind(const std::string& copy) {
    PlayerDataStruct game;
    return ReadGame(copy, game) && IsFurther(PlayerData::Instance().data, game);
}

bool CloudCopy::Adopt(const std::string& copy) {
    PlayerData& player = PlayerData::Instance();
    std::string replaced = player.ToText();
    if (!player.Adopt(copy)) return false;
    Preferences::SetText(ReplacedKey, std::move(replaced));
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
