#pragma once

#include <functional>
#include <optional>
#include <string>

#include "data/save/PlayerDataStruct.h"

/// The copy of the save in the user's document. It may be the only good one, made on another device. So the
/// game replaces it unasked only when nothing was done in it that this device's game lacks. Otherwise nothing
/// is copied until the player backs up or restores. Whichever game is kept, what was bought for good is in it
/// (`KeptPayments`). All functions that need a signed-in user sign in first.
namespace CloudCopy {

/// Answers with an empty text when there is no copy, with nullopt when the cloud could not be asked.
void Read(std::function<void(std::optional<std::string>)> answer);
/// Returns nullopt when the text is no save, or one of a newer version that can't be read.
std::optional<PlayerDataStruct> ReadGame(const std::string& copy);
/// Puts this device's game in the place of the copy that `Read` has just answered with.
void Replace(const std::string& copy, std::function<void(bool)> done);
/// Replaces whatever lies there, because the player asked for it.
void Upload(std::function<void(bool)> done);
/// Uploads at the game's own occasions, unless a game with more lies there.
void UploadIfOurs(std::function<void(bool)> done = [](bool) {});
/// Returns whether nothing is copied, because the player hasn't chosen between this device's game and one
/// with more.
bool IsHeld();
/// Returns whether restoring that copy would undo something on this device.
bool IsBehind(const std::string& copy);
/// Returns whether this device's game has begun as that copy and has gone on since, for the same account.
bool IsContained(const std::string& copy);
/// Replaces the save by that copy and keeps the old save under "PLAYER_DATA_REPLACED". Returns false and
/// changes nothing when the copy is no save.
bool Adopt(const std::string& copy);
/// Deletes the save that was kept and has the copy replaced, because the player deletes the account.
void ForgetOldGame();
/// Is called when somebody signs in: what was known of the copy may be true of another account's.
void Distrust();

}  // namespace CloudCopy
